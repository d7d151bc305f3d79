#include "ContextualMenus.h"

#include "app/sound/ISoundEventListener.h"
#include "data/ProductInfo.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "home/builder/building/BuilderInputController.h"
#include "home/builder/elements/BuilderElement3D.h"

namespace game {

void SlidingMenu::Slide(bool in) {
    sliding.Kill();
    if (container)
        sliding = MoveLocal(*container, in ? positionToMove : originalPosition, timeToMove).Ease(Ease::InOutBack);
}

bool SlidingMenu::IsDragging() const { return builderInputController->CurrentObjectMovable(); }

// ---- The menu of an object that the player owns

void ContextualMenuController::SelectBuilderElement(BuilderElement* element) {
    if (builderElementSelected) builderElementSelected->UnSelect();
    if (!element) return Hide();
    builderElementSelected = element;
    element->Select();
    rotateButton->Active(true);
    if (!std::exchange(isShowed, true)) Slide(true);
}

// The element may be gone by now: sold.
void ContextualMenuController::Hide() {
    builderElementSelected = nullptr;
    if (std::exchange(isShowed, false)) Slide(false);
}

void ContextualMenuController::RotateAction() {
    if (!TakesPresses()) return;
    OnRotate.Raise(*builderElementSelected);
    PostSound("UiObjectTurn");
}

void ContextualMenuController::SellAction() {
    if (TakesPresses()) OnSell.Raise(*builderElementSelected);
}

void ContextualMenuController::Cancel() {
    if (!IsDragging()) OnCancel.Raise();
}

// ---- The menu of an object that is about to be bought

void ContextualMenuBuyController::Show(BuilderElement& element, const ProductInfo& product) {
    acceptBtn->interactable = true;
    acceptBtn->AddListener(*this, &ContextualMenuBuyController::Accept);
    Slide(true);
    currentBuilderElement = &element;
    rotateButton->Active(true);
    costLabel->text = ToText(product.productPrice);
    happinessLabel->text = Format("+{0}", product.happinessGain);
}

void ContextualMenuBuyController::Hide() {
    Slide(false);
    acceptBtn->RemoveListener(*this, &ContextualMenuBuyController::Accept);
    currentBuilderElement = nullptr;
}

void ContextualMenuBuyController::SetCancelButtonStatus(bool isInteractable) {
    cancelBtn->interactable = isInteractable;
}

Button* ContextualMenuBuyController::AcceptButton() const { return acceptBtn.Get(); }

void ContextualMenuBuyController::Rotate() {
    if (TakesPresses()) OnRotate.Raise(*currentBuilderElement);
}

void ContextualMenuBuyController::Cancel() {
    if (TakesPresses()) OnCancel.Raise(*currentBuilderElement);
}

void ContextualMenuBuyController::Accept() {
    if (TakesPresses() && std::exchange(acceptBtn->interactable, false)) OnAccept.Raise(*currentBuilderElement);
}

}    // namespace game
