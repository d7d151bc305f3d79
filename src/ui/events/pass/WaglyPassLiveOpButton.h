#pragma once

#include "ui/events/EventButton.h"
#include "ui/home/hud/IEventButton.h"

#include <memory>

namespace game {

struct AddWaglyPassLiveOpEvent;
struct WaglyPassLiveOpViewData;

using WaglyPassView = std::shared_ptr<const WaglyPassLiveOpViewData>;

// The season pass on the yard's screen, with the number of rewards that wait. It goes when the season ends.
class WaglyPassLiveOpButton : public EventButton, public IEventButton {
public:
    void Init(WaglyPassView pass);
    const WaglyPassView& GetData() const { return viewData; }
    void ShowLiveOpPopUp() { OnButtonPressed.Raise(*this); }
    LiveOpType GetLiveOpType() const override { return LiveOpType::WaglyPass; }

    Event<WaglyPassLiveOpButton&> OnButtonPressed;

private:
    WaglyPassView viewData;
};

// Makes the season pass's button when it is first needed, and tells when it is pressed.
class WaglyPassLiveOpUIController : public Component {
public:
    void AddWaglyPassLiveOpData(const AddWaglyPassLiveOpEvent& event);
    void AddWaglyPassLiveOpData(WaglyPassView pass);
    void ClearList();
    void ShowEventButtonInfo(game::WaglyPassLiveOpButton& button) { OnShowLiveOpPopUp.Raise(button.GetData()); }

    game::WaglyPassLiveOpButton* WaglyPassLiveOpButton() const { return waglyPassLiveOpButton.Get(); }    // or null
    bool ButtonShowed() const { return buttonShowed; }

    static inline Event<WaglyPassView> OnShowLiveOpPopUp;

    Ref<SceneObject> container;

private:
    Ref<game::WaglyPassLiveOpButton> waglyPassLiveOpButton;
    bool buttonShowed = false;
    Connection presses;
};

}    // namespace game
