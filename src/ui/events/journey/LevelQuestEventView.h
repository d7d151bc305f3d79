#pragma once

#include "ui/events/EventButton.h"

#include <memory>

namespace game {

struct AddLevelQuestEvent;
struct LevelQuestEventViewData;

using JourneyView = std::shared_ptr<const LevelQuestEventViewData>;

// The journey on the yard's screen, with the number of chests that wait. It goes when its time is over.
class LevelQuestEventView : public EventButton {
public:
    void Init(JourneyView journey);
    const JourneyView& GetData() const { return viewData; }
    void ShowEventInfo() { OnButtonPressed.Raise(*this); }

    Event<LevelQuestEventView&> OnButtonPressed;

private:
    JourneyView viewData;
};

// Puts the journey's button at the top of its column, and tells when it is pressed.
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
