#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/DebugGui.h"

namespace engine {
class Image;
}

namespace game {

// How long frames take, smoothed, in the upper left corner.
class FPSCounter : public Component, public DebugPanel {
public:
    float deltaTime = 0;
    bool hideFPS = false;

    void OnFrame() override;
    void OnGui(DebugGui& gui) override;
};

// How many objects a tree has, in the upper right corner.
class GameObjectCounter : public Component, public DebugPanel {
public:
    Ref<SceneObject> parent;
    int children = 0;    // with the parent

    void OnFrame() override;
    void OnGui(DebugGui& gui) override;
};

// Says when the goal or the limit of the board in play has reported, and logs the moves that are left.
class HUD : public Component, public DebugPanel {
public:
    bool loseChecked = false, winChecked = false;

    void OnStart() override;
    void OnGui(DebugGui& gui) override;

private:
    void ListenToBoard();

    Connections conditions;
};

// Green while all is calm on the board, and else red. These lamps are out of use: each removes its object.
class DebugColor : public Component {
public:
    Ref<Image> image;

    void OnCreate() override { Host().Destroy(); }
    void OnFrame() override;

protected:
    virtual bool IsCalm() const = 0;
};

class DebugColorStableBoard : public DebugColor {
    bool IsCalm() const override;
};

class DebugColorAnyTilePendingAction : public DebugColor {
    bool IsCalm() const override;
};

// Takes the frame counter and the cheat panel off its own object.
class BoardDebugController : public Component {
public:
    void OnCreate() override;
};

}    // namespace game
