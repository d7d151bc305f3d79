#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// One line of what the device's progress and the cloud's differ in: what it is, and how much of it there is.
class ConflictedDataView : public Component {
public:
    Ref<Image> icon;
    Ref<Label> quantity;

    void Init(const Sprite* sprite, std::string text, Colour textColor) {
        icon->sprite = sprite;
        quantity->text = std::move(text);
        quantity->colour = textColor;
    }
};

// A label that is hidden until something is wrong.
class UIErrorMessage : public Component {
public:
    Ref<Label> errorLabel;

    void ShowError(std::string errorMessage) {
        errorLabel->text = std::move(errorMessage);
        ShowError();
    }
    void ShowError() { errorLabel->Host().Active(true); }
};

// Tells when the home screen has finished hiding. It belongs to the state that the animator is in by then.
class UIHomeHiddenAnimatorBehaviour : public StateBehaviour {
public:
    Event<> OnHomeHiddenFinished;

    void OnStateEnter(Animator&, const StateInfo&) override { OnHomeHiddenFinished.Raise(); }
};

// When this component is destroyed, it removes the listeners that code has added to the button on its object.
class UIInteractionBtnController : public Component {
public:
    void OnDestroy() override {
        if (auto* button = Host().Find<Button>()) button->RemoveAllListeners();
    }
};

}    // namespace game
