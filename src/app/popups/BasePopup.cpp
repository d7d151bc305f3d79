#include "BasePopup.h"

#include "app/popups/GameDataGetterManager.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

void BasePopup::Initialize() {
    uIManager = Host().Find<UIManager>();
    animator = Host().Find<Animator>();
    canvas = Host().FindBelow<Canvas>(Include::All);
    auto& locator = ServiceLocator::Instance();
    GameSessionData = locator.GetModel<game::GameSessionData>();
    HomeTutorialManager = locator.GetService<game::HomeTutorialManager>();
    GameDataGetterManager = locator.GetService<game::GameDataGetterManager>();
    DogsDataManagerService = locator.GetService<game::DogsDataManagerService>();
    SavegameManagerService = locator.GetService<game::SavegameManagerService>();
    ready = uIManager->OnPopupReady.Subscribe(this, &BasePopup::OnPopupReadyHandler);
}

void BasePopup::OnPopupReadyHandler() {
    PostSound(soundEventOnReady);
    OnPopupReady.Raise();
}

void BasePopup::Close() {
    if (uIManager && !uIManager->isClosed) PostSound("UiTapClose");
    Close(nullptr);
}

void BasePopup::Cancel() {
    if (uIManager && !uIManager->isClosed) PostSound("UiTapBack");
    Close([this] { OnCancel.Raise(); });
}

void BasePopup::Close(std::function<void()> action) {
    if (!uIManager->isClosed) PostSound("UiPanelClose");
    OnPopupInitClose.Raise();
    uIManager->ClosePopUp(true);
    closed = uIManager->AnimationFinishedCallback.Subscribe([this, action = std::move(action)] {
        OnPopupClosed.Raise();
        if (action) action();
    });
}

void BasePopup::OnFrame() {
    if (!The<Touches>().WentDown(Key::Back)) return;
    auto& open = PopUpManager::Instance()->PopUpStack();
    if (open.empty() || open.back() != uIManager) return;
    if (!uIManager->IsClosing() && !(animator && animator->GetBool("loading"))) OnBackKey();
}

void BasePopup::DeactivateButtons() {
    for (auto* button : Host().FindAllBelow<Button>()) button->interactable = false;
}

void BasePopup::ActivateButtons() {
    for (auto* button : Host().FindAllBelow<Button>(Include::All)) button->interactable = true;
}

void BasePopup::SetCanvasSortOrder(int i) { canvas->sortingOrder = i; }

void BasePopup::ShowLoading() { animator->SetBool("loading", true); }
void BasePopup::HideLoading() { animator->SetBool("loading", false); }

}    // namespace game
