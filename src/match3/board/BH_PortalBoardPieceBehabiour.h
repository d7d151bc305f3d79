#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DefaultTile;
class Match3BoardPiece;

// Joins the entrance of a portal, on whose cell it stands, to its exit, and marks both: tiles fall from one straight into
// the other.
class BH_PortalBoardPieceBehabiour : public Component {
public:
    void OnStart() override;

private:
    // The mark stands this far above the cell, and sparkles when a tile passes.
    void Mark(Match3BoardPiece& piece, const SceneObject* prefab, float above, Event<DefaultTile&>& passes);
};

}    // namespace game
