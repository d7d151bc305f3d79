#pragma once

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "app/widgets/LocalizedLabel.h"
#include "content/Content.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/input/Touches.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Steps.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "platform/local/LocalDevice.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/sound/SoundPlayerService.h"
#include "tests/Settings.h"

#include <gmock/gmock.h>

namespace game {

// A run of the whole game from its first scene on, on one of the player's devices. It is played by touching the screen,
// and ends without a word, as if it were killed. Devices in one folder share the backend.
struct WholeGame {
    explicit WholeGame(const std::filesystem::path& folder = {}, const std::string& device = "phone",
                       DateTime now = DateTime::Of(2024, 5, 6, 12))
        : process(folder.empty() ? folder : folder / device) {
        if (!folder.empty()) The<platform::BackendFiles>().database = folder / "backend.db";
        The<Clock>().LocalNow(now);
        The<Random>().Seed(static_cast<std::uint32_t>(now.ticks / TimeSpan::ticksPerSecond) + device.front());
        PrepareContent();
        settings::ShowGame();
    }
    ~WholeGame() {    // every sound that was posted is known
        auto* sounds = FindService<SoundPlayerService>();
        if (!sounds || !sounds->IsReady()) return;
        auto& posted = sounds->RecorderReporter();
        for (auto& [key, scenes] : posted.RecordUnresolved())
            EXPECT_TRUE(posted.SoundManager().Tracks().contains(key)) << "nobody knows the sound " << key;
    }

    // The published switch by which Play leads a new player into the first level, with a dog. Call it before the first
    // frame, in a game with a folder.
    static void SpareFirstTutorial() {
        auto& files = The<platform::BackendFiles>();
        files.published = files.activeValues.parent_path() / "spared.json";
        WriteFile(files.published, R"({"FirstTutorialEnabled": "false"})");
    }

    // From the splash screen on: the player has seen all home tutorials, or all but these.
    static void SeeHomeTutorials(const std::vector<HomeTutorialName>& allBut = {}) {
        auto& viewed = Progress().TutorialViewedList();
        viewed.clear();
        for (auto& config : Service<HomeTutorialManager>().homeTutorialSet->tutorials)
            if (std::ranges::find(allBut, config.tutorialName) == allBut.end())
                viewed.push_back(HomeTutorialManager::GetHomeTutorialId(&config));
        Progress().Save();
    }

    void Pass(double seconds) { process.RunFrames(static_cast<int>(std::lround(seconds * 60))); }

    // Touches the button that says this, or the next one that does.
    void Tap(std::string_view term, std::size_t which = 0) {
        std::vector<Button*> found;
        for (auto* label : The<Scenes>().FindAll<LocalizedLabel>())
            if (auto* button = label->Host().FindAbove<Button>(); button && label->Term() == term)
                found.push_back(button);
        ASSERT_GT(found.size(), which) << "nothing says " << term;
        Tap(*found[which]);
    }
    void Tap(Button& button) {
        auto point = engine::OnScreen(button.OwnArea()).Centre();
        for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
            The<Touches>().Feed(Touches::mouse, phase, point);
            process.RunFrames(1);
        }
    }

    static void Focus(bool gained) { The<engine::Steps>().TellFocus(gained); }

    static PopUpType Popup() {    // the uppermost
        auto manager = PopUpManager::Instance();
        return !manager || manager->PopUpStack().empty() ? PopUpType::None : manager->PopUpStack().back()->PopUpType;
    }

    static std::vector<std::string> LoadedScenes() {
        std::vector<std::string> names;
        for (auto& scene : The<Scenes>().Loaded()) names.push_back(scene->name);
        return names;
    }

    // How far this run has come, as it reported to the backend. What single services report is left out.
    static std::vector<std::string> Steps() {
        std::vector<std::string> steps;
        for (auto& event : The<platform::LocalBackend>().journal.Entries("event"))
            for (auto& [key, value] : event.values) {
                if (key == "check_id" && !value.contains('(')) steps.push_back(value);
                if (key == "check_id_num" && value == "0") steps = {steps.back()};
            }
        return steps;
    }

    static SavegameManagerService& Progress() { return Service<SavegameManagerService>(); }
    static platform::LocalDevice& Device() { return The<platform::LocalDevice>(); }

    // What the cloud holds for the player who is signed in.
    Savegame InCloud() {
        auto& backend = The<platform::LocalBackend>();
        auto latency = std::exchange(backend.network.latency, 0);
        auto read = backend.documents.Get("Users", backend.authentication.CurrentUser()->id);
        process.RunFrames(2);
        backend.network.latency = latency;
        Savegame savegame;
        EXPECT_EQ(ReadJson(read.Result().value_or(platform::Texts{{"Data", "{}"}}).at("Data"), savegame), Problems());
        return savegame;
    }

    LogCapture log;
    Process process;
};

}    // namespace game
