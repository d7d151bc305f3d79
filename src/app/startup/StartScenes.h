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
    void HideBar() { barProgress->Host().Parent()->Active(false); }    // while the player is asked, nothing loads

    Ref<Image> barProgress;

private:
    Routine Load();

    std::shared_ptr<SceneLoad> request;
};

// Lays out the start screen's canvas for the screen's shape.
class CanvasInitPresenter : public Component {
public:
    void OnCreate() override;

    Ref<Camera> mainCamera;
    Ref<Area> backgroundTransform, logoTransform;    // the logo may be missing

protected:
    virtual void Place();
    float WidePart() const;    // 0 for a screen of 4:3, 1 for one of 20:9; others go on beyond
};

}    // namespace game
