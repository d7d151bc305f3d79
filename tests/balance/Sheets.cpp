#include "Levels.h"

#include "tests/match3/BotTouches.h"

#include <iostream>

namespace game {
namespace {

constexpr int width = 640, height = 480;    // of one picture
using Shot = std::array<std::uint32_t, width * height>;

struct Studio : PlayedScene {
    // A level that the catalogue doesn't know yet stands in for its last one.
    explicit Studio(const LevelFile& level) {
        The<Screen>().Resize({1.5f * width, 1.5f * height});
        int number = level.number;
        while (number > 1 && std::ranges::count(Catalogue(), number, &LevelGame::id) == 0) --number;
        Open(number, level.text);
    }
    ~Studio() {
        for (auto& line : game->log.lines)
            if (line.level >= LogLevel::Error) std::cout << line.text << "\n";
    }

    static const std::vector<LevelGame>& Catalogue() {
        return The<DataAssets>().Load<LevelGameList>("catalogue/levels.json").levels;
    }
    static void Take(Shot& shot) {
        std::ranges::copy(The<Drawing>().TakePicture().Resized(width, height).colours, shot.begin());
    }

    void TestBody() override {}
};

bool SaveSheet(std::span<const Shot> shots, const std::filesystem::path& png) {
    int count = static_cast<int>(shots.size()), columns = static_cast<int>(std::ceil(std::sqrt(count)));
    Pixels sheet(columns * width, (count + columns - 1) / columns * height);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < height; ++y)
            std::copy_n(&shots[i][y * width], width, sheet.Row(i / columns * height + y) + i % columns * width);
    return sheet.Save(png) && std::ranges::none_of(shots, [](auto& shot) { return shot.front() == 0; });
}

}    // namespace

bool DrawBoards(const std::vector<LevelFile>& levels, int cores, const std::filesystem::path& png) {
    auto shots = SharedWithChildren<Shot>(levels.size());
    RunSideBySide(levels.size(), cores, [&](std::size_t job) {
        Studio studio(levels[job]);
        studio.UntilIn<CurrentlyPlayingState>();
        studio.Wait(1.5);
        studio.Take(shots[job]);
    });
    return SaveSheet(shots, png);
}

bool DrawGame(const LevelFile& level, int seed, const std::filesystem::path& png) {
    constexpr std::size_t mostShots = 64;
    std::vector<Shot> shots;
    shots.reserve(mostShots);
    Studio studio(level);
    The<Random>().Seed(static_cast<std::uint32_t>(seed));
    studio.UntilIn<CurrentlyPlayingState>();
    for (bool goesOn = true; goesOn && shots.size() < mostShots;) {
        studio.Wait(BotMove().secondsToThink);
        studio.Settle();
        studio.Take(shots.emplace_back());
        goesOn = studio.Logic().Phase() == EndPhase::Playing;
        if (goesOn) TouchAsBot(studio);
    }
    if (double start = The<Clock>().Now(); studio.Logic().IsWon()) {
        studio.Until([&] { return studio.Logic().Phase() == EndPhase::Won; }, 120);
        std::printf("Won with %d left. The final party took %.0f s more.\n", studio.Left(), The<Clock>().Now() - start);
    }
    return SaveSheet(shots, png);
}

}    // namespace game
