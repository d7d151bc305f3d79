#pragma once

#include "match3/flow/states/BaseGameState.h"

namespace engine {
class Button;
}

namespace game {

class DefaultTile;

enum class DebugType { Red, Blue, Yellow, Green, Pink, Column, Row, Bomb, Disc, Multicolor };

// A kind of tile that a developer can choose for placing.
class TileDebugType : public Component {
public:
    static inline Event<DefaultTile&> OnTileTapped;
    static inline Event<DefaultTile&, DefaultTile&> OnTileChanged;    // the old one and the new one

    static void FireTileTapped(DefaultTile& tile) { OnTileTapped.Raise(tile); }
    static void FireTileChanged(DefaultTile& oldTile, DefaultTile& newTile) { OnTileChanged.Raise(oldTile, newTile); }

    DebugType debugTypeOfTile = DebugType::Red;
    Ref<SceneObject> selected;    // a mark, shown on the chosen one
};

// For developers: a tap replaces a tile by one of the chosen kind, and costs no move. The player's own input rests
// meanwhile, so a special that is tapped doesn't go off.
class PlacingTilesInDebugState : public BaseGameState {
public:
    static constexpr const char* tilesContainerKey = "tilesContainer";    // a Ref<SceneObject>
    static constexpr const char* debugButtonKey = "debugButton";          // a Ref<Button>, which leads back

    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

    // Whether nothing is at work on the tile, so that another may take its place.
    static bool CanBeReplaced(const DefaultTile& tile);

private:
    void Choose(std::size_t index);
    void Replace(DefaultTile& tile);

    Ref<SceneObject> tilesContainer;
    std::vector<Ref<TileDebugType>> tileDebugTypes;
    DebugType tileDebugTypeSelected = DebugType::Red;
};

}    // namespace game
