#pragma once

#include "data/AssetReferences.h"
#include "match3/presentation/board/BoardAnimations.h"

namespace game {

class BasePopup;

// The game's animations: a special tile is born with a burst, and a reshuffle is announced.
class BH_BoardAnimations : public BoardAnimations {
public:
    static BH_BoardAnimations* OfLevel();    // null without a level, or when it has other animations

    void CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece) override;
    void IlluminateBackground(const Match3BoardPiece* piece) const;

    Template comboSpawnFX{"effects/Birth"};    // where a special comes
    Template arrowsFloor;                      // below droppers and spawners
    Template bgBoardPiece;                     // the light behind a cell
    float spawnPunch = 0.35f;                  // how far a new special swells
    float spawnPunchDuration = 0.4f;

    void OnCreate() override;

private:
    void GreetSpecial(const DefaultTile& tile) const;
    void ShowReshuffling();

    Ref<BasePopup> reshufflingPopup;    // while it is shown
    Connection closing;
};

}    // namespace game
