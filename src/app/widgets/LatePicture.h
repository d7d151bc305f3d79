#pragma once

#include "data/Engine.h"
#include "engine/ui/Image.h"

namespace game {

// Whether any part of an element lies on the screen. It holds once the element's canvas has been laid out.
bool IsOnScreen(const engine::Area& element);

// Whether the player has the top quarter of a card in view, which holds its "New!". Not while its popup is still fading
// in: the popup is smaller then, and shows cards that soon lie off the screen.
bool IsCardSeen(const SceneObject& card);

// Asks whether something that takes long to draw, such as a dog or a product, may appear in this frame. Only one may,
// so that a long list opens at once.
bool TakeTurnToAppear();

// Gives the image on its object a picture that takes long to draw, not before it comes into view.
class LatePicture : public Component {
public:
    void Show(const Sprite* sprite);

    void OnEnable() override { isLaidOut = false; }
    void OnFrame() override;

private:
    const Sprite* picture = nullptr;
    bool isLaidOut = false;
};

}    // namespace game
