#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/counters/ITrailReceiver.h"
#include "ui/home/trails/TrailInterfaces.h"

#include <memory>

namespace engine {
class Animator;
class Label;
}    // namespace engine

namespace game {

struct AddLevelQuestEvent;
struct LevelQuestEventViewData;

using JourneyView = std::shared_ptr<const LevelQuestEventViewData>;

// Keeps a label at the time that the journey has left, as 2d 5:07:09 or 0:07:09. It writes at once, then every second.
class JourneyCountdown {
public:
    bool RunsOn(const LevelQuestEventViewData& journey, Label& timer);    // to be asked in every frame

private:
    double nextTick = 0;
};

// The journey on the yard's screen, with the number of chests that wait. It goes when its time is over.
class LevelQuestEventView : public Component, public IAnimatorSetter, public ITrailReceiver {
public:
    void Init(JourneyView journey) { viewData = std::move(journey); }
    const JourneyView& GetData() const { return viewData; }
    void UpdateCountdown();
    void ShowExclamation(int quantity);
    void ShowEventInfo() { OnButtonPressed.Raise(*this); }

    void SetAnimatorStatus(bool isEnabled) override;
    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }
    void OnFrame() override { UpdateCountdown(); }

    Event<LevelQuestEventView&> OnButtonPressed;

    Ref<SceneObject> btnAlert, trailReceiver;
    Ref<Label> timeLabel, alertQuantity;
    Ref<Animator> animator;

private:
    JourneyView viewData;
    JourneyCountdown countdown;
};

// Puts that button at the top of its column, and tells of its presses.
class UILevelQuestEventController : public Component {
public:
    void ClearList();
    void AddSinglePlayerEventData(const AddLevelQuestEvent& event);
    void AddSubscription();    // once, however often it is called
    void ShowEventButtonInfo(LevelQuestEventView& button) { OnShowEventInfo.Raise(button.GetData()); }

    LevelQuestEventView* LevelQuestEventButton() const { return levelQuestEventButton.Get(); }    // or null

    static inline Event<JourneyView> OnShowEventInfo;

    Ref<SceneObject> container;

private:
    Ref<LevelQuestEventView> levelQuestEventButton;
    Connection presses;
};

}    // namespace game
