#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/TileList.h"

namespace game {

class Match3BoardElement;
class Match3BoardPiece;

// Stands beside the board's animations. It marks a tapped cell, and lights up those whose tiles are hit or combined.
class BH_BoardFX : public Component {
public:
    void UnselectTileTap();    // the marker of the tapped cell plays to its end and goes
    void SpawnHighLight(const Match3BoardPiece* piece) const;

    Template boardTap, boardHighlight;    // particles that take themselves away; each may be none

    void OnCreate() override;

private:
    void Init();
    void OnAnyElementDestroyedHandler(Match3BoardElement& element);
    void OnCombineTilesForComboStartedHandler(const TileList& tiles, Match3BoardPiece& piece);
    void OnTileTapHandler(DefaultTile& tile);

    Ref<SceneObject> currentBoardTap;
    Ref<Match3BoardPiece> currentBoardPieceTap;
    Connections play;
};

}    // namespace game
