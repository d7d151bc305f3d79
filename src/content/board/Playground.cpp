#include "Playground.h"

#include "app/services/ServiceLocator.h"
#include "app/startup/InitGameLoader.h"
#include "content/board/LevelLogic.h"
#include "content/board/LevelScreen.h"
#include "content/popups/PopupFrame.h"
#include "content/stage/Backgrounds.h"
#include "content/stage/EndlessEnd.h"
#include "content/stage/LevelCamera.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/BH_BGsController.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/hud/GameUIController.h"
#include "match3/presentation/popups/ReshufflingPopup.h"
#include "services/levels/LevelGameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

// ---- The level

// Behind the last level they begin again.
static const LevelGame* CurrentLevel() {
    auto& levels = Service<LevelGameManagerService>();
    int total = levels.GetTotalLevels(), number = std::max(GameSessionData::Find()->CurrentLevel, 1);
    return total == 0 ? nullptr : levels.GetLevel((number - 1) % total + 1);
}

static LevelLoader& AddLoader(Scene& scene) {
    auto& loader = scene.Add("Level Loader").Add<LevelGameLoader>();
    loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
    loader.currentLevel = CurrentLevel;
    loader.pathForLevelName = [](auto& name) { return "levels/" + name + ".json"; };
    return loader;
}

// ---- The screen

static void AddPanel(LevelScreen& screen, Canvas& canvas) {
    auto& panel = AddColumn(canvas, "panel").Pad({48, 38, 48, 38});
    panel.spacing = {30, 16};
    panel.Host().Add<Image>().sprite = The<Sprites>().Load("interface/panel");
    auto& numbers = AddColumn(panel, "numbers", 8).FitContent();
    auto& level = AddLabel(numbers, "level", {}, {.size = 52, .outlineWidth = 5, .wraps = false, .shrinks = true});
    level.OwnArea().Size({224, 56});
    screen.ui = &canvas.Host().Add<GameUIController>();
    screen.ui->levelText = &level;
    screen.ui->infiniteImage = &AddImage(level, "endless", "board/endless").Host();
    auto& limit = AddImage(numbers, "limit", "interface/panel-inner");
    limit.OwnArea().Size({224, 166});
    AddText(limit, "moves left", "MovesKeyId", {.size = 38}, style::brown, 210).PlaceAt(at::top, {0, -32});
    screen.moves = &AddLabel(limit, "moves", {}, {.size = 120, .outlineWidth = 8, .wraps = false, .shrinks = true});
    screen.moves->PlaceAt(at::bottom, {0, 66}, {210, 130});
    screen.panel = &panel;
    screen.goals = &AddGrid(panel, "goals", {}, {20, 12}).FitContent();
}

static void BuildPlayground(Scene& scene) {
    scene.Add("Loader").Add<InitializeGameInAnyScene>();
    auto& screen = scene.Add("Level Screen").Add<LevelScreen>();
    screen.logic = &AddLevelLogic(scene.Add("Game Logic"));
    screen.loader = &AddLoader(scene);
    screen.cameras = &AddLevelCamera(scene.Add("Cameras"), *screen.logic->Host().FindBelow<ControllerManager>());
    screen.backgrounds = &AddBackgrounds(scene.Add("Backgrounds"));

    auto& canvas = MakeCanvas(scene.Add("Canvas"));
    canvas.referenceSize = {1080, 1080};
    screen.canvas = &canvas;
    AddPanel(screen, canvas);
}

static void RegisterEndPanel(const std::string& name, const char* title, const char* text, const char* art,
                             const char* button) {
    The<Templates>().Register("popups/" + name, [=](SceneObject& root) {
        auto [popup, panel, content] =
            AddPopup<BasePopup>(root, {.title = title, .size = {860, 600}, .hasCloseButton = false});
        AddImage(content, "picture", art).KeepProportions().PlaceAt(at::centre, {}, {180, 180});
        AddText(content, "text", text);
        AddTextButton(content, "continue", "button-green", button).Wire(popup, &BasePopup::Cancel);
    });
}

void RegisterPlayground() {
    The<Scenes>().Register(7, "Playground", BuildPlayground);
    RegisterEndlessReward();
    The<Templates>().Register("popups/ReshufflingPopup", [](SceneObject& root) {
        auto [popup, panel, content] = AddPopup<ReshufflingPopup>(root, {.size = {760, 220}, .hasCloseButton = false});
        AddText(content, "text", "ReshufflingKeyId", {.size = 60});
    });
    RegisterEndPanel("LevelComplete", "LevelCompleteKeyId", "LevelCompleteTextKeyId", "interface/trophy",
                     "ContinueKeyId");
    RegisterEndPanel("LevelFailed", "LevelFailedKeyId", "LevelFailedTextKeyId", "interface/heart", "ContinueKeyId");
}

}    // namespace game
