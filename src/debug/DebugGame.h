#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace engine {
class Button;
class InputField;
class Toggle;
}    // namespace engine

namespace game {

class GameFSM;

// The developers' buttons in a level. They are hidden until Init.
class DebugGame : public Component {
public:
    void Init();

    void Win();
    void Lose();
    void Reshuffle();
    void ChangeTilesContainerStatus();    // begins the placing of tiles, which the same button ends

    // Single airplanes fly to the cell whose row and column are typed in, as long as there is such a cell.
    bool OverrideAirplaneTarget() const { return overrideAirplaneTarget; }
    void ChangeOverrideValue(bool value) { overrideAirplaneTarget = value; }
    std::optional<Vector2> GetAirplaneTarget() const;

    Ref<GameFSM> gameFSM;
    Ref<InputField> rowValue, columnValue;
    Ref<Toggle> toggle;
    Ref<SceneObject> tilesContainer;
    Ref<Button> tilesPlacingDebugButton;

    void OnCreate() override { Host().Active(false); }

private:
    bool overrideAirplaneTarget = false;
    Connections listening;
};

// Answers the event that asks for the buttons of `DebugGame`.
class DebugHUD : public Component {
public:
    void EnableDebugButtons() { debugGame->Init(); }

    Ref<DebugGame> debugGame;
};

}    // namespace game
