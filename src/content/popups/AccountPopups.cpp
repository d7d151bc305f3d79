#include "ui/popups/AccountPopups.h"

#include "app/widgets/Widgets.h"
#include "content/level/hud/Motions.h"
#include "content/popups/PopupParts.h"
#include "content/popups/Popups.h"
#include "engine/base/Strings.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "platform/Device.h"

namespace game {

static void BuildSaveProgress(SceneObject& root) {
    auto [popup, panel, content] =
        AddPopup<SaveProgressPopup>(root, {.title = "SaveProgressKeyId", .size = {900, 790}});
    auto& scene = AddElement(content, "scene").PlaceAt(at::centre, {}, {400, 330});
    AddImage(scene, "dog", "start/dog").PlaceAt(at::top, {-24, -128}, {240, 257});
    AddImage(scene, "cloud", "interface/cloud-large").PlaceAt(at::bottom, {0, 100}, {344, 220});
    AddImage(scene, "paws", "start/dog-paws").PlaceAt(at::bottom, {-24, 176}, {140, 45});
    AddText(content, "text", "SaveProgressTextKeyId");
    auto& signIn = AddTextButton(content, "sign in", "button-green", "SignInWithKeyId", {440, 120});
    signIn.Wire(popup, &SaveProgressPopup::PressGoogleButton);
    popup.googleSignInLocalizedComponent = signIn.Host().FindBelow<LocalizedLabel>();
}

// A cloud with what came of the connection. Returns the picture of the provider.
static Image& AddConnection(Under content, std::string_view outcome) {
    auto& cloud = AddImage(content, "cloud", "interface/cloud-large");
    AddImage(cloud, "outcome", outcome).PlaceAt(at::bottomRight, {-24, 24}, {110, 110});
    return AddImage(cloud, "provider", "interface/play").PlaceAt(at::centre, {0, -16}, {110, 110});
}

static void BuildConnectedOk(SceneObject& root) {
    auto [popup, panel, content] = AddPopup<ConnectedOkPopup>(root, {.title = "ConnectedKeyId", .size = {860, 680}});
    popup.cloudIconImage = &AddConnection(content, "interface/checkmark");
    AddText(content, "text", "ConnectedTextKeyId");
    AddTextButton(content, "continue", "button-green", "ContinueKeyId").Wire(popup, &BasePopup::Cancel);
}

static void BuildConnectionError(SceneObject& root) {
    auto [popup, panel, content] =
        AddPopup<CloudConnectionErrorPopup>(root, {.title = "ConnectionErrorKeyId", .size = {860, 680}});
    popup.cloudIconImage = &AddConnection(content, "interface/cross");
    AddText(content, "text", "ConnectionErrorTextKeyId");
    AddTextButton(content, "continue", "button-orange", "ContinueKeyId").Wire(popup, &BasePopup::Cancel);
}

static void BuildUpdatedProgress(SceneObject& root) {
    auto [popup, panel, content] = AddPopup<UpdatedProgressPopup>(
        root, {.title = "UpdatedProgressKeyId", .size = {860, 680}, .hasCloseButton = false});
    popup.cloudIconImage = &AddConnection(content, "interface/checkmark");
    AddText(content, "text", "UpdatedProgressTextKeyId");
    AddTextButton(content, "restart", "button-green", "ContinueKeyId").Wire(popup, &UpdatedProgressPopup::Restart);
}

// One side of the choice. Returns the parent of its rows.
static SceneObject& AddVersion(Under sides, SavegameConflictsDetectedPopup& popup, const std::string& name,
                               std::string_view art, void (SavegameConflictsDetectedPopup::*select)()) {
    auto& side = AddColumn(sides, name, 24);
    side.OwnArea().Size({440, 590});
    auto& card = AddImage(side, "card", "interface/panel-inner").PlaceAt(at::centre, {}, {440, 450});
    AddText(card, "name", name, {.size = 46}).PlaceAt(at::top, {0, -44}, {400, 50});
    auto& rows = AddColumn(card, "rows", 8).Fill(40, 20, 40, 80);
    AddTextButton(side, "keep", art, "KeepThisKeyId").Wire(popup, select);
    return rows.Host();
}

static void BuildConflicts(SceneObject& root) {
    auto [popup, panel, content] = AddPopup<SavegameConflictsDetectedPopup>(
        root, {.title = "ConflictsDetectedKeyId", .size = {1060, 830}, .hasCloseButton = false});
    AddText(content, "text", "ConflictsDetectedTextKeyId", style::body, style::brown, 900);
    auto& sides = AddRow(content, "sides", 40).FitContent();
    using Popup = SavegameConflictsDetectedPopup;
    popup.localContainer = &AddVersion(sides, popup, "ThisDeviceKeyId", "button-orange", &Popup::SelectLocalVersion);
    popup.cloudContainer = &AddVersion(sides, popup, "CloudKeyId", "button-blue", &Popup::SelectCloudVersion);
    popup.row = Template("popups/parts/ConflictedData");
}

static void BuildConflictedData(SceneObject& root) {
    root.Add<Area>().Size({320, 76});
    auto& view = root.Add<ConflictedDataView>();
    view.icon = &AddImage(root, "icon", "interface/coin").PlaceAt(at::left, {36, 0}, {72, 72});
    view.quantity = &AddLabel(root, "quantity", {}, {.size = 46, .align = at::left}).Fill(100);
}

static void BuildLogout(SceneObject& root) {
    auto [popup, panel, content] = AddPopup<LogoutPopup>(root, {.size = {860, 560}});
    auto& view = AddView(panel, "dusk", "sad");
    auto& cloud = AddImage(view, "cloud", "interface/cloud-large").PlaceAt(at::centre, {140, 0}, {281, 180});
    AddImage(cloud, "sign", "interface/cross").PlaceAt(at::bottomRight, {-24, 24}, {90, 90});
    AddRibbon(panel, Ribbon::Red, "LogoutTitleKeyId");
    AddSentence(panel, "text")
        .PlaceAt(at::top, {0, -414}, {740, 110})
        .Host()
        .Add<LocalizedLabel>()
        .Term("LogoutTextKeyId");
    AddFootButton(panel, "confirm", "button-red", "LogoutOfServiceButtonKeyId", -190, 360)
        .Wire(popup, &LogoutPopup::Confirm);
    AddFootButton(panel, "stay", "button-green", "LogoutStayKeyId", 190, 360).Wire(popup, &BasePopup::Cancel);
}

static void BuildUpgradeGame(SceneObject& root) {
    auto [popup, panel, content] = AddPopup<UpgradeGamePopup>(root, {.size = {860, 560}});
    popup.upgradeGameUrl = Format("market://details?id={0}", The<platform::Device>().system.ApplicationIdentifier());
    auto& view = AddView(panel, "day", "cheers");
    AddRays(view, {150, 0}, 250);
    Sway(AddImage(view, "gift", "interface/gift").PlaceAt(at::centre, {150, 0}, {170, 170}).OwnArea(), 6, 1.6);
    AddRibbon(panel, Ribbon::Green, "UpgradeTitleKeyId");
    AddSentence(panel, "text")
        .PlaceAt(at::top, {0, -414}, {740, 110})
        .Host()
        .Add<LocalizedLabel>()
        .Term("UpgradeTextKeyId");
    AddFootButton(panel, "update", "button-green", "UpgradeButtonKeyId", 0, 440)
        .Wire(popup, &UpgradeGamePopup::GoToMarketToUpgrade);
}

void RegisterAccountPopups() {
    auto& templates = The<Templates>();
    templates.Register("popups/SaveProgressPopup", BuildSaveProgress);
    templates.Register("popups/CloudConnectionOk", BuildConnectedOk);
    templates.Register("popups/CloudConnectionError", BuildConnectionError);
    templates.Register("popups/UpdatedProgress", BuildUpdatedProgress);
    templates.Register("popups/ConflictsDetectedPopup", BuildConflicts);
    templates.Register("popups/LogoutConfirmPopup", BuildLogout);
    templates.Register("popups/UpdateRequiredPopUp", BuildUpgradeGame);
    templates.Register("popups/parts/ConflictedData", BuildConflictedData);
}

}    // namespace game
