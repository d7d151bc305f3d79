#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// What the buttons of the level screen ask for. The level's states answer.
class GameHUD : public Component {
public:
    void ShowSettings() { OnShowSettings.Raise(); }
    void ShowQuitLevelConfirmationPopup() { OnShowQuitLevelConfirmationPopup.Raise(); }

    Event<> OnShowSettings, OnShowQuitLevelConfirmationPopup;
};

}    // namespace game
