#pragma once

#include "data/Engine.h"
#include "engine/ui/Image.h"

namespace game {

// Whether an upper corner of an element lies on the screen. It holds once the element's canvas has been laid out.
bool IsTopOnScreen(const engine::Area& element);

// Whether the player has it in view. While a popup is still fading in it is smaller, and cards lie on the screen that
// soon won't.
bool IsCardSeen(const SceneObject& card);

// Gives the image on its object a picture that takes long to draw, as those of dogs and products do: not before it
// comes into view, and only one of all in a frame. So a long list opens at once.
class LatePicture : public Component {
public:
    void Show(const Sprite* sprite);
    bool IsShown() const;    // in full

    void OnEnable() override { isLaidOut = false; }
    void OnFrame() override;

private:
    const Sprite* picture = nullptr;
    bool isLaidOut = false;
};

}    // namespace game
