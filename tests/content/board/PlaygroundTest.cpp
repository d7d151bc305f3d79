#include "app/popups/PopUpManager.h"
#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "tests/app/WholeGame.h"

namespace game {
namespace {

// A player who starts the game and goes on to the first level.
struct Player : WholeGame {
    Player() {
        The<Random>().Seed(1);
        Pass(1);
        Tap("PlayKeyId");
        Pass(2.5);
    }

    Match3BoardGameLogic& Logic() { return *Match3BoardGameLogic::Instance(); }

    void GoOnByWayOfTheYard() {
        Tap("ContinueKeyId");
        Pass(1);
        ASSERT_THAT(LoadedScenes(), testing::ElementsAre("HomeResort2D"));
        Tap("PlayKeyId");
        Pass(1.5);
    }

    // Drags a tile to where it makes a match.
    void Move() {
        auto* move = FindController<PossibleMatchesController>()->GetBestPossibleMatch();
        ASSERT_TRUE(move);
        auto from = Camera::Main()->ScreenPoint(move->triggeredTile->WorldPosition());
        constexpr std::array<Vector2, 4> ways{Vector2{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
        auto to = from + ways[static_cast<std::size_t>(move->tileMovement)] * 60;
        for (auto [phase, point] :
             {std::pair{TouchPhase::Began, from}, {TouchPhase::Moved, to}, {TouchPhase::Ended, to}}) {
            The<Touches>().Feed(Touches::mouse, phase, point);
            process.RunFrames(1);
        }
        do process.RunFrames(1);
        while (!Match3BoardGameLogic::IsBoardStable());
    }
};

TEST(Playground, ALostLevelIsTriedAgainAndAWonOneLeadsToTheNext) {
    Player player;
    auto& session = *GameSessionData::Find();
    EXPECT_EQ(session.CurrentLevel, 1);
    while (player.Logic().CurrentLoseCondition()->GetLoseCondLeft() > 1) player.Logic().CountNewMovementService();
    player.Move();
    player.Pass(1);
    ASSERT_EQ(player.Logic().Phase(), EndPhase::Lost);
    player.GoOnByWayOfTheYard();

    EXPECT_EQ(session.CurrentLevel, 1);
    while (player.Logic().Phase() == EndPhase::Playing && !testing::Test::HasFailure()) player.Move();
    player.Pass(1);
    ASSERT_EQ(player.Logic().Phase(), EndPhase::Won);
    player.GoOnByWayOfTheYard();
    EXPECT_EQ(session.CurrentLevel, 2);
    player.Move();
    EXPECT_EQ(BoardShuffleController::MovesDone, 1);

    BoardShuffleController::OnBoardShuffleDetected.Raise();
    EXPECT_TRUE(PopUpManager::Instance()->IsAnyPopupActive());
    player.Pass(1);
    EXPECT_FALSE(PopUpManager::Instance()->IsAnyPopupActive());
    for (auto& line : player.log.lines) EXPECT_LT(line.level, LogLevel::Warning) << line.text;
}

}    // namespace
}    // namespace game
