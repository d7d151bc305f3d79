#include "engine/base/Strings.h"
#include "platform/local/LocalBackend.h"
#include "platform/Secrets.h"
#include "services/save/CloudConflictAction.h"
#include "services/save/GameStores.h"
#include "tests/services/SavedGame.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace game {

static DateTime At(int hour, int minute = 0) { return DateTime::Of(2024, 5, 6, hour, minute); }

// A run of the game on one of the player's devices, all of which have the same backend.
struct Device : SavedGame, ICloudConflictWindows {
    Device(const std::filesystem::path& folder, const std::string& name, DateTime now) : SavedGame(folder / name, now) {
        The<platform::BackendFiles>().database = folder / "backend.db";
        file = folder / name / "ProgressInfo.pso";
        progress.Execute();
    }

    void SignIn() {
        auto& authentication = The<platform::LocalBackend>().authentication;
        platform::Credential credential{platform::IdentityProvider::GameServices, platform::RandomId()};
        authentication.Expect(credential, {"ann", "Ann", "ann@example.org"});
        authentication.SignInWithCredential(credential);
        process.RunFrames(5);
    }

    // Tells what the start of the game, or a later state, hears of the comparison.
    std::string Compare(bool isInit = true, double seconds = 1) {
        std::string heard;
        action = std::make_unique<CloudConflictAction>(isInit, *this);
        workflow = std::make_unique<CloudConflictWorkflow>(std::make_unique<LoadFromFirebase>(), progress.Savegame());
        connections +=
            workflow->OnNothingToDo.Subscribe([&](auto cause) { heard += std::string(NameOf(cause)) + " "; });
        connections += workflow->OnPlayerFinishedAction.Subscribe([&] { heard += "finished "; });
        connections += workflow->OnPlayerDoesNotExistsInBd.Subscribe([&] { heard += "no such player "; });
        connections += workflow->OnConflictDetected.Subscribe(action.get(), &CloudConflictAction::ShowConflictPanel);
        connections += workflow->OnReloadRequired.Subscribe(action.get(), &CloudConflictAction::ReloadFromCloud);
        workflow->StartWorkflow();
        for (double passed = 0; passed < seconds; passed += 0.1) process.RunFrame(0.1);
        connections.Disconnect();
        return heard + std::exchange(shown, "");
    }

    void Earn(int coins) {
        progress.Coins() += coins;
        progress.Save();
        process.RunFrames(5);
    }

    Savegame InFile() const { return Parsed(ReadFile(file)); }
    Savegame InCloud() {
        auto& backend = The<platform::LocalBackend>();
        auto latency = std::exchange(backend.network.latency, 0);
        auto read = backend.documents.Get("Users", backend.authentication.CurrentUser()->id);
        process.RunFrames(5);
        backend.network.latency = latency;
        return Parsed(read.Result().value_or(platform::Texts{{"Data", "{}"}}).at("Data"));
    }

    void AskWhichToKeep(const Savegame& cloud, const Savegame& local, std::function<void()> keepCloud,
                        std::function<void()> keepLocal) override {
        shown += Format("cloud {0} or local {1}? ", cloud.coins, local.coins);
        progress.Save();    // the game goes on while the player thinks
        (takesCloud ? keepCloud : keepLocal)();
    }
    void TellOfNewerProgress(std::function<void()> closed) override {
        shown += "newer ";
        closed();
    }
    void RestartGame() override { shown += "restart "; }

    bool takesCloud = false;
    std::string shown;
    std::filesystem::path file;
    std::unique_ptr<CloudConflictAction> action;
    std::unique_ptr<CloudConflictWorkflow> workflow;
    Connections connections;
};

struct ConflictTest : testing::Test {
    // At ten the phone has 1100 coins. At eleven the tablet signs in, takes them over and earns 900 more.
    ConflictTest() {
        {
            Device phone(folder.path, "phone", At(10));
            phone.SignIn();
            EXPECT_EQ(phone.Compare(), "no such player ");
            phone.Earn(1000);
            EXPECT_EQ(phone.InCloud().coins, 1100);
        }
        Device tablet(folder.path, "tablet", At(9));
        The<Clock>().LocalNow(At(11));
        tablet.SignIn();
        EXPECT_EQ(tablet.Compare(), "PlayerDidTheirAction finished ");
        tablet.Earn(900);
    }

    LogCapture log;
    TemporaryFolder folder;
};

