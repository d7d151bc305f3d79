// Random stories of one player with two devices. Each running game is a program of its own, so that both can run at
// once and a kill is a real one. STORIES=100 tells more of them, FIRST_STORY=n begins with another,
// SHOW_STORIES=1 prints them.

#include "app/splash/SplashFSM.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "services/economy/LivesManagerService.h"
#include "tests/app/WholeGame.h"
#include "tests/TemporaryFolder.h"
#include "ui/popups/AccountPopups.h"

#include <csignal>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {
namespace {

enum class Deed { Wait, GoOn, PressBack, LoseFocus, GainFocus, LoseNetwork, SlowNetwork, FindNetwork };
constexpr const char* deedNames[] = {"waits",       "goes on",           "presses back",       "loses focus",
                                     "gains focus", "loses the network", "has a slow network", "finds the network"};

struct Order {
    Deed deed;
    DateTime now;      // on that device's clock
    bool heads;        // decides where the player has a choice
    double seconds;    // that pass afterwards
};

struct Report {
    int level = 0, dogs = 0;
    bool won = false, choseCloud = false, choseLocal = false;
    char trouble[200] = {};
};

// The game on a device, and the hand that does what the story says.
struct PlayedGame : WholeGame {
    using WholeGame::WholeGame;

    Report Do(const Order& order) {
        report = {};
        The<Clock>().LocalNow(order.now);
        auto& network = The<platform::LocalBackend>().network;
        switch (order.deed) {
        case Deed::Wait: break;
        case Deed::GoOn: GoOn(order.heads); break;
        case Deed::PressBack: The<Touches>().FeedKey(Key::Back); break;
        case Deed::LoseFocus: Focus(false); break;
        case Deed::GainFocus: Focus(true); break;
        case Deed::LoseNetwork: network.reachable = false; break;
        case Deed::SlowNetwork: network.latency = order.heads ? 1 : 6; break;
        case Deed::FindNetwork: network = {}; break;
        }
        process.RunFrames(static_cast<int>(std::lround(order.seconds / 0.05)), 0.05);
        while (!FindService<SavegameManagerService>()) process.RunFrames(1);

        report.level = Progress().MaxLevelWon();
        report.dogs = static_cast<int>(Progress().AdoptedDogsList().size());
        for (auto& line : log.lines)
            if (line.level == LogLevel::Error) line.text.copy(report.trouble, sizeof report.trouble - 1);
        return report;
    }

    // What a player would do with what is on the screen.
    void GoOn(bool heads) {
        auto* splash = The<Scenes>().FindFirst<SplashFSM>();
        if (Popup() == PopUpType::ConflictsDetectedPopup) {
            Tap("KeepThisKeyId", heads);
            (heads ? report.choseCloud : report.choseLocal) = true;
        } else if (Popup() == PopUpType::SaveProgressPopup)
            Tap(*The<Scenes>()
                     .FindFirst<SaveProgressPopup>()
                     ->googleSignInLocalizedComponent->Host()
                     .FindAbove<Button>());
        else if (Popup() != PopUpType::None) Tap("ContinueKeyId");
        else if (splash) {
            bool signsIn = heads && splash->canvasSplashPresenter->saveProgressButton->Host().IsActiveInScene();
            Tap(signsIn ? "SaveMyProgressKeyId" : "PlayKeyId");
        } else if (auto& scene = The<Scenes>().Active()->name; scene != "Playground" && scene != "HomeResort2D")
            return;    // the game is starting
        else if (heads) {
            ++Progress().MaxLevelWon();
            report.won = true;
            Progress().Save();
        } else Service<LivesManagerService>().SubtractLive();
    }

    Report report;
};

class RunningGame {
public:
    RunningGame(const std::filesystem::path& folder, const std::string& device, DateTime now) {
        int ends[2];
        EXPECT_EQ(socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends), 0);
        program = fork();
        line = ends[program == 0];
        close(ends[program != 0]);
        if (program != 0) return;
        Guarded([&] {
            PlayedGame game(folder, device, now);
            for (Order order; recv(line, &order, sizeof order, 0) > 0;) {
                auto report = game.Do(order);
                send(line, &report, sizeof report, MSG_NOSIGNAL);
            }
        });
        _exit(0);
    }
    ~RunningGame() {
        kill(program, SIGKILL);
        waitpid(program, nullptr, 0);
        close(line);
    }

    Report Do(const Order& order) const {
        Report report{.trouble = "the game has crashed"};
        send(line, &order, sizeof order, MSG_NOSIGNAL);
        recv(line, &report, sizeof report, 0);
        return report;
    }

private:
    pid_t program;
    int line;
};

// The player holds one device at a time; the other one's game goes on without focus, or has been killed.
class Story {
public:
    explicit Story(int number) : chance(static_cast<unsigned>(number)), told(Format("Story {0}:\n", number)) {
        devices[1].clockError = TimeSpan::FromHours(chance.Range(-1, 2) * 3);
    }

