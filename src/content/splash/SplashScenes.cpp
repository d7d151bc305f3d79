#include "SplashScenes.h"

#include "app/flow/ApplicationFSM.h"
#include "app/splash/SplashFSM.h"
#include "app/startup/ApplicationManager.h"
#include "app/startup/InitGameLoader.h"
#include "content/popups/PopupFrame.h"
#include "content/StartScreen.h"
#include "engine/base/Process.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// Settings: the pages that the store asks for.
static constexpr const char* termsAddress = "https://happyyard.example/terms";
static constexpr const char* privacyAddress = "https://happyyard.example/privacy";

// ---- The splash screen

static Layout& AddButtons(Canvas& canvas, CanvasSplashPresenter& presenter) {
    // The presenter spreads the slots for screens of any width. They are of a size of their own, larger than the buttons.
    static constexpr float scale = 0.5f;
    auto& column = AddColumn(canvas, "buttons").PlaceAt(at::bottom, {0, 230}, {1400, 2000});
    column.Host().LocalScale({scale, scale, 1});
    auto add = [&](const char* name, const char* art, const char* term, Vector2 size) {
        auto& slot = AddElement(column, name).PlaceAt(at::centre, {}, {1400, 990});
        auto& button = AddTextButton(slot, "button", art, term, size);
        button.PlaceAt(at::centre);
        button.Host().FindBelow<Label>()->style.size = size.y * 0.6f;
        return &button;
    };
    presenter.playButton = add("play", "button-green", "PlayKeyId", {760, 250});
    presenter.saveProgressButton = add("save progress", "button-blue", "SaveMyProgressKeyId", {700, 180});
    return column;
}

static Button& AddLegalLink(Canvas& canvas, const char* name, const char* term, float x) {
    auto& button = AddTextButton(canvas, name, "button-grey", term, {300, 72});
    button.PlaceAt(at::bottom, {x, 52});
    button.Host().FindBelow<Label>()->style.size = 38;
    return button;
}

static void BuildSplash(Scene& scene) {
    auto picture = AddStartPicture(scene);
    auto& canvas = picture.canvas;
    auto& presenter = canvas.Host().Add<CanvasSplashPresenter>();
    presenter.mainCamera = &picture.camera;
    presenter.backgroundTransform = &picture.background;
    presenter.logoTransform = &picture.logo;
    presenter.layoutGroup = &AddButtons(canvas, presenter);

    auto& links = canvas.Host().Add<SplashLegalLinker>();
    links.termsAndConditionButton = &AddLegalLink(canvas, "terms", "TermsKeyId", -560);
    links.privacyPolicyButton = &AddLegalLink(canvas, "privacy", "PrivacyKeyId", 560);
    links.TermsAndConditionURL = termsAddress;
    links.PrivacyPolicyURL = privacyAddress;

    auto& cover = AddImage(canvas, "loading", Colour::Hex(0x3a2013, 0.6f)).Fill();
    AddText(cover, "text", "LoadingKeyId", {.size = 72, .outlineWidth = 5}, {}).PlaceAt(at::centre, {}, {900, 120});
    cover.Host().Active(false);
    auto& loading = canvas.Host().Add<CanvasLoadingPresenter>();
    loading.loadingScreen = &cover.Host();

    auto& machine = scene.Add("Splash FSM").Add<SplashFSM>();
    machine.canvasSplashPresenter = &presenter;
    machine.canvasLoadingPresenter = &loading;
}

// ---- The scenes that are played

static void BuildHome(Scene& scene) {
    AddStartPicture(scene).logo.Host().Active(false);
    scene.Add("Loader").Add<InitializeGameInAnyScene>();
}

static void BuildPlayground(Scene& scene) {
    auto picture = AddStartPicture(scene);
    picture.logo.Host().Active(false);
    AddImage(picture.canvas, "shade", Colour::Hex(0x3a2013, 0.35f)).Fill();
    scene.Add("Loader").Add<InitializeGameInAnyScene>();
}

void RegisterSplashScenes() {
    auto& scenes = The<Scenes>();
    scenes.Register(4, "Splash", BuildSplash);
    scenes.Register(5, "Loading", [](Scene& scene) { scene.Add("Loading Controller").Add<LoadingController>(); });
    scenes.Register(6, "HomeResort2D", BuildHome);
    scenes.Register(7, "Playground", BuildPlayground);
    The<Templates>().Register("ApplicationFSM", [](SceneObject& root) { root.Add<ApplicationFSM>(); });
}

}    // namespace game
