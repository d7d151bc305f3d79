#include "FlowState.h"

#include "app/services/ServiceLocator.h"
#include "services/analytics/AnalyticsService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfigReaderService.h"
#include "services/session/GameSessionData.h"
#include "services/shop/ShopSale.h"

namespace game {

void FlowState::Enter(const Parameters& parameters) {
    FSMState::Enter(parameters);
    if (fsm->GetPreviousState() != exitState) enterState = fsm->GetPreviousState();
}

void FlowState::Exit(FSMState* nextState) {
    listening = {};
    exitState = nextState;
    FSMState::Exit(nextState);
}

const GameConfig& FlowState::GameConfig() { return Service<GameConfigReaderService>().GameConfig(); }
GameSessionData& FlowState::Session() { return *GameSessionData::Find(); }
SavegameManagerService& FlowState::Progress() { return Service<SavegameManagerService>(); }
bool FlowState::HaveGemsDiscount() { return ShopSale::IsRunning(); }

void FlowState::Record(AnalyticGameEvent&& event) {
    Service<AnalyticsService>().Analytics().RecordEvent(std::move(event));
}

}    // namespace game
