#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/hud/IEventButton.h"

namespace game {

class PopupTimer;
struct RoadMapLiveOpViewData;

// The road map's button above the yard. It hides itself when its time is over.
class RoadMapLiveOpButton : public Component, public IEventButton {
public:
    void Init(const RoadMapLiveOpViewData& viewData);
    void ShowLiveOpPopUp() { OnButtonPressed.Raise(*this); }
    LiveOpType GetLiveOpType() const override { return LiveOpType::RoadMap; }

    Event<RoadMapLiveOpButton&> OnButtonPressed;

    Ref<PopupTimer> timer;
};

// Makes the road map's button when it is first needed, and passes its taps on.
class RoadMapUIController : public Component {
public:
    void ShowButton(const RoadMapLiveOpViewData& viewData);
    void HideButton();
    bool ButtonShowed() const { return buttonShowed; }

    static inline Event<> OnShowLiveOpPopUp;

    Ref<SceneObject> container;
    Ref<RoadMapLiveOpButton> liveOpButton;    // none until it is shown

private:
    void ShowEventButtonInfo(RoadMapLiveOpButton&) { OnShowLiveOpPopUp.Raise(); }

    bool buttonShowed = false;
    Connection presses;
};

}    // namespace game
