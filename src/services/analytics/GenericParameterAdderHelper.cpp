#include "GenericParameterAdderHelper.h"

#include "app/services/ServiceLocator.h"
#include "data/BoosterInfo.h"
#include "data/FindEntry.h"
#include "data/PowerUpInfo.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "services/analytics/AnalyticGameEvent.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfig.h"
#include "services/session/GameSessionData.h"

namespace game {

static constexpr const char* nothingUnlocked = "-1_-1_-1";

static int Lives(const SavegameManagerService& progress) {
    bool infinite = progress.InfiniteLivesEndDate() > The<Clock>().LocalNow();
    return infinite ? -1 : progress.Lives();
}

static std::int64_t SecondsSinceStart() { return static_cast<std::int64_t>(The<Clock>().RealNow()); }
static std::int64_t SecondsPlayed() {
    auto* session = GameSessionData::Find();
    return session ? session->secondsInForeground : SecondsSinceStart();
}

void GenericParameterAdderHelper::AddParametersToEvent(AnalyticGameEvent& event) {
    auto* progress = FindService<SavegameManagerService>();
    int level = progress ? progress->MaxLevelWon() : 0;
    int tiersFilled = progress ? progress->HappinessLevel() - 1 : 0;
    event.AddParameter("progress_completed", Format("{0}_{1}", level, tiersFilled))
        .AddParameter("resource_balance_energy", progress ? Lives(*progress) : gameConfig.InitialLives)
        .AddParameter("level", level)
        .AddParameter("resource_balance_coin", progress ? progress->Coins() : gameConfig.InitialCoins)
        .AddParameter("resource_balance_gems", progress ? progress->PremiumCoins() : gameConfig.InitialPremiumCoins)
        .AddParameter("resource_balance_booster", progress ? BoosterBalance(*progress) : nothingUnlocked)
        .AddParameter("resource_balance_pu", progress ? PowerUpBalance(*progress) : nothingUnlocked)
        .AddParameter("seconds", progress ? SecondsPlayed() : SecondsSinceStart());
}

std::string GenericParameterAdderHelper::BoosterBalance(const SavegameManagerService& progress) const {
    auto charges = [&](BoosterType type) {
        auto* info = boosters.GetBoosterInfo(type);
        bool isUnlocked = info && progress.MaxLevelWon() >= info->unlockAtLevel;
        if (!isUnlocked) return -1;
        auto typeOf = [](auto& charge) { return charge->boosterType; };
        auto* found = FindEntry(progress.BoosterChargeList(), typeOf, type);
        return found ? (*found)->quantityOfCharges : 0;
    };
    return Format("{0}_{1}_{2}", charges(BoosterType::Disc), charges(BoosterType::Mixed),
                  charges(BoosterType::Rainbow));
}

std::string GenericParameterAdderHelper::PowerUpBalance(const SavegameManagerService& progress) const {
    auto charges = [&](PowerUpType type) {
        auto* info = powerUps.GetPowerUpInfo(type);
        bool isUnlocked = info && progress.MaxLevelWon() >= info->unlockAtLevel;
        return isUnlocked ? progress.GetPowerUpCharges(static_cast<int>(type)) : -1;
    };
    return Format("{0}_{1}_{2}", charges(PowerUpType::ColourBall), charges(PowerUpType::CrossedRocket),
                  charges(PowerUpType::RainbowBall));
}

}    // namespace game
