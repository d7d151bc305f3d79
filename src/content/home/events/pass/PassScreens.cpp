#include "app/events/GameEvents.h"
#include "content/home/events/EventParts.h"
#include "content/home/events/EventScreens.h"
#include "content/home/events/pass/PassParts.h"
#include "content/home/hud/HudParts.h"
#include "engine/scene/Templates.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

static void BuildPassButton(SceneObject& root) {
    auto& view = root.Add<WaglyPassLiveOpButton>();
    AddEventButton(view, "events/pass/emblem", "liveops/pass-ticket", {})
        .Wire(view, &WaglyPassLiveOpButton::ShowLiveOpPopUp);
}

void RegisterPassTemplates() {
    The<Templates>().Register("liveops/WaglyPassButton", BuildPassButton);
    The<Templates>().Register("popups/WaglyPassLiveOpPopUp", BuildPassPopup);
    RegisterPassStrip();
}

void AddPassToHud(HomeUIController& screen) {
    using Owner = WaglyPassLiveOpUIController;
    auto& owner = screen.Host().Add<Owner>();
    owner.container = screen.buttonsRight;
    Answer<AddWaglyPassLiveOpEvent>(
        owner, [](Owner& pass, AddWaglyPassLiveOpEvent& news) { pass.AddWaglyPassLiveOpData(news); });
    screen.waglyPassLiveOpUIController = &owner;
}

}    // namespace game
