#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <optional>

namespace engine {
class Button;
class Canvas;
}    // namespace engine

namespace game {

// Lifts an element of any canvas above a tutorial's overlay. When it is dropped, the element is as it was before.
class ButtonHighlight {
public:
    ButtonHighlight(SceneObject& target, int sortingOrder, bool takesTouches);
    ButtonHighlight(const ButtonHighlight&) = delete;
    ~ButtonHighlight();

    // A tap on the first button of the element now calls what the scene has wired to it, and then the action; nothing,
    // while it isn't allowed. Its other listeners stay, but hear nothing.
    void TakeOverTaps(std::function<void()> action, std::function<bool()> isAllowed);

    SceneObject* Target() const { return target.Get(); }
    bool TakesTouches() const;

private:
    struct Sorting;

    Ref<SceneObject> target;
    Ref<Canvas> canvas;
    std::unique_ptr<Sorting> ownSorting;    // of a canvas that the element had by itself
    int layer;
    Ref<Component> restingScrollView;    // disabled, or the player could scroll the element out of reach
    Ref<Button> ownButton, deputy;
};

}    // namespace game
