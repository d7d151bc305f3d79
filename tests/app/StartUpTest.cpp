#include "app/events/GameEvents.h"
#include "app/flow/ApplicationFSM.h"
#include "app/popups/PopUpManager.h"
#include "app/startup/ApplicationManager.h"
#include "app/startup/InitGameLoader.h"
#include "data/WaglyConstants.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Templates.h"
#include "services/config/RemoteConfigManager.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/economy/LivesManagerService.h"
#include "services/messages/CloudMessageRewardManager.h"
#include "services/sound/SoundPlayerService.h"
#include "tests/app/WholeGame.h"
#include "tests/TemporaryFolder.h"

namespace game {

using testing::ElementsAre;

static const std::vector<std::string> wholeStart{"False_none",         "Installer_Init", "Installer_End",
                                                 "Initialization_End", "Loading_Splash", "Finish_Loading_Splash",
                                                 "Loading_HomeResort"};

TEST(StartUp, ANewPlayerComesToTheSplashScreenAndGoesOnToTheYard) {
    TemporaryFolder folder;
    WholeGame game(folder.path);
    game.Pass(1);
    EXPECT_EQ(game.Steps(), wholeStart);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("Splash")) << "the yard waits behind it";
    for (auto& line : game.log.lines) EXPECT_LT(line.level, LogLevel::Warning) << line.text;

    Savegame saved;
    EXPECT_EQ(ReadJson(ReadFile(folder.path / "phone" / "ProgressInfo.pso").value_or(""), saved), Problems());
    EXPECT_THAT((std::vector{saved.coins, saved.premiumCoins, saved.lives, saved.happinessInLevel}),
                ElementsAre(100, 10, 5, 484));
    ASSERT_EQ(saved.productList.size(), 1u);
    EXPECT_EQ(saved.productList[0]->gridPosition, (GridCell{15, 21}));
    EXPECT_EQ(The<Preferences>().GetInt(WaglyConstants::SAVEGAME_JUST_CREATED, -1), 0);
    EXPECT_EQ(The<Preferences>().GetInt(WaglyConstants::PLAYER_HAS_STARTED_NEW_GAME), 1);
    auto events = The<platform::LocalBackend>().journal.Entries("event");
    EXPECT_EQ(events[0].name, "tutorial_begin");
    EXPECT_THAT(events[1].values[1], testing::Pair("ftue_identifier", "StartLoading"));

    // The button answers for 0.3 s, and the screen fades for 0.6 s.
    Ref<ApplicationManager> manager = ApplicationManager::Instance();
    game.Tap("PlayKeyId");
    game.Pass(0.8);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("Splash"));
    game.Pass(0.3);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("HomeResort2D"));
    EXPECT_EQ(game.Steps().back(), "Finish_Loading_HomeResort");
    EXPECT_EQ(game.Steps().size(), wholeStart.size() + 1) << "the yard finds the game started";
    EXPECT_EQ(GameSessionData::Find()->previousSceneType, SceneType::SplashScene);
    EXPECT_EQ(ApplicationManager::Instance(), manager.Get());
    EXPECT_EQ(The<Preferences>().GetInt(WaglyConstants::PLAYER_HAS_STARTED_NEW_GAME), 0);
}

TEST(StartUp, WhoIsSparedTheFirstTutorialHasADogAndGoesOnToTheFirstLevel) {
    TemporaryFolder folder;
    WholeGame game(folder.path);
    game.SpareFirstTutorial();
    game.Pass(1);
    game.Tap("PlayKeyId");
    game.Pass(1.1);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("Playground"));
    EXPECT_EQ(GameSessionData::Find()->CurrentLevel, 1);
    EXPECT_TRUE(Service<HomeTutorialManager>().IsTutorialCompleted(HomeTutorialName::AdoptDogTutorial));

    auto& progress = game.Progress();
    auto& dogs = Service<DogsDataManagerService>();
    EXPECT_EQ(progress.Coins(), 100 - dogs.GetDog(DogType::Labrador)->price);
    ASSERT_EQ(progress.AdoptedDogsList().size(), 1u);
    auto& dog = progress.AdoptedDogsList()[0];
    EXPECT_EQ(dog->dogType, DogType::Labrador);
    EXPECT_EQ(dog->dogName, dogs.initialDogName);
    EXPECT_EQ(The<HappinessQuantityChangedEvent>().source, HappinessSource(dog));
}

TEST(StartUp, WhoPressesPlayBeforeItIsKnownWhatIsPublishedHasToWaitForTwoSeconds) {
    WholeGame game;
    The<platform::LocalBackend>().network.reachable = false;
    game.Pass(0.6);
    game.Tap("PlayKeyId");
    game.Pass(1);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("Splash"));
    game.Pass(1.5);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("HomeResort2D"));
}

