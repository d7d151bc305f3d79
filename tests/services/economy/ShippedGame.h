#pragma once

#include "tests/app/WholeGame.h"
#include "tests/TemporaryFolder.h"

#include <fstream>

namespace game {

// The shipped game, started as far as its splash screen, on a device that keeps its files between runs.
struct ShippedGame : testing::Test {
    ShippedGame() { Reopen(DateTime::Of(2024, 5, 6, 12)); }
    void TearDown() override { EXPECT_FALSE(game->log.HasPart("[Exception]")); }

    // The run before ends as if it were killed. Remote values that are given are all that is published.
    void Reopen(DateTime now, const std::string& published = {}) {
        game.reset();
        game.emplace(folder.path, "phone", now);
        if (!published.empty()) {
            auto& files = The<platform::BackendFiles>();
            files.published = folder.path / "published.json";
            std::ofstream(files.published) << published;
            std::filesystem::remove(files.activeValues);
        }
        game->Pass(0.6);
    }

    static SavegameManagerService& Progress() { return WholeGame::Progress(); }
    static DateTime Now() { return The<Clock>().LocalNow(); }
    static void SetClock(DateTime now) { The<Clock>().LocalNow(now); }

    // One parameter of each event of a name that this device has reported.
    static std::vector<std::string> Reported(std::string_view name, std::string_view parameter) {
        std::vector<std::string> values;
        for (auto& event : The<platform::LocalBackend>().journal.Entries("event"))
            for (auto& [key, value] : event.values)
                if (event.name == name && key == parameter) values.push_back(value);
        return values;
    }

    TemporaryFolder folder;
    std::optional<WholeGame> game;
};

}    // namespace game
