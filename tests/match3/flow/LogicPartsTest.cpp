#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "match3/board/setup/DynamicDifficultyInfo.h"
#include "match3/flow/logic/BoardCameraController.h"
#include "match3/flow/logic/DifficultyBias.h"
#include "tests/match3/flow/FlowFixture.h"

namespace game {
namespace {

TEST(DifficultyBias, GrowsWithTheRetries) {
    DynamicDifficultyInfo info{.retriesAffectDifficulty = true, .fromRetry = 1, .incrementPerRetry = "0,1,3"};
    for (auto [retries, bias] : {std::pair{0, 0.0f}, {1, 1.0f}, {2, 3.0f}, {7, 3.0f}})
        EXPECT_EQ(GetDifficultyBias(info, retries, {}), bias) << retries;
}

TEST(DifficultyBias, ComparesThePlayerWithTheBest) {
    Process process;
    DynamicDifficultyInfo info{
        .skillAffectDifficulty = true, .biasForSkilledPlayer = 3, .biasForNormalPlayer = 2, .biasForBadPlayer = 1};
    The<Preferences>().SetFloat(WaglyConstants::PlayerPrefs_SkillAvgRetries, 1);
    for (auto [movesLeft, bias] : {std::pair{6.1f, 3.0f}, {6.0f, 2.0f}, {2.0f, 1.0f}}) {
        The<Preferences>().SetFloat(WaglyConstants::PlayerPrefs_SkillAvgRemainingMovs, movesLeft);
        EXPECT_EQ(GetDifficultyBias(info, 0, {8, 1}), bias) << movesLeft;
        EXPECT_EQ(GetDifficultyBias(info, 0, {-1, -1}), 3) << "without a reference";
    }
}

struct ControllersTest : BoardFixture {};

TEST_F(ControllersTest, AreInitialisedOnceAndFoundInTheirOrder) {
    struct Counter : AbstractController {
        void InitializeController() override { ++count; }
        int count = 0;
    };
    auto &first = game.Add<Counter>(), &second = game.Add<Counter>();
    auto& manager = *ControllerManager::Instance();
    manager.controllers = {nullptr, &first, &second};
    for (int i = 0; i < 2; ++i) manager.LoadControllers();
    EXPECT_EQ(first.count, 1);
    EXPECT_EQ(FindController<AbstractController>(), &first);
    EXPECT_EQ(FindController<MoveController>(), nullptr);
}

TEST_F(ControllersTest, ClearedRowsBringTheNextOnesIntoPlay) {
    ControllerManager::Instance()->controllers = {&game.Add<BoardCameraController>()};
    ControllerManager::Instance()->LoadControllers();
    for (auto [text, bottom] : {std::pair{"RG / .. / .. / BR / RB / BG / GR", 2},
                                {".. / .. / .. / BR / RB / BG / GR", 5},
                                {".. / .# / R. / BR / RB / BG / GR", 4}}) {
        auto& board = AddBoard(text);
        board.NumVisibleRows = 3;
        Play(board);
        EXPECT_EQ(board.BottomRow(), bottom) << text;
    }
}

}    // namespace
}    // namespace game
