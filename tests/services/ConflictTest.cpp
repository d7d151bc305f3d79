#include "engine/base/Strings.h"
#include "engine/scene/Steps.h"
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

    // Changes the cloud's copy as another device would.
    void ChangeCloud(const std::string& key, Value value) {
        auto copy = *Write(InCloud()).As<Dictionary>();
        copy.Set(key, std::move(value));
        auto& backend = The<platform::Backend>();
        backend.documents.Set("Users", backend.authentication.CurrentUser()->id, {{"Data", WriteJson(copy)}});
    }

    bool Keeps(std::string_view part) const {
        return std::ranges::any_of(std::filesystem::directory_iterator(file.parent_path()), [&](auto& entry) {
            return entry.path().string().contains(".kept-") && ReadFile(entry.path())->contains(part);
        });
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
    EXPECT_TRUE(phone.Keeps(R"("coins":1101)"));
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

TEST_F(ConflictTest, WithoutFocusAndUntilTheNextComparisonOnlyTheFileIsWritten) {
    Device tablet(folder.path, "tablet", At(12));
    tablet.Compare();
    for (bool gained : {false, true}) {
        The<Steps>().TellFocus(gained);
        tablet.Earn(1);
        EXPECT_EQ(tablet.InFile().coins, 2001 + gained);
        EXPECT_EQ(tablet.InFile().LastSavedDate.Hour(), 11);
        EXPECT_EQ(tablet.InCloud().coins, 2000);
        EXPECT_EQ(tablet.session.HasToCheckConflicts, gained);
        tablet.session.HasToCheckConflicts = false;    // that is not what guards the cloud
        tablet.Earn(0);
        EXPECT_EQ(tablet.InCloud().coins, 2000);
        EXPECT_EQ(tablet.Compare(), "AllGoesRight ");
    }
    tablet.Earn(1);
    EXPECT_EQ(tablet.InCloud().coins, 2003);
}

TEST_F(ConflictTest, TheHigherLevelIsNeverGivenUpUnasked) {
    struct {
        int cloudMinutesLater, cloudLevel;
        bool asks;
    } cases[] = {{1, 5, true}, {1, 6, false}, {1, 7, false}, {0, 5, false}, {0, 7, true}, {-1, 7, true}};
    Device tablet(folder.path, "tablet", At(12));
    tablet.Compare();
    for (auto [cloudMinutesLater, cloudLevel, asks] : cases) {
        tablet.progress.MaxLevelWon() = 6;
        tablet.Earn(0);
        auto date = tablet.InFile().LastSavedDate + TimeSpan::FromSeconds(60 * cloudMinutesLater);
        tablet.ChangeCloud("maxLevelWon", std::int64_t{cloudLevel});
        tablet.ChangeCloud("lastSavedDateLong", date.ticks);
        EXPECT_EQ(tablet.Compare().contains("or local"), asks) << cloudMinutesLater << " " << cloudLevel;
        EXPECT_EQ(tablet.progress.MaxLevelWon(), asks ? 6 : std::max(6, cloudLevel));
    }
    EXPECT_TRUE(tablet.Keeps(R"("maxLevelWon":5)")) << "what the player turned down";
}

TEST_F(ConflictTest, AHappierYardAtTheSameLevelIsNotGivenUpUnasked) {
    Device phone(folder.path, "phone", At(12));
    phone.progress.TotalHappiness() = 300;    // built while the cloud was out of reach
    phone.Earn(-1000);
    EXPECT_EQ(phone.Compare(), "finished cloud 2000 or local 100? ");
}

TEST_F(ConflictTest, ADamagedFileIsNotWrittenOverTheCloudUnasked) {
    auto file = folder.path / "tablet/ProgressInfo.pso";
    auto damaged = *ReadJson(ReadFile(file).value()).value.As<Dictionary>();
    damaged.Set("coins", std::string("many"));
    WriteFile(file, WriteJson(damaged));
    Device tablet(folder.path, "tablet", At(12));
    tablet.takesCloud = true;
    EXPECT_EQ(tablet.Compare(), "finished cloud 2000 or local 0? ");
    tablet.Earn(1);
    EXPECT_EQ(tablet.InCloud().coins, 2001);
}

TEST_F(ConflictTest, ACopyThatCantBeUsedAsItIsIsKeptAndNotTakenUnasked) {
    struct {
        std::string key;
        Value value;
        std::string outcome;
    } cases[] = {{"lives", std::string("many"), "finished cloud 2000 or local 2000? "},
                 {"maxLevelWon", std::int64_t{2147483647}, "finished cloud 2000 or local 2000? "},
                 {"versionCheckedForReward", std::string("1.0.0"), "no such player "}};
    Device tablet(folder.path, "tablet", At(12));
    for (auto& [key, value, outcome] : cases) {
        tablet.ChangeCloud("lastSavedDateLong", At(20).ticks);
        tablet.ChangeCloud(key, value);
        EXPECT_EQ(tablet.Compare(), outcome) << key;
        EXPECT_TRUE(tablet.Keeps('"' + key + "\":" + WriteJson(value))) << key;
    }
}

TEST_F(ConflictTest, AGameThatWasKilledAtItsFirstSaveComparesAllTheSame) {
    {
        Device third(folder.path, "third", At(12));
        The<Preferences>().SetInt("JustCreatedAndNotSavedBefore", 1);
    }
    Device third(folder.path, "third", At(13));
    third.SignIn();
    EXPECT_EQ(third.Compare(), "finished cloud 2000 or local 100? ");
}

}    // namespace game