TEST_F(ConflictTest, NewerProgressFromTheCloudIsTakenSilentlyAtTheStart) {
    Device phone(folder.path, "phone", At(12));
    phone.Earn(1);    // as the first lives do, before the cloud has been asked
    EXPECT_EQ(phone.InCloud().coins, 2000);
    EXPECT_EQ(phone.Compare(), "PlayerDidTheirAction finished ");
    for (auto& savegame : {*phone.progress.Savegame(), phone.InFile(), phone.InCloud()}) {
        EXPECT_EQ(savegame.coins, 2000);
        EXPECT_EQ(savegame.LastSavedDate.Hour(), 12);
    }
}

TEST_F(ConflictTest, LaterTheGameRestartsWithNewerProgress) {
    Device phone(folder.path, "phone", At(12));
    EXPECT_EQ(phone.Compare(false), "newer restart ");
    EXPECT_EQ(phone.InFile().coins, 2000);
}

TEST_F(ConflictTest, ThePlayerChoosesWhenThisDeviceWasPlayedLater) {
    for (bool takesCloud : {false, true}) {
        {
            Device phone(folder.path, "phone", At(12));
            phone.Compare();
            phone.Earn(0);
            The<platform::LocalBackend>().authentication.SignOut();
            phone.process.RunFrames(5);
            The<Clock>().LocalNow(At(13));
            phone.progress.TournamentData().tournamentId = "t";
            phone.Earn(-1950);
        }
        Device phone(folder.path, "phone", At(14));
        phone.SignIn();
        phone.takesCloud = takesCloud;
        EXPECT_EQ(phone.Compare(), "finished cloud 2000 or local 50? ");
        for (auto& savegame : {phone.InFile(), phone.InCloud()}) {
            EXPECT_EQ(savegame.coins, takesCloud ? 2000 : 50);
            EXPECT_EQ(savegame.tournamentData.tournamentId, "");
        }
        phone.Earn(2000 - phone.progress.Coins());
    }
}

TEST_F(ConflictTest, ASlowCloudIsNotWrittenUntilItWasRead) {
    Device phone(folder.path, "phone", At(12));
    auto& network = The<platform::LocalBackend>().network;
    network.latency = 6;
    EXPECT_EQ(phone.Compare(true, 4.9), "");
    EXPECT_EQ(phone.Compare(true, 5.3), "ReachTimeout ");
    phone.Earn(-10);
    EXPECT_EQ(phone.InFile().coins, 1090);
    EXPECT_EQ(phone.InFile().LastSavedDate.Hour(), 10);
    EXPECT_EQ(phone.InCloud().coins, 2000);

    network.latency = 0;
    EXPECT_EQ(phone.Compare(), "ReachTimeout ") << "as if it were the late answer";
    phone.Earn(-10);
    EXPECT_EQ(phone.InCloud().coins, 2000);
    EXPECT_EQ(phone.Compare(), "PlayerDidTheirAction finished ");
}

TEST_F(ConflictTest, AFailedReadIsNotAMissingPlayer) {
    Device phone(folder.path, "phone", At(12));
    auto& backend = The<platform::LocalBackend>();
    backend.documents.nextOutcomes = {Failure::Database};
    EXPECT_EQ(phone.Compare(), "WeirdError ");
    phone.Earn(1);
    EXPECT_EQ(phone.InCloud().coins, 2000);
    EXPECT_EQ(phone.Compare(), "finished cloud 2000 or local 1101? ") << "what was played meanwhile is not given up";

    backend.documents.Set("Users", backend.authentication.CurrentUser()->id, {{"Data", "{\"coins\":"}});
    EXPECT_EQ(phone.Compare(), "WeirdError ");
}

TEST_F(ConflictTest, EqualDatesAreTheSameProgress) {
    Device tablet(folder.path, "tablet", At(12));
    EXPECT_EQ(tablet.Compare(), "AllGoesRight ");
    tablet.session.PlayerIsInSignInFlow = true;
    EXPECT_EQ(tablet.Compare(), "PlayerJustConnected ");
    EXPECT_FALSE(tablet.session.PlayerIsInSignInFlow);
    tablet.Earn(5);
    EXPECT_EQ(tablet.InCloud().coins, 2005);

    tablet.session.HasToCheckConflicts = true;
    The<Clock>().LocalNow(At(13));
    tablet.Earn(5);
    EXPECT_EQ(tablet.InCloud().coins, 2005);
    EXPECT_EQ(tablet.InFile().coins, 2010);
    EXPECT_EQ(tablet.InFile().LastSavedDate.Hour(), 12);

    The<platform::LocalBackend>().authentication.SignOut();
    EXPECT_EQ(tablet.Compare(), "PlayerDisconnected ");
}

}    // namespace game
