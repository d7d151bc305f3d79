#include "BoosterViewManager.h"

#include "services/economy/BoostersService.h"

#include <stdexcept>

namespace game {

// The only entry of the row that passes the test.
template<class Test> static const BoosterButtonViewInfo& Only(const std::vector<BoosterButtonViewInfo>& row,
                                                              Test test) {
    if (std::ranges::count_if(row, test) != 1)
        throw std::logic_error("[BoosterViewManager] Each button and each booster has to be there once");
    return *std::ranges::find_if(row, test);
}

void BoosterViewManager::Init(BoostersService& service) {
    boostersService = &service;
    clicks.Disconnect();
    if (currentLockedLevelMessage) currentLockedLevelMessage->Host().Destroy();
    bool someSelectable = false;
    for (auto& [button, type] : boosterButtonViewList) {
        auto* info = service.GetBoosterInfo(type);
        if (!info) continue;
        bool selectable = CanSelectBooster(type);
        button->Selected = service.IsBoosterSelected(type);
        button->selectedImage->Host().Active(button->Selected);
        button->Init(service.GetBoosterNumCharges(type), !selectable, info->icon);
        clicks += button->OnClick.Subscribe(this, &BoosterViewManager::OnBoosterClick);
        if (service.HasBoosterInfiniteTimeToUse(type)) {
            button->SetInfiniteStatus(true);
            button->SetInfiniteTime(service.GetBoosterInfiniteTimeToUse(type));
        }
        someSelectable |= selectable;
    }
    if (selectBoosterText) selectBoosterText->Active(someSelectable);
}

bool BoosterViewManager::CanSelectBooster(BoosterType type) const {
    return !boostersService->IsBoosterLocked(type) || boostersService->GetBoosterNumCharges(type) > 0;
}

BoosterButton& BoosterViewManager::GetBoosterButton(BoosterType boosterType) const {
    return *Only(boosterButtonViewList, [&](auto& info) { return info.boosterType == boosterType; }).boosterButton;
}

void BoosterViewManager::OnBoosterClick(BoosterButton& button) {
    auto type = Only(boosterButtonViewList, [&](auto& info) { return info.boosterButton == &button; }).boosterType;
    if (!CanSelectBooster(type)) {
        if (currentLockedLevelMessage) currentLockedLevelMessage->Host().Destroy();
        auto& message = Copy(*boosterLockedLevelMessage, &button.Host()).Need<BoosterLockedLevelMessage>();
        message.Init(boostersService->GetBoosterInfo(type)->unlockAtLevel + 1);    // as levels are counted for players
        currentLockedLevelMessage = &message;
    } else if (boostersService->GetBoosterNumCharges(type) > 0) {
        if (!button.Selected) button.SetInfiniteStatus(false);
        OnSelectBooster.Raise(type);
        button.SwapSelectedStatus();
        button.RefreshAnimator();
    } else OnBuyBooster.Raise(type);
}

}    // namespace game
