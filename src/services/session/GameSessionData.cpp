#include "GameSessionData.h"

#include "app/services/ServiceLocator.h"

namespace game {

GameSessionData* GameSessionData::Find() {
    auto& locator = ServiceLocator::Instance();
    return locator.ExistsModel<GameSessionData>() ? locator.GetModel<GameSessionData>() : nullptr;
}

void GameSessionData::AddBoosterTypeEnabled(BoosterType boosterType) {
    if (std::ranges::find(SelectedBoostersList, boosterType) == SelectedBoostersList.end())
        SelectedBoostersList.push_back(boosterType);
}

void GameSessionData::AddPrizesToRewardsList(const std::vector<ProductReceived>& products) {
    prizesToShowInRewardPopup.insert(prizesToShowInRewardPopup.end(), products.begin(), products.end());
}

void GameSessionData::ResetLoadedInSplashVariables() {
    LoadedSplashInSplashFSM = false;
    LoadedHomeResortInSplashFSM = false;
    LoadingAsyncOperation = nullptr;
}

void GameSessionData::AddOrderSiblingButton(LiveOpType liveOpType, int siblingIndex) {
    auto& order = ButtonsSiblingOrder;
    auto there = std::ranges::find(order, siblingIndex, [](auto& entry) { return entry.second; });
    if (there != order.end() && there->first != liveOpType) there->second = static_cast<int>(order.size());
    order.try_emplace(liveOpType, siblingIndex);
}

std::optional<int> GameSessionData::GetValueFromOrderButtonsSibling(LiveOpType liveOpType) const {
    auto found = ButtonsSiblingOrder.find(liveOpType);
    return found == ButtonsSiblingOrder.end() ? std::nullopt : std::optional(found->second);
}

}    // namespace game
