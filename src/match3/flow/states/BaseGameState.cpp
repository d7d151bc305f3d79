#include "BaseGameState.h"

#include "app/services/ServiceLocator.h"
#include "liveops/events/SinglePlayerEventsService.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/engine/board/HintsController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/flow/statistics/GameStatsCollector.h"
#include "services/analytics/AnalyticsService.h"
#include "services/analytics/QuitGameLevelSaver.h"
#include "services/economy/InGameRetriesManagerService.h"
#include "services/economy/LivesManagerService.h"
#include "services/session/GameConfig.h"

namespace game {

// ---- The level in play

GameFSM& BaseGameState::GameFsm() const { return static_cast<GameFSM&>(*fsm); }
const LevelGame& BaseGameState::CurrentLevel() const { return *GameFsm().currentLevel; }
CurrentLevelData& BaseGameState::CurrentLevelInfo() const { return GameFsm().gameStatsCollector->currentLevelInfo; }
bool BaseGameState::HasMoved() const { return GameFsm().HasMoved(); }

// No move is suggested while none can be made.
static void AllowTileTap(TilePlayerInput& input, bool allowed) {
    input.Enabled(allowed);
    if (auto* hints = FindController<HintsController>()) hints->Enabled(allowed);
}

void BaseGameState::BlockTileTap() const { AllowTileTap(*GameFsm().tilePlayerInput, false); }
void BaseGameState::UnblockTileTap() const { AllowTileTap(*GameFsm().tilePlayerInput, true); }

void BaseGameState::NoteLevelEnd() const {
    CurrentLevelInfo().progressLevel = Logic().GetLevelProgress(true);
    CurrentLevelInfo().quantityBuyLives = GameConfig().quantityBuyLives;
}

void BaseGameState::ReportLoss(bool isAbandoned) const {
    NoteLevelEnd();
    if (isAbandoned) Record(AnalyticEvents::LevelAbandoned(CurrentLevelInfo(), true));
    else Record(AnalyticEvents::LevelFailed(CurrentLevelInfo(), true));
    QuitGameLevelSaver::Clear();
}

bool BaseGameState::IsLifeAtStake() { return !Lives().LifeWasRestored() && !Lives().InfiniteLivesActivated(); }

bool BaseGameState::SpendLife(const std::string& source) const {
    bool isSpent = IsLifeAtStake();
    Lives().LiveSubtracted(false);
    if (isSpent) Record(AnalyticEvents::SpendEnergy(1, source + CurrentLevelInfo().levelName));
    return isSpent;
}

// ---- The logic and the services

Match3BoardGameLogic& BaseGameState::Logic() { return *Match3BoardGameLogic::Instance(); }
LivesManagerService& BaseGameState::Lives() { return Service<LivesManagerService>(); }
InGameRetriesManagerService& BaseGameState::Retries() { return Service<InGameRetriesManagerService>(); }
SinglePlayerEventsService& BaseGameState::Events() { return Service<SinglePlayerEventsService>(); }

}    // namespace game
