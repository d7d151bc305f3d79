#include "engine/scene/Templates.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/flow/endparty/Carriers.h"
#include "match3/flow/endparty/FinalPartyController.h"
#include "match3/flow/endparty/WinExtraActions.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/powerups/PowerUpsController.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

using testing::ElementsAre;

// A level without its screen.
struct BareToolsTest : testing::Test {
    void Begin(std::string_view board, int moves) {
        DrawnLevel drawn;
        drawn.Add(board).loseCond = DrawnLevel::Moves(moves);
        level.reset();
        level.emplace(drawn.Text(), 1, 1);
        level->RunUntilSettled();
    }
    int Tiles() const {
        auto pieces = level->Board().GetAllPieces(true);
        return static_cast<int>(std::ranges::count_if(pieces, [](auto* piece) { return piece->Tile(); }));
    }
    int MovesLeft() const { return level->logic.CurrentLoseCondition()->GetLoseCondLeft(); }

    // Tells how long it took until the win was finished, which has to happen once.
    double Win(Templates::Builder action) {
        The<Templates>().Register("Test/Action", std::move(action));
        level->logic.WinExtraActionToDo = Template("Test/Action");
        std::vector<double> ends;
        auto noting = level->logic.OnWinFinished.Subscribe(
            [&, start = The<Clock>().Now()] { ends.push_back(The<Clock>().Now() - start); });
        level->logic.FinishGame(true);
        level->process.RunFrames(15 * 60);
        EXPECT_EQ(ends.size(), 1u);
        EXPECT_EQ(level->logic.Phase(), EndPhase::Won);
        return ends.at(0);
    }

    std::optional<PlayedLevel> level;
};

TEST_F(BareToolsTest, ThePowerUpsControllerTellsWhatBecomesOfASelection) {
    using enum PowerUpType;
    Begin("RGBY / BYRG", 5);
    auto& powerUps = *FindController<PowerUpsController>();
    std::vector<std::string> told;
    Connections noting;
    for (auto [event, word] : {std::pair{&powerUps.OnPowerUpSelected, "selected "},
                               {&powerUps.OnPowerUpDeselected, "deselected "},
                               {&powerUps.OnPowerUpCancelled, "cancelled "},
                               {&powerUps.OnPowerUpFinished, "finished "}})
        noting += event->Subscribe([&, word](auto type) { told.push_back(word + std::string(NameOf(type))); });
    noting += powerUps.OnPowerUpUsed.Subscribe([&] { told.emplace_back("used"); });
    auto tap = [&](int row, int column) {
        TilePlayerInput::Instance()->Host().Need<TapRecognizer>().OnGesture.Raise(
            {&level->Board()[row, column]->Host(), {}});
    };

    powerUps.SelectPowerUp(None, true);
    EXPECT_TRUE(level->log.HasPart("[PowerUpsController] PowerUp id not found None"));
    powerUps.SelectPowerUp(RainbowBall, false);
    powerUps.SelectPowerUp(RainbowBall, false);
    powerUps.CancelPowerUp(RainbowBall);    // it is only aimed
    powerUps.SelectPowerUp(ColourBall, true);
    tap(0, 0);
    level->RunUntilSettled();
    EXPECT_THAT(std::exchange(told, {}),
                ElementsAre("selected RainbowBall", "deselected RainbowBall", "selected ColourBall", "used",
                            "deselected ColourBall", "finished ColourBall"));

    powerUps.SelectPowerUp(RainbowBall, true);
    tap(1, 3);
    powerUps.CancelCurrentPowerUp();
    EXPECT_TRUE(powerUps.HasSelected(RainbowBall));
    powerUps.CancelPowerUp(RainbowBall);
    powerUps.SelectPowerUp(RainbowBall, true);    // the end of the effect isn't this one's
    level->RunUntilSettled();
    EXPECT_THAT(told, ElementsAre("selected RainbowBall", "used", "cancelled RainbowBall", "deselected RainbowBall",
                                  "cancelled RainbowBall", "selected RainbowBall"));
}

TEST_F(BareToolsTest, ThePlainPartySpendsEveryMoveOnTheBoardsThatAskForIt) {
    for (bool isAskedFor : {true, false}) {
        Begin("|#R#G", 4);
        level->Board().ConfigLevel()->EnableFinalParty = isAskedFor;
        The<Templates>().Register("Test/Traveller",
                                  [](auto& root) { root.template Add<FinalPartySpawnComboTraveller>(); });
        auto& party = The<Scenes>().Add("Party").Add<FinalPartyController>();
        party.comboInitPos = &party.Host();
        party.traveller = Template("Test/Traveller");
        party.allowedTileTypesToSpawn = {TileType::SPECIAL_COLUMN};

        double seconds = Win([](SceneObject& root) { root.Add<FinalPartyWinExtraAction>(); });
        EXPECT_EQ(MovesLeft(), isAskedFor ? 0 : 4);
        EXPECT_EQ(Tiles(), isAskedFor ? 0 : 3);
        EXPECT_EQ(level->Board().ConfigLevel()->CombosEnabled, !isAskedFor);
        EXPECT_NEAR(seconds, isAskedFor ? 6.5 : 1, isAskedFor ? 0.7 : 0.1);
    }
}

TEST_F(BareToolsTest, TheBonusForMovesSpendsAsManyAsFindAPlainTile) {
    for (auto [moves, movesAfter, tilesAfter] : {std::array{1, 0, 3}, {3, 0, 1}, {5, 2, 1}}) {
        Begin("|#R#G#B#a", moves);    // the disc is left alone
        Win([](SceneObject& root) {
            root.Add<ExtraMovesWinExtraAction>().TileSpawnRule.emplace().ruleEntries = {
                {TileType::SPECIAL_COLUMN, TileColorType::None}};
        });
        EXPECT_EQ(MovesLeft(), movesAfter);
        EXPECT_EQ(Tiles(), tilesAfter);
    }
    Begin("|#R", 3);
    EXPECT_LT(Win([](SceneObject& root) { root.Add<ExtraMovesWinExtraAction>(); }), 0.1);    // without a rule
    EXPECT_EQ(Tiles(), 2);
}

}    // namespace
}    // namespace game
