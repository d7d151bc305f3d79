#pragma once

#include "data/Engine.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"

namespace game {

// Goes on to "Init", if the backend can be used: from the program's first scene, and from the one that a restart begins
// with.
class FirstLoader : public Component {
public:
    void OnStart() override;
};

// In "Init": begins the statistics and loads "InitLoading" beside itself, while a bar shows how far that is.
class InitController : public Component {
public:
    void OnStart() override { StartRoutine(Load()); }
    void OnFrame() override;

    Ref<Image> barProgress;

private:
    Routine Load();

    std::shared_ptr<SceneLoad> request;
};

// Where the background and the logo of the start and the splash screen lie.
namespace StartLayout {
float WidePart(float aspect);    // 0 for a screen of 4:3, 1 for one of 20:9; others go on beyond
void Place(float aspect, Area& background, Area* logo);
}    // namespace StartLayout

// The start screen's canvas.
class CanvasInitPresenter : public Component {
public:
    void OnCreate() override { StartLayout::Place(mainCamera->Aspect(), *backgroundTransform, logoTransform.Get()); }

    Ref<Camera> mainCamera;
    Ref<Area> backgroundTransform, logoTransform;    // the logo may be missing
};

}    // namespace game