    void Tell(int length) {
        for (int which : {1, 0})    // most stories are about devices that know each other
            if (chance.Range(0, 5) > 0) SignIn(devices[which]);
        for (int step = 0; step < length && !testing::Test::HasFailure(); ++step) {
            auto& device = devices[held];
            int dice = chance.Range(0, 100);
            if (!device.game) Start(device);
            else if (dice < 58) Do(device, Deed::GoOn);
            else if (dice < 70) Swap();
            else if (dice < 79) Kill(device);
            else if (dice < 85) LookAway(device);
            else if (dice < 88) Do(device, Deed::PressBack);
            else if (dice < 91) Do(device, Deed::LoseNetwork);
            else if (dice < 94) Do(device, Deed::SlowNetwork);
            else Do(device, Deed::FindNetwork);
        }
        for (auto& device : devices) Kill(device);
        for (auto& device : devices) {    // what is on the devices in the end
            Start(device);
            Do(device, Deed::FindNetwork, true, 1);
            Kill(device);
        }
        if (std::getenv("SHOW_STORIES")) std::puts(told.c_str());
    }

    int choices = 0, takeovers = 0;    // of progress that came from the other device

private:
    struct Device {
        std::string name;
        TimeSpan clockError{};
        std::optional<RunningGame> game{};
        int level = 0;
    };

    void Start(Device& device) {
        told += device.name + " starts\n";
        device.game.emplace(folder.path, device.name, now + device.clockError);
        Do(device, chance.Range(0, 8) == 0 ? Deed::LoseNetwork : Deed::Wait);
    }
    void SignIn(Device& device) {
        Start(device);
        Do(device, Deed::FindNetwork, true, 1);
        for (int tap = 0; tap < 3; ++tap) Do(device, Deed::GoOn, true, 1);
        if (&device != &devices[held]) Do(device, Deed::LoseFocus);
    }
    void Kill(Device& device) {
        told += device.name + " is killed\n";
        device.game.reset();
    }
    void LookAway(Device& device) {
        Do(device, Deed::LoseFocus);
        Do(device, Deed::GainFocus);
    }
    void Swap() {
        if (chance.Range(0, 2) == 0) Kill(devices[held]);
        else Do(devices[held], Deed::LoseFocus);
        held = 1 - held;
        if (!devices[held].game) return;
        now = now + TimeSpan::FromHours(1);    // lives come back while it lies there
        Do(devices[held], Deed::Wait);
        Do(devices[held], Deed::GainFocus);
    }

    void Do(Device& device, Deed deed) {
        static constexpr double pauses[] = {0.05, 0.15, 0.5, 1.2, 1.2, 1.2, 1.2, 2};
        bool heads = chance.Range(0, 3) > 0;
        Do(device, deed, heads, pauses[chance.Range(0, 8)]);
    }
    void Do(Device& device, Deed deed, bool heads, double seconds) {
        now = now + TimeSpan::FromSeconds(chance.Range(10, 600));
        Order order{deed, now + device.clockError, heads, seconds};
        auto report = device.game->Do(order);
        int inCloud = LevelInCloud();
        told += Format("{0} {1} ({2}, {3} s): level {4}, {5} in the cloud\n", device.name,
                       deedNames[static_cast<int>(deed)], order.heads, order.seconds, report.level, inCloud);

        EXPECT_STREQ(report.trouble, "") << told;
        EXPECT_LE(report.dogs, 1) << told;
        EXPECT_TRUE(report.level >= device.level || report.choseCloud) << "lost on the device. " << told;
        // A choice reaches the cloud as soon as the network and the focus allow.
        if (report.choseLocal) turnedDown = cloudLevel;
        EXPECT_TRUE(inCloud >= cloudLevel || turnedDown == cloudLevel) << "lost in the cloud. " << told;
        if (inCloud < cloudLevel) turnedDown.reset();

        choices += report.choseCloud || report.choseLocal;
        takeovers += report.level > device.level + report.won;
        device.level = report.level;
        cloudLevel = inCloud;
    }

    int LevelInCloud() const {
        platform::Database backend(folder.path / "backend.db", "");
        auto found = backend.Ask("select fields ->> 'Data' ->> 'maxLevelWon' from documents");
        return found.Next() ? static_cast<int>(found.Number(0)) : 0;
    }

    TemporaryFolder folder;
    Random chance;
    std::string told;
    DateTime now = DateTime::Of(2024, 5, 6, 12);
    Device devices[2] = {{"phone"}, {"tablet"}};
    int held = 0;
    int cloudLevel = 0;
    std::optional<int> turnedDown;    // the level of the cloud's copy when the player last chose against it
};

int Setting(const char* name, int fallback) {
    auto* text = std::getenv(name);
    return text ? std::atoi(text) : fallback;
}

}    // namespace

TEST(Stories, NoLevelIsLostUnlessThePlayerChoseTheOtherCopy) {
    int first = Setting("FIRST_STORY", 1), choices = 0, takeovers = 0;
    for (int number = first; number < first + Setting("STORIES", 2) && !HasFailure(); ++number) {
        Story story(number);
        story.Tell(50);
        choices += story.choices;
        takeovers += story.takeovers;
    }
    std::printf("%d choices, %d times progress from the other device\n", choices, takeovers);
    EXPECT_GT(choices + takeovers, 0) << "the devices never met";
}

}    // namespace game
