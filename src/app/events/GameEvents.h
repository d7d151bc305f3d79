#pragma once

#include "app/events/GameEventScriptable.h"
#include "app/util/TrailsUtils.h"
#include "data/HappinessSource.h"

#include <memory>
#include <string>

namespace engine {
class Sprite;
}

// All channels of the game, with their payloads.
namespace game {

struct LevelQuestEventViewData;
struct MicroquestData;
struct WaglyPassLiveOpViewData;

// The counters of the yard's screen.
struct UpdateCoinsEvent : GameEventScriptable {
    int CoinsValue = 0;    // the new total, as with the premium coins
};
struct UpdatePremiumCoinsEvent : GameEventScriptable {
    int PremiumCoinsValue = 0;
};
struct UpdateCoinsWithAmountByTrailsEvent : GameEventScriptable {
    int amountToUpdate = 0;
};
struct UpdatePremiumCoinsWithAmountByTrailsEvent : GameEventScriptable {
    int amountToUpdate = 0;
};
struct ShowCoinTrailsEvent : GameEventScriptable {
    const Sprite* spriteToUse = nullptr;
    std::vector<TrailData> trailDataList;
};
struct OnLiveAddedEvent : GameEventScriptable {
    int livesRegenerationMinutes = 0;
};
struct UpdateInfiniteTimeEvent : GameEventScriptable {};
struct HappinessQuantityChangedEvent : GameEventScriptable {
    HappinessSource source;
};

// The yard's buttons and screens.
struct InitializeHomeUIControllerEvent : GameEventScriptable {};
struct ItemUpdatedEvent : GameEventScriptable {
    int numberOfCompleteAchievements = 0;
};
struct SetAchievementsButtonVisibilityEvent : GameEventScriptable {
    bool showButton = false;
    int alertQuantity = 0;
};
struct SetCanvasLoadingBackgroundStatusEvent : GameEventScriptable {
    bool status = false;
};
struct ForceUpdateRoadMapPopupEvent : GameEventScriptable {};

// The yard itself.
struct UnlockWindMillSoundEvent : GameEventScriptable {};
struct UpdateNavMeshSurfaceEvent : GameEventScriptable {};
struct ChangeStatusCameraColliderEvent : GameEventScriptable {};

// Live-ops.
struct AddWaglyPassLiveOpEvent : GameEventScriptable {
    std::shared_ptr<const WaglyPassLiveOpViewData> waglyPassLiveOpViewData;
    int prizesQuantity = 0;
};
struct AddLevelQuestEvent : GameEventScriptable {
    std::shared_ptr<const LevelQuestEventViewData> levelQuestEventViewData;
    int prizesQuantity = 0;
};
struct ClearQuestEventListEvent : GameEventScriptable {};
struct UpdateCheckpointSinglePlayerEvent : GameEventScriptable {
    int checkpoint = 0;
};

// Micro-quests.
struct ElementMicroQuestUIData {
    int currentValue = 0;
    int retrievedInLastLevel = 0;
    int currentMaximumValue = 0;
    bool hasToUpdateLevel = false;
    std::function<void()> ActionToDoAfterUpdateBar;
    int initialValue = 0;
    const Sprite* spriteToUse = nullptr;
};
struct SetStatusMicroQuestBarEvent : GameEventScriptable {
    std::shared_ptr<const game::MicroquestData> MicroquestData;
    bool status = false;
};
struct UpdateProgressOfMicroQuestBarEvent : GameEventScriptable {
    ElementMicroQuestUIData elementQuestUIData;
    bool addTrails = false;
    std::function<void()> actionOnComplete;
};
struct MicroQuestHasToGivePrizeEvent : GameEventScriptable {};
struct IncrementDestroyedElementsByRainbowEffectEvent : GameEventScriptable {
    int Quantity = 0;
};

// The tournament.
struct MakeOnlineCountdownTimeEndedEvent : GameEventScriptable {};
struct OnlineCountdownTimeEndedEvent : GameEventScriptable {};
struct RemoveTournamentButtonEvent : GameEventScriptable {};
struct ShowLeaderboardEvent : GameEventScriptable {};

struct PostSoundEvent : GameEventScriptable {
    std::string soundName;
};

// For developers.
struct EnableDebugButtonsInGameEvent : GameEventScriptable {};
struct AddMockedDataOfPlayerEvent : GameEventScriptable {
    std::string playerName, playerId;
    int minutesInTournament = 0, secondsInTournament = 0;
    int score = 0;
    int level = 0;
};

}    // namespace game
