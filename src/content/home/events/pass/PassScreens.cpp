#include "app/events/GameEvents.h"
#include "app/sound/SoundComponents.h"
#include "content/home/events/EventScreens.h"
#include "content/home/events/pass/PassParts.h"
#include "content/home/hud/HudParts.h"
#include "content/level/hud/Motions.h"
#include "engine/scene/Templates.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

static void BuildPassButton(SceneObject& root) {
    root.Add<engine::Area>().Size({150, 170});
    auto& view = root.Add<WaglyPassLiveOpButton>();
    root.Add<Button>().Wire(view, &WaglyPassLiveOpButton::ShowLiveOpPopUp);
    root.Add<ButtonSound>();

    auto& emblem = AddImage(root, "emblem", "events/pass/emblem").PlaceAt(at::top, {0, -72}, {140, 140});
    auto& ticket = AddImage(emblem, "ticket", "liveops/pass-ticket").PlaceAt(at::centre, {0, 0}, {104, 104});
    view.animator = &Sway(ticket.OwnArea(), 6, 2.6).Host().Need<Animator>();
    auto& plate = AddImage(root, "timer", "interface/counter").PlaceAt(at::bottom, {0, 26}, {150, 46});
    view.timer = &AddNumber(plate, "time left", 28).Fill(12, 2, 12, 2);
    auto badge = AddBadge(emblem);
    view.btnAlert = &badge.icon;
    view.alertQuantity = &badge.number;
    view.trailReceiver = &root;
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
