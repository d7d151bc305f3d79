#include "WaglyPassLiveOpButton.h"

#include "app/events/GameEvents.h"
#include "data/SeasonPass.h"
#include "ui/popups/PopupTimer.h"

namespace game {

void WaglyPassLiveOpButton::Init(WaglyPassView pass) {
    viewData = std::move(pass);
    timer->Init(viewData->endDate);
    timer->HideAtEnd(Host());
}

// ---- The button's controller

void WaglyPassLiveOpUIController::AddWaglyPassLiveOpData(const AddWaglyPassLiveOpEvent& event) {
    AddWaglyPassLiveOpData(event.waglyPassLiveOpViewData);
    waglyPassLiveOpButton->ShowExclamation(event.prizesQuantity);
}

void WaglyPassLiveOpUIController::AddWaglyPassLiveOpData(WaglyPassView pass) {
    ClearList();
    if (SceneObject* pattern = pass->iconPrefabToShow; !waglyPassLiveOpButton)
        waglyPassLiveOpButton = &Copy(*pattern, container.Get()).Need<game::WaglyPassLiveOpButton>();
    auto& button = *waglyPassLiveOpButton;
    button.Host().Active(true);
    button.Host().SiblingIndex(1);
    buttonShowed = true;
    button.Init(std::move(pass));
    presses = button.OnButtonPressed.Subscribe(this, &WaglyPassLiveOpUIController::ShowEventButtonInfo);
}

void WaglyPassLiveOpUIController::ClearList() {
    presses.Disconnect();
    if (waglyPassLiveOpButton) waglyPassLiveOpButton->Host().Active(false);
    buttonShowed = false;
}

}    // namespace game
