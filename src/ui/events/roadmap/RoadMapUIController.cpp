#include "RoadMapUIController.h"

#include "data/RoadMap.h"
#include "ui/popups/PopupTimer.h"

namespace game {

void RoadMapLiveOpButton::Init(const RoadMapLiveOpViewData& viewData) {
    timer->Init(viewData.endDate);
    timer->HideAtEnd(Host());
}

void RoadMapUIController::ShowButton(const RoadMapLiveOpViewData& viewData) {
    if (!liveOpButton) liveOpButton = &Copy(*viewData.iconPrefabToShow, container.Get()).Need<RoadMapLiveOpButton>();
    liveOpButton->Init(viewData);
    liveOpButton->Host().Active(true);
    presses = liveOpButton->OnButtonPressed.Subscribe(this, &RoadMapUIController::ShowEventButtonInfo);
    buttonShowed = true;
}

void RoadMapUIController::HideButton() {
    presses.Disconnect();
    if (liveOpButton) liveOpButton->Host().Active(false);
    buttonShowed = false;
}

}    // namespace game
