#include "UIManager.h"

#include "app/popups/PopUpManager.h"
#include "app/sound/ISoundEventListener.h"
#include "engine/base/Preferences.h"
#include "engine/motion/Animator.h"

namespace game {

void UIManager::OnEnable() {
    if (auto* orientation = MosraOrientationManager::Instance())
        orientationChanges = orientation->OnOrientationChanged.Subscribe(this, &UIManager::HandLeOnOrientationChanged);
    if (!Host().Find<Animator>())
        LogWarning("This 'Popup' has not animator attached. OnPopupReady() event will not be launched!! " +
                   Host().name);
}

void UIManager::OnDisable() {
    orientationChanges.Disconnect();
    closing = false;
}

void UIManager::Init() {
    auto& preferences = The<Preferences>();
    bool replacesVariant = preferences.GetInt(PREF_SHOWED_FROM_ORITENTATION_CHANGED) == 1;
    if (auto* animator = Host().Find<Animator>()) {
        animator->Enabled(true);
        animator->SetTrigger(replacesVariant ? TRIGGER_ANIM_READY : TRIGGER_ANIM_IN);
    }
    preferences.SetInt(PREF_SHOWED_FROM_ORITENTATION_CHANGED, 0);
}

void UIManager::ClosePopUp(bool removeFromQueue) {
    AnimationFinishedCallback.Clear();
    dismissal = AnimationFinishedCallback.Subscribe([this, removeFromQueue] { Dismiss(removeFromQueue); });
    if (auto* animator = Host().Find<Animator>()) {
        animator->Enabled(true);
        animator->SetTrigger(TRIGGER_ANIM_OUT);
    } else if (!closing) CallLater(0, [this] { OnAnimationFinishedCallback(); });
    closing = Host().IsActiveInScene();
}

void UIManager::ShowPopUp(game::PopUpType popUpId, bool hidePrevious) {
    PopUpManager::Instance()->Show(popUpId, hidePrevious);
}

void UIManager::ShowPopUp(game::PopUpType popUpIdPortrait, game::PopUpType popUpIdLandscape, bool hidePrevious,
                          bool orientationNeeded, MosraScreenOrientation orientation) {
    if (!orientationNeeded) orientation = MosraOrientationManager::Instance()->CurrentOrientation;
    if (orientation == MosraScreenOrientation::None) return;
    auto type = orientation == MosraScreenOrientation::Portrait ? popUpIdPortrait : popUpIdLandscape;
    if (type != PopUpType) ShowPopUp(type, hidePrevious);
}

void UIManager::Dismiss(bool removeFromContainer) {
    PopUpManager::Instance()->DismissPopUp(*this, removeFromContainer);
}

void UIManager::PlaySoundEffect(const std::string& audioClip) { PostSound(audioClip); }

void UIManager::HandLeOnOrientationChanged(MosraScreenOrientation newOrientation) {
    if (CanChangeBetweenOrientations) ChangeBetweenOrientations(newOrientation);
}

void UIManager::ChangeBetweenOrientations(MosraScreenOrientation newOrientation) {
    auto portraitType = GetPortraitType(), landscapeType = GetLandscapeType();
    if (portraitType == game::PopUpType::None || landscapeType == game::PopUpType::None) return;
    bool isCorrect = CheckIfOrientationIsCorrect(newOrientation, portraitType, landscapeType);
    The<Preferences>().SetInt(PREF_SHOWED_FROM_ORITENTATION_CHANGED, isCorrect ? 0 : 1);
    ShowPopUp(portraitType, landscapeType, true, true, newOrientation);
}

bool UIManager::CheckIfOrientationIsCorrect(MosraScreenOrientation newOrientation, game::PopUpType portraitType,
                                            game::PopUpType landscapeType) const {
    return (newOrientation == MosraScreenOrientation::Landscape && landscapeType == PopUpType) ||
           (newOrientation == MosraScreenOrientation::Portrait && portraitType == PopUpType);
}

game::PopUpType UIManager::GetTypeByOrientation() const {
    if (!CanChangeBetweenOrientations) return PopUpType;
    auto* orientation = MosraOrientationManager::Instance();
    bool isWide = orientation && orientation->CurrentOrientation == MosraScreenOrientation::Landscape;
    return isWide ? GetLandscapeType() : GetPortraitType();
}

void UIManager::OnPopupReadyHandlerUIManager() {
    OnPopupReady.Raise();
    PopUpManager::OnPopupReady.Raise(*this);
}

}    // namespace game
