#pragma once

#include "app/popups/BasePopup.h"
#include "data/ProductReceived.h"

namespace engine {
class Button;
class Image;
class Sprite;
}    // namespace engine

namespace game {

// The products of one present, on a background. The animator on its object has the trigger "Collect", whose animation
// reveals the quantities, and the switch "Collected".
class CollectItemView : public Component {
public:
    void Collect();
    void ShowQuantityText();

    bool Collected = false;
    Ref<Image> backgroundImage;

    void OnFrame() override;

protected:
    void Show(const std::vector<ProductReceived>& products, const Sprite* background);    // without their quantities
};

// Hands over presents in two steps: they are unwrapped by themselves, then a button offers to take them. Its animator
// has the triggers "ReadyForCollect" and "Collect".
class CollectPopup : public BasePopup {
public:
    void Collect();    // once for each opening

    Ref<Button> collectButton;
    float waitForAutoCollect = 1, waitForReadyCollect = 1, waitForCloseAfterCollect = 2;    // seconds

protected:
    // What shows one present, and where.
    template<class View> struct Entry {
        Ref<View> view;    // the template
        const Sprite* background = nullptr;
        Ref<SceneObject> container;
    };

    void StartAutoCollect();
    bool IsTaken() const { return isTaken; }
    void OnPopupReadyHandler() override;

    virtual void CollectItems() = 0;    // plays their animation
    virtual void HandOver() = 0;

private:
    Routine AutoCollect();
    Routine Collecting();

    RoutineHandle autoCollect, collecting;
    bool isTaken = false;
};

}    // namespace game
