#pragma once

#include "data/Engine.h"
#include "engine/scene/Camera.h"

namespace game {

// Stands beside a camera that draws on a picture. For a moment it looks at the objects tagged "border" as the game's
// camera does; then it hides them and itself, and the picture stands in for them.
class MosraBackgroundCamera : public Component {
public:
    static inline Event<> OnFinishRender;

    void ActivateRender();
    void DisableRender();
    void ActiveBorders(bool active);

    Ref<Camera> gameCamera;
    float renderTime = 1.5f;
    bool copyCamera = true;

    void OnCreate() override;
    void OnEnable() override { ActivateRender(); }
    void OnFrame() override;

private:
    std::vector<Ref<SceneObject>> initialBorders;
    RoutineHandle ending;
};

}    // namespace game
