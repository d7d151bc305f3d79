#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Button;
class Label;
}    // namespace engine

namespace game {

class BuilderElement;
class BuilderInputController;
struct ProductInfo;

// A panel of buttons that slides in for an object of the yard. They do nothing while an object is being dragged.
class SlidingMenu : public Component {
public:
    Ref<SceneObject> container;    // what slides
    Vector3 positionToMove;        // where it is when shown, in its parent's space
    float timeToMove = 1;          // in seconds
    Ref<SceneObject> rotateButton;
    Ref<BuilderInputController> builderInputController;

    void OnCreate() override { originalPosition = container->LocalPosition(); }

protected:
    void Slide(bool in);
    bool IsDragging() const;

private:
    Vector3 originalPosition;
    Tween sliding;
};

// For an object that the player owns: turn it, sell it, or leave it so.
class ContextualMenuController : public SlidingMenu {
public:
    void SelectBuilderElement(BuilderElement* element);    // unselects the one before
    void Hide();                                           // forgets the element, and leaves it selected

    void RotateAction();
    void SellAction();
    void Cancel();

    Event<BuilderElement&> OnMove, OnRotate, OnSell;
    Event<> OnCancel;

    void OnDisable() override { Hide(); }

private:
    bool TakesPresses() const { return builderElementSelected && !IsDragging(); }

    Ref<BuilderElement> builderElementSelected;
    bool isShowed = false;
};

// For an object that is about to be bought: what it costs and brings; turn it, take it, or don't.
class ContextualMenuBuyController : public SlidingMenu {
public:
    void Show(BuilderElement& element, const ProductInfo& product);
    void Hide();
    void SetCancelButtonStatus(bool isInteractable);
    Button* AcceptButton() const;

    void Rotate();
    void Cancel();
    void Accept();    // once for each Show

    Event<BuilderElement&> OnAccept, OnCancel, OnRotate;

    Ref<Label> costLabel, happinessLabel;
    Ref<Button> acceptBtn, cancelBtn;

private:
    bool TakesPresses() const { return currentBuilderElement && !IsDragging(); }

    Ref<BuilderElement> currentBuilderElement;
};

}    // namespace game
