#pragma once

#include "app/services/CoroutineExecutioner.h"
#include "engine/scene/Scenes.h"
#include "platform/local/LocalBackend.h"
#include "platform/local/LocalDevice.h"
#include "services/analytics/AnalyticsService.h"
#include "tests/services/SavedGame.h"

#include <gtest/gtest.h>

namespace game {

// A run of the game with its analytics and a scene, to which a test adds the services that it needs.
struct StartedGame : SavedGame {
    explicit StartedGame(const std::filesystem::path& folder = {}, DateTime now = DateTime::Of(2024, 5, 6, 12))
        : SavedGame(folder, now) {
        The<Scenes>().Register(0, "Yard", [](Scene&) {});
        The<Scenes>().Load(0);
        Run(0.1);
        progress.Execute();
        Start<AnalyticsService>("analytics");
        ServiceLocator::Instance().RegisterService(&The<Scenes>().Add("Routines").Add<CoroutineExecutioner>());
    }

    ~StartedGame() { EXPECT_FALSE(log.HasPart("[Exception]")) << log.lines.back().text; }

    template<class T> T& Start(const std::string& asset) {
        auto& service = The<DataAssets>().Load<T>("services/" + asset + ".json");
        service.Execute();
        ServiceLocator::Instance().RegisterService(&service);
        return service;
    }

    void Run(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) process.RunFrame(0.1);
    }

    // What was reported since the last call, each event with the first of its own parameters.
    std::vector<std::string> Reported() {
        std::vector<std::string> reported;
        auto events = The<platform::LocalBackend>().journal.Entries("event");
        for (auto& event : std::span(events).subspan(std::exchange(seen, events.size()))) {
            bool hasOwn = event.values.size() > 1 && event.values[1].first != "progress_completed";
            reported.push_back(event.name + (hasOwn ? " " + event.values[1].second : ""));
        }
        return reported;
    }

    LogCapture log;

private:
    std::size_t seen = 0;
};

}    // namespace game