TEST(StartUp, WhatIsPublishedMayBecomeKnownDuringARestart) {
    WholeGame game;
    The<platform::LocalBackend>().network.reachable = false;
    game.Pass(0.6);
    ApplicationManager::Instance()->RestartGame();
    Service<RemoteConfigManager>().HasEndedBadly.Raise();
    game.Pass(2);
    game.Tap("PlayKeyId");
    game.Pass(2);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("HomeResort2D"));
}

TEST(StartUp, AMessageThatOpenedTheGameIsRead) {
    WholeGame game;
    game.Device().system.launchIntent = platform::Texts{{"gameVersion", "9.0.0"}};
    game.Pass(1);
    EXPECT_EQ(The<Preferences>().GetString("keyGameVersion"), "9.0.0") << "it asks for that from now on";
}

TEST(StartUp, OnlyWhoIsAwayIsReminded) {
    WholeGame game;
    game.Pass(1);
    auto& reminders = game.Device().notifications.Schedule();
    game.Focus(false);
    EXPECT_FALSE(reminders.empty());
    game.Focus(true);
    EXPECT_TRUE(reminders.empty());
    The<engine::Steps>().TellQuit();
    EXPECT_FALSE(reminders.empty());
}

TEST(StartUp, FromTheYardTheWayLeadsThroughTheLoadingSceneToALevel) {
    WholeGame game;
    game.Pass(1);
    game.Tap("PlayKeyId");
    game.Pass(2.5);
    auto& sounds = Service<SoundPlayerService>();
    EXPECT_FALSE(sounds.SoundListener().PostEvent("PlayMusicHome")) << "the yard plays it, and it goes on";

    auto& machine = Service<ApplicationFSMService>().ApplicationFSM();
    machine.GoToHomeState();
    game.Pass(0.5);
    std::vector<std::pair<int, int>> changes;
    int loadings = 0;
    Connections connections;
    connections += machine.OnStateChange.Subscribe([&](auto* from, auto* to) {
        auto index = [&](auto* state) {
            return static_cast<int>(std::ranges::find(machine.GetStates(), state) - machine.GetStates().begin());
        };
        changes.emplace_back(index(from), index(to));
    });
    connections += The<Scenes>().OnLoaded.Subscribe([&](auto& scene) { loadings += scene.name == "Loading"; });
    machine.GoToGameLoadingState();
    game.Pass(0.5);
    constexpr int level = 1, loading = 3;
    EXPECT_THAT(changes, ElementsAre(std::pair(loading, level), std::pair(loading, level)));
    EXPECT_EQ(loadings, 1);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("Playground"));
    EXPECT_EQ(GameSessionData::Find()->previousScene, "Playground");
}

TEST(StartUp, ARestartOnTheSplashScreenBeginsAnew) {
    WholeGame game;
    game.Pass(1);
    Ref<ApplicationManager> first = ApplicationManager::Instance();
    first->RestartGame();
    game.Pass(1);
    auto steps = wholeStart;
    for (auto* step : {"False_none", "Installer_Init", "Initialization_End", "Loading_Splash", "Loading_HomeResort",
                       "Finish_Loading_Splash"})    // the services are there, and know what is published
        steps.emplace_back(step);
    EXPECT_EQ(game.Steps(), steps);
    EXPECT_FALSE(first);
    EXPECT_EQ(The<Scenes>().FindAll<ApplicationManager>(Include::All).size(), 1u);
    EXPECT_EQ(The<Scenes>().FindAll<PopUpManager>(Include::All).size(), 1u);

    int yards = 0;
    auto loaded = The<Scenes>().OnLoaded.Subscribe([&](auto& scene) { yards += scene.name == "HomeResort2D"; });
    game.Tap("PlayKeyId");
    game.Pass(1.5);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("HomeResort2D"));
    EXPECT_EQ(yards, 1);
}

TEST(StartUp, EndsInTheFirstSceneWhenTheBackendCantBeUsed) {
    WholeGame game;
    The<platform::LocalBackend>().dependencies.areAvailable = false;
    game.Pass(1);
    EXPECT_THAT(game.LoadedScenes(), ElementsAre("First"));
    EXPECT_TRUE(game.log.HasPart("Failed Firebase initialization due to unresolved dependencies"));
}

