#pragma once

#include "app/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Joins the entrance of a portal, on whose cell it stands, to its exit: tiles fall from one straight into the other.
class BH_PortalBoardPieceBehabiour : public Component {
public:
    void OnStart() override;
};

}    // namespace game
