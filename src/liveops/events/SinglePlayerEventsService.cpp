#include "SinglePlayerEventsService.h"

#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "engine/base/Strings.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"

namespace game {

static const TypeTable singlePlayerEventsTypes{
    Type::Of<SinglePlayerEventsService, LoadableComponent>("Services.SinglePlayerEventsService")};

static bool IsRunning(const ISinglePlayerEvent& event) { return event.IsActive() && event.IsOnDate(); }

void SinglePlayerEventsService::Execute() {
    LoadableComponent::Execute();
    entries.clear();
    for (auto& [asset, type] : eventDataList) {
        auto* event = dynamic_cast<ISinglePlayerEvent*>(asset);
        if (!event) throw std::logic_error(Format("What is listed as the event {0} is none", NameOf(type)));
        if (FindEntry(entries, &Entry::type, type))
            throw std::logic_error(Format("The event {0} is listed twice", NameOf(type)));
        entries.push_back({type, event});
    }
}

std::vector<ISinglePlayerEvent*> SinglePlayerEventsService::GetEvents() const {
    std::vector<ISinglePlayerEvent*> events;
    for (auto& entry : entries) events.push_back(entry.event);
    return events;
}

std::vector<SinglePlayerEventType> SinglePlayerEventsService::GetEventsType() const {
    std::vector<SinglePlayerEventType> types;
    for (auto& entry : entries) types.push_back(entry.type);
    return types;
}

ISinglePlayerEvent& SinglePlayerEventsService::GetService(SinglePlayerEventType variableType) const {
    if (auto* entry = FindEntry(entries, &Entry::type, variableType)) return *entry->event;
    throw std::out_of_range(Format("The event {0} isn't listed", NameOf(variableType)));
}

bool SinglePlayerEventsService::AnyEventIsActive() const {
    return std::ranges::any_of(GetEvents(), &ISinglePlayerEvent::IsActive);
}

// ---- A level's moments

void SinglePlayerEventsService::TellRunningEvents(void (ISinglePlayerEvent::*hook)()) const {
    for (auto* event : GetEvents())
        if (IsRunning(*event)) (event->*hook)();
}

void SinglePlayerEventsService::LevelStarted() const {
    for (auto* event : GetEvents()) {
        if (IsRunning(*event)) event->DoActionBeforeEnteringLevel();
        else event->DoActionBeforeUncountedLevel();
    }
}

void SinglePlayerEventsService::FirstMoveMade() const {
    TellRunningEvents(&ISinglePlayerEvent::DoActionAfterFirstMovementInLevel);
}

void SinglePlayerEventsService::LevelWon() const {
    for (auto* event : GetEvents()) {
        if (IsRunning(*event) && event->HasBeenActiveForAtLeastOneLevel()) event->DoActionAfterCompletingALevel();
        else event->DoActionAfterUncountedWin();
    }
    auto& pass = Service<WaglyPassLiveOpService>();
    if (pass.IsActive() && pass.HasBeenShownBefore()) pass.DoActionAfterCompletingALevel();
}

void SinglePlayerEventsService::LevelLost() const { TellRunningEvents(&ISinglePlayerEvent::PlayerHasExitedLevel); }

void SinglePlayerEventsService::LevelLeftWithoutMoving() const {
    TellRunningEvents(&ISinglePlayerEvent::DoActionAfterExitingALevelWithoutMoving);
}

std::vector<LossAversionInfo> SinglePlayerEventsService::GetLossesToShow() const {
    std::vector<LossAversionInfo> losses;
    for (auto* event : GetEvents())
        if (event->IsActive() && event->NeedToShowInfoInOutOfMovementPopup()) losses.push_back(event->GetInfoToShow());
    auto& pass = Service<WaglyPassLiveOpService>();
    if (pass.NeedToShowInfoInOutOfMovementPopup()) losses.push_back(pass.GetInfoToShow());
    return losses;
}

}    // namespace game