TEST(StartUp, ASceneCanBeOpenedByItself) {
    LogCapture log;
    Process process;
    The<Scenes>().Register(-1, "Yard", [](Scene& scene) { scene.Add("Loader").Add<InitializeGameInAnyScene>(); });
    auto isStarted = [&] {
        bool finished = false;
        Connection initialization;
        auto loaded = The<Scenes>().OnLoaded.Subscribe([&](auto&) {
            if (auto* loader = The<Scenes>().FindFirst<InitializeGameInAnyScene>())
                initialization = loader->OnInitializationFinished.Subscribe([&] { finished = true; });
        });
        process.RunFrames(60);
        return finished;
    };
    PrepareContent();
    The<Scenes>().Load("Yard");    // takes the place of the first scene
    EXPECT_TRUE(isStarted());
    EXPECT_THAT(WholeGame::Steps(), ElementsAre("False_none", "Installer_Init", "Installer_End", "Initialization_End"));

    // On the usual way there the game has already been started.
    GameSessionData::Find()->previousSceneType = SceneType::SplashScene;
    Ref<ApplicationManager> manager = ApplicationManager::Instance();
    The<Scenes>().Load("Yard");
    EXPECT_FALSE(isStarted());
    EXPECT_EQ(ApplicationManager::Instance(), manager.Get());

    // That may also turn out while the loader waits for the backend.
    GameSessionData::Find()->previousSceneType = SceneType::None;
    The<Scenes>().Add("Late loader").Add<InitializeGameInAnyScene>();
    GameSessionData::Find()->previousSceneType = SceneType::SplashScene;
    process.RunFrames(10);
    EXPECT_EQ(ApplicationManager::Instance(), manager.Get());
}

TEST(StartUp, TheLoadingScreenStateRefusesWhatIsNoState) {
    LoadingScreenState state;
    Parameters bare{{ApplicationFSM::StateVariablesIdentifiers::StateVariable, &state}};
    EXPECT_THROW(state.Enter(bare), std::invalid_argument);
}

TEST(StartUp, TheSplashScreenClicksAndIsCoveredOnRequest) {
    WholeGame game;
    game.Pass(1);
    auto& heard = Service<SoundPlayerService>().RecorderReporter().RecordResolved();
    for (bool covered : {true, false}) {
        auto& channel = The<SetCanvasLoadingBackgroundStatusEvent>();
        channel.status = covered;
        channel.Fire();
        game.Pass(0.1);
        game.Tap("TermsKeyId");
        EXPECT_EQ(heard.contains("UiTapBasic"), !covered);
    }
}

TEST(StartUp, TheSplashScreenFillsTheWidestWindow) {
    WholeGame game;
    game.Pass(1);
    The<Screen>().Resize({2440, 720});
    game.Pass(0.1);
    auto picture = The<Drawing>().TakePicture();
    for (int x : {0, 2439})
        for (int y : {0, 719}) EXPECT_NE(picture.At(x, y), Colour::Hex(0)) << x << ", " << y;
}

TEST(StartUp, CountsTheSecondsInWhichTheGameIsPlayed) {
    WholeGame game;
    game.Pass(1);
    auto& seconds = GameSessionData::Find()->secondsInForeground;
    auto before = seconds;
    game.process.RunFrames(300, 1 / 30.0);
    EXPECT_EQ(seconds, before + 10);
    game.Focus(false);
    game.process.RunFrames(100, 1 / 30.0);
    EXPECT_EQ(seconds, before + 10);
}

TEST(StartUp, LivesComeBackThoughTheClockWasOnceAhead) {
    WholeGame game;
    game.Pass(1);
    auto& lives = Service<LivesManagerService>();
    auto setClock = [&](int year, int minute) {
        The<Clock>().LocalNow(DateTime::Of(year, 5, 6, 12, minute));
        game.Pass(1.1);
    };
    lives.SubtractLive();
    setClock(2030, 0);
    setClock(2024, 0);
    setClock(2024, 31);
    EXPECT_EQ(lives.GetLives(), 5);

    lives.SubtractLive();
    game.Progress().Delete();
    lives.RestoreLive();
    EXPECT_EQ(lives.GetLives(), 5) << "the life was taken from another savegame";
}

// ---- Presents that the backend pushes

struct Present : BasePopup, ICloudMessageRewardPopUp {
    void SetPopup(std::vector<CloudMessageRewardItem> rewardItems) override { items = std::move(rewardItems); }
    void Collect() {
        Close([this] { OnCollect.Raise(items); });
    }
    std::vector<CloudMessageRewardItem> items;
};

TEST(StartUp, PresentsWaitForTheYardAlsoAcrossARestart) {
    WholeGame game;
    The<Templates>().Register("popups/CloudMessageRewardPopup", [](SceneObject& root) {
        root.Add<UIManager>();
        root.Add<Present>();
    });
    game.Pass(1);
    for (int i = 0; i < 2; ++i) The<platform::LocalBackend>().messaging.Deliver({"campaign", {{"reward", ""}}});
    game.Pass(0.2);
    ApplicationManager::Instance()->RestartGame();
    game.Pass(1);
    game.Tap("PlayKeyId");
    game.Pass(1.5);

    auto& popups = PopUpManager::Instance()->PopUpStack();
    EXPECT_TRUE(popups.empty());
    ApplicationManager::Instance()->IsHome(true);
    for (int coins : {5224, 10348}) {
        ASSERT_EQ(popups.size(), 1u);
        popups.back()->Host().Need<Present>().Collect();
        game.Pass(0.5);
        EXPECT_EQ(game.Progress().Coins(), coins);
    }
    EXPECT_TRUE(popups.empty());
    EXPECT_EQ(game.Progress().PremiumCoins(), 3966);
}

}    // namespace game
