#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/TileList.h"

namespace game {

class AbstractWinConditionHUD;
class Match3BoardElement;
class MatchRuleBase;
struct TileImageSet;

// Stands beside the level's WinConditionController, and flies a copy of every tile that a goal counts to that goal's
// item. The tiles that made a special leave one after the other, and so do those from one place.
class BH_TileCollectorWinConditionFX : public Component {
public:
    void Clear();    // nothing flies any more
    bool CanSpawnTile(const DefaultTile* tile) const { return ItemFor(tile); }

    TileImageSet* tileImageSet = nullptr;
    Template genericTileCollectFX;    // a BH_TileWinConditionFX
    float delayComboMatch = 0.1f;

    void OnEnable() override;
    void OnDisable() override { board.Disconnect(); }
    void OnDestroy() override { Clear(); }

private:
    struct ComboMatchTiles {
        TileList Tiles;
        float InitDelayComboMatch = 0;    // of the next tile to leave
    };

    AbstractWinConditionHUD* ItemFor(const DefaultTile* tile) const;    // null unless its goal still wants the tile
    void HandleOnMatchRuleRaised(MatchRuleBase& rule, const TileList& tiles);
    void HandleOnAnyElementPreDestroyed(Match3BoardElement& element);
    void Send(const DefaultTile& tile, const AbstractWinConditionHUD& item, ComboMatchTiles* combo);

    std::vector<ComboMatchTiles> comboMatchTileList;
    std::vector<Ref<SceneObject>> tileCollectFXList;
    Connections board;
};

}    // namespace game
