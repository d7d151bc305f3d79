#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Group;
class Label;
}    // namespace engine

namespace game {

class GameHUD;

// The title of the level screen, its back key, and the switch that hides its interface.
class GameUIController : public Component {
public:
    void Init();
    void ToggleCanvases();

    Ref<GameHUD> gameHUD;
    Ref<Label> levelText;
    Ref<SceneObject> infiniteImage;    // in place of the title, in the endless mode
    std::vector<Ref<Group>> canvasToHide;
    bool hiddenCanvas = false;

    void OnFrame() override;
};

}    // namespace game
