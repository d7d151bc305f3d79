#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/startup/ApplicationManager.h"
#include "app/startup/InitGameLoader.h"
#include "content/Content.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "platform/local/LocalDevice.h"
#include "platform/Secrets.h"
#include "services/online/FirebaseConnector.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;

// A run of the whole game, from its first scene.
struct WholeGame {
    explicit WholeGame(const std::filesystem::path& folder = {}) : process(folder) { PrepareContent(); }

    // The steps that every start reports, up to the splash screen. Earlier runs on this device are left out.
    static std::vector<std::string> Steps() {
        static const std::vector<std::string> known{"Installer_Init", "Installer_End", "Initialization_End",
                                                    "Loading_Splash"};
        std::vector<std::string> steps;
        for (auto& event : The<platform::LocalBackend>().journal.Entries("event"))
            for (auto& [key, value] : event.values) {
                if (key == "check_id_num" && value == "0") steps.clear();
                if (key == "check_id" && std::ranges::count(known, value)) steps.push_back(value);
            }
        return steps;
    }

    static void SignInAtBackend() {
        auto& authentication = The<platform::LocalBackend>().authentication;
        platform::Credential credential{platform::IdentityProvider::GameServices, platform::RandomId()};
        authentication.Expect(credential, {"player", "Player", "player@example.org"});
        authentication.SignInWithCredential(credential);
        Process::Current().RunFrames(10);
    }

    LogCapture log;
    Process process;
};

static const auto wholeStart = ElementsAre("Installer_Init", "Installer_End", "Initialization_End", "Loading_Splash");

TEST(StartUp, LeadsToTheSplashScreenAndCanBeginAnew) {
    WholeGame run;
    run.process.RunFrames(60);
    EXPECT_THAT(run.Steps(), wholeStart);
    for (auto& line : run.log.lines)
        EXPECT_TRUE(line.level != LogLevel::Error || line.text.starts_with("[Sprites]")) << line.text;

    // Another report of who is signed in changes nothing.
    WholeGame::SignInAtBackend();
    EXPECT_THAT(run.Steps(), wholeStart);

    Ref<ApplicationManager> first = ApplicationManager::Instance();
    first->RestartGame();
    run.process.RunFrames(60);
    EXPECT_THAT(run.Steps(), ElementsAre("Installer_Init", "Installer_End", "Initialization_End", "Loading_Splash",
                                         "Installer_Init", "Initialization_End", "Loading_Splash"));
    EXPECT_FALSE(first);
    EXPECT_EQ(The<Scenes>().FindAll<ApplicationManager>(Include::All).size(), 1u);
    EXPECT_EQ(The<Scenes>().FindAll<PopUpManager>(Include::All).size(), 1u);
}

TEST(StartUp, WithoutThePlayerServiceNobodyStaysSignedIn) {
    TemporaryFolder folder;
    {
        WholeGame run(folder.path);
        WholeGame::SignInAtBackend();
    }
    WholeGame run(folder.path);
    The<platform::LocalDevice>().gameServices.account.reset();
    EXPECT_TRUE(The<platform::Backend>().authentication.CurrentUser());
    run.process.RunFrames(60);
    EXPECT_FALSE(The<platform::Backend>().authentication.CurrentUser());
    EXPECT_TRUE(run.log.Has(LogLevel::Info, "Signing out from Firebase as we're not signed-in on Google"));
    EXPECT_THAT(run.Steps(), wholeStart);
}

TEST(StartUp, TakesNewerProgressFromTheCloud) {
    TemporaryFolder folder;
    {
        WholeGame run(folder.path);
        run.process.RunFrames(60);
        WholeGame::SignInAtBackend();
        The<Preferences>().SetInt(SavegameManagerService::savegameJustCreated, 0);
        auto cloud = *Service<SavegameManagerService>().Savegame();
        cloud.coins = 999;
        cloud.LastSavedDate = The<Clock>().LocalNow() + TimeSpan::FromHours(1);
        auto& backend = The<platform::Backend>();
        backend.documents.Set("Users", backend.authentication.CurrentUser()->id, {{"Data", WriteJson(Write(cloud))}});
    }
    WholeGame run(folder.path);
    run.process.RunFrames(60);
    EXPECT_EQ(Service<SavegameManagerService>().Coins(), 999);
    EXPECT_THAT(run.Steps(), wholeStart) << "the end is reported twice, but counts once";
}

TEST(StartUp, ASceneCanBeOpenedByItself) {
    LogCapture log;
    Process process;
    The<Scenes>().Register(-1, "Yard", [](Scene& scene) { scene.Add("Loader").Add<InitializeGameInAnyScene>(); });
    auto isStarted = [&] {
        bool finished = false;
        process.RunFrames(2);
        auto* loader = The<Scenes>().FindFirst<InitializeGameInAnyScene>();
        auto connection = loader->OnInitializationFinished.Subscribe([&] { finished = true; });
        process.RunFrames(60);
        return finished;
    };
    The<Scenes>().Load("Yard");    // takes the place of the first scene
    PrepareContent();
    EXPECT_TRUE(isStarted());
    EXPECT_THAT(WholeGame::Steps(), ElementsAre("Installer_Init", "Installer_End", "Initialization_End"));

    // On the usual way there the game has already been started.
    GameSessionData::Find()->previousSceneType = SceneType::SplashScene;
    Ref<ApplicationManager> manager = ApplicationManager::Instance();
    The<Scenes>().Load("Yard");
    EXPECT_FALSE(isStarted());
    EXPECT_EQ(ApplicationManager::Instance(), manager.Get());
}

TEST(StartUp, CountsTheSecondsInWhichTheGameIsPlayed) {
    Process process;
    auto& manager = The<Scenes>().Add("Application").Add<ApplicationManager>();
    process.RunFrames(300, 1 / 30.0);
    EXPECT_EQ(manager.secondsInForeground, 10);
    manager.OnFocus(false);
    process.RunFrames(100, 1 / 30.0);
    EXPECT_EQ(manager.secondsInForeground, 10);
}

}    // namespace game
