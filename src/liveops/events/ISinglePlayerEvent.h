#pragma once

#include "data/AssetReferences.h"
#include "data/EventTypes.h"

namespace game {

// What the player is told that giving up the level would cost.
struct LossAversionInfo {
    std::string textLocKey;
    int quantity = -1;    // shown when it is above 0
    SpriteReference sprite;
};

// An event that runs beside the levels. It charges the loss at the first move, so that killing the game is no way out
// of a level, and takes the charge back when the level is won. SinglePlayerEventsService calls the hooks.
class ISinglePlayerEvent {
public:
    virtual ~ISinglePlayerEvent() = default;

    virtual bool IsActive() const = 0;    // switched on for this player
    virtual bool IsOnDate() const = 0;
    virtual bool NeedToShowInfoInOutOfMovementPopup() const = 0;
    virtual LossAversionInfo GetInfoToShow() const = 0;
    virtual void PlayerHasExitedLevel() = 0;    // lost, or left after a move
    virtual SinglePlayerEventType GetEventType() const = 0;
    virtual void DoActionAfterCompletingALevel() = 0;
    virtual void DoActionBeforeEnteringLevel() = 0;
    virtual void DoActionAfterFirstMovementInLevel() = 0;
    virtual void DoActionAfterExitingALevelWithoutMoving() = 0;
    virtual bool HasBeenActiveForAtLeastOneLevel() const = 0;    // it already ran when this level began

    // Called when a level doesn't count for the event, as when the event begins or ends in the middle of it: these two
    // take the place of DoActionAfterCompletingALevel and DoActionBeforeEnteringLevel.
    virtual void DoActionAfterUncountedWin() {}
    virtual void DoActionBeforeUncountedLevel() {}
};

}    // namespace game
