#include "tests/whole/Player.h"

namespace game {
namespace {

TEST(Month, BeginsWithTheTutorialsAndTheFirstLevels) {
    Player player;
    player.GetToIdleYard();
    auto* last = std::getenv("LEVELS");
    while (WholeGame::Progress().MaxLevelWon() < (last ? std::atoi(last) : 2)) {
        bool won = player.PlayLevel();
        if (last) std::printf("%d %d %s\n", WholeGame::Progress().MaxLevelWon(), won, player.Where().c_str());
    }
    player.Quit();
    player.StayAway(TimeSpan::FromDays(1));
    player.GetIntoLevel();
    player.GetToIdleYard();
    EXPECT_THAT(player.Complaints(), testing::IsEmpty());
}

}    // namespace
}    // namespace game
