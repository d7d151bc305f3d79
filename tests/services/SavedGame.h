#pragma once

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfigReaderService.h"
#include "services/session/GameSessionData.h"

#include <gtest/gtest.h>

namespace game {

// One run of the game on a device, as far as the player's progress goes. It ends without a word, as if it were killed.
struct SavedGame {
    explicit SavedGame(const std::filesystem::path& folder, DateTime now = DateTime::Of(2024, 5, 6, 12))
        : process(folder) {
        The<Clock>().LocalNow(now);
        configReader.gameConfig = &config;
        ServiceLocator::Instance().RegisterModel(&session);
        ServiceLocator::Instance().RegisterService(&configReader);
        ServiceLocator::Instance().RegisterService(&progress);
    }

    Process process;
    GameConfig config;
    GameConfigReaderService configReader;
    GameSessionData session;
    SavegameManagerService progress;
};

// The savegame that a text holds.
inline Savegame Parsed(const std::optional<std::string>& text) {
    Savegame savegame;
    EXPECT_EQ(ReadJson(text.value_or(""), savegame), Problems());
    return savegame;
}

}    // namespace game
