#include "Playground.h"

#include "app/events/GameEvents.h"
#include "app/startup/InitGameLoader.h"
#include "content/board/LevelLogic.h"
#include "content/level/hud/LevelHud.h"
#include "content/level/tools/LevelTools.h"
#include "content/level/tutorial/LevelTutorial.h"
#include "content/stage/Backgrounds.h"
#include "content/stage/EndlessEnd.h"
#include "content/stage/LevelCamera.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Templates.h"
#include "level/Blackboard.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/flow/boosters/BoosterController.h"
#include "match3/flow/boosters/StreakPrizesInstantiationController.h"
#include "match3/flow/endparty/BH_FinalPartyController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/powerups/BH_PowerUpsViewController.h"
#include "match3/flow/states/FirstLevelReporter.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/flow/statistics/GameStatsCollector.h"
#include "match3/flow/tutorial/InGameTutorialController.h"
#include "match3/presentation/camera/BH_BGsController.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/fx/BH_FinalEndlessModeViewController.h"
#include "match3/presentation/hud/GameUIController.h"
#include "ui/popups/dogparty/UnlockedDogPartyController.h"

namespace game {

static void AddLoader(SceneObject& object, GameFSM& machine) {
    auto& loader = object.Add<LevelGameLoader>();
    loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
    loader.currentLevel = [machine = Ref(&machine)] { return machine->currentLevel; };
    loader.pathForLevelName = [](auto& name) { return Blackboard::Instance()->PathForLevelName(name); };
}

static void BuildPlayground(Scene& scene) {
    auto& startUp = scene.Add("Loader").Add<InitializeGameInAnyScene>();
    auto& logic = AddLevelLogic(scene.Add("Game Logic"));
    auto& controllers = *logic.Host().FindBelow<ControllerManager>();

    auto& machine = scene.Add("Game FSM").Add<GameFSM>();
    Answer<IncrementDestroyedElementsByRainbowEffectEvent>(machine,
                                                           &GameFSM::IncrementDestroyedElementsByRainbowEffect);
    machine.initializeGameInAnyScene = &startUp;
    machine.tilePlayerInput = logic.Host().FindBelow<TilePlayerInput>();
    machine.gameStatsCollector = &machine.Host().Add<GameStatsCollector>();
    machine.Host().Add<FirstLevelReporter>().gameFSM = &machine;
    AddLoader(scene.Add("Level Loader"), machine);

    auto& cameras = scene.Add("Cameras");
    machine.bhBoardCameraController = &AddLevelCamera(cameras, controllers);
    machine.bhBGsController = &AddBackgrounds(scene.Add("Backgrounds"));

    auto hud = AddLevelHud(scene.Add("HUD"), *cameras.FindBelow<Camera>());
    machine.gameUIController = &hud.screen;
    machine.endlessModeViewController = &AddEndlessEnd(scene.Add("Endless End"));
    machine.unlockedDogParty = Template(std::string(UnlockedDogPartyController::templatePath));

    auto tools = AddLevelTools(scene.Add("Tools"), hud.powerUpBar);
    machine.boosterController = &tools.boosters;
    machine.executeBoosterState.genericBoosterEffectList = tools.boosterEffects;
    machine.streakPrizesInstantiationController = &tools.streakPrizes;
    machine.powerUpsViewController = &tools.powerUps;
    machine.finalPartyController = &tools.party;
    machine.gameTutorialController = &AddTutorial(scene.Add("Tutorial"));
}

void RegisterPlayground() {
    The<Scenes>().Register(7, "Playground", BuildPlayground);
    The<Templates>().Register("Application/Blackboard",
                              [](SceneObject& root) { root.Add<Blackboard>().levelsPath = "levels/"; });
    RegisterEndlessReward();
    RegisterTutorialOverlay();
}

}    // namespace game
