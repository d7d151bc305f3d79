#include "engine/scene/Templates.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/flow/endparty/Carriers.h"
#include "match3/flow/endparty/FinalPartyController.h"
#include "match3/flow/endparty/WinExtraActions.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "tests/match3/PlayedLevel.h"
#include "tests/match3/states/Columns.h"

namespace game {
namespace {

// What a level may play after a win in place of the game's own party.
struct ExtraActionsTest : testing::Test {
    // Wins with the first move. Answers how many bombs went off after that, and how long it took.
    std::pair<int, double> Win(const Columns& level, const std::function<void(PlayedLevel&)>& prepare) {
        PlayedLevel played(level.Text(), 6, 1);
        EXPECT_TRUE(played.RunUntilSettled());
        prepare(played);
        int bombs = 0;
        double begin = 0;
        Connections listening;
        listening += Match3BoardElement::OnAnyElementDestroyed.Subscribe([&](Match3BoardElement& element) {
            auto* tile = dynamic_cast<DefaultTile*>(&element);
            bombs += tile && tile->TileType == TileType::SPECIAL_BOMB;
        });
        listening += WinExtraAction::OnStartWinExtraAction.Subscribe([&](auto&) { begin = The<Clock>().Now(); });
        played.Drag(*Ref(played.Board()[0, 0])->Tile(), TileMoveDirection::Down);
        for (int frame = 0; frame < 60 * 60 && played.logic.Phase() != EndPhase::Won; ++frame)
            played.process.RunFrames(1);
        EXPECT_EQ(played.logic.Phase(), EndPhase::Won);
        left = played.logic.CurrentLoseCondition()->GetLoseCondLeft();
        return {bombs, The<Clock>().Now() - begin};
    }

    static void Play(PlayedLevel& played, std::function<void(SceneObject&)> build) {
        The<Templates>().Register("tests/Action", std::move(build));
        played.logic.WinExtraActionToDo = Template("tests/Action");
    }
    static void PlayBonus(PlayedLevel& played) {
        Play(played, [](SceneObject& root) {
            auto& rule = root.Add<ExtraMovesWinExtraAction>().TileSpawnRule.emplace();
            rule.ruleEntries = {{TileType::SPECIAL_BOMB, TileColorType::None}};
        });
    }
    static void PlayParty(PlayedLevel& played) {
        Play(played, [](SceneObject& root) { root.Add<FinalPartyWinExtraAction>(); });
        The<Templates>().Register("tests/Traveller",
                                  [](SceneObject& root) { root.Add<FinalPartySpawnComboTraveller>(); });
        auto& object = The<Scenes>().Add("Party");
        auto& party = object.Add<FinalPartyController>();
        party.comboInitPos = &object;
        party.traveller = Template("tests/Traveller");
        party.allowedTileTypesToSpawn = {TileType::SPECIAL_BOMB};
    }

    int left = 0;
};

TEST_F(ExtraActionsTest, EachMoveOrSecondThatIsLeftBecomesATile) {
    EXPECT_EQ(Win(Columns(4), PlayBonus).first, 3);
    EXPECT_EQ(left, 0);

    Columns timed;
    timed.board.loseCond = Columns::Time(5.5f);
    EXPECT_THAT(Win(timed, PlayBonus).first, testing::AnyOf(3, 4));
    EXPECT_EQ(left, 0);

    Columns rescue;
    rescue.board.loseCond = Columns::Rescue(4);
    EXPECT_EQ(Win(rescue, PlayBonus).first, 0);
    EXPECT_EQ(left, 3);
}

TEST_F(ExtraActionsTest, ThePlainPartySpendsTheMovesWhereTheBoardAllowsIt) {
    EXPECT_EQ(Win(Columns(4, "####*#*##"), PlayParty).first, 5);
    EXPECT_EQ(left, 0);

    auto [bombs, seconds] = Win(Columns(4), [](PlayedLevel& played) {
        PlayParty(played);
        played.Board().ConfigLevel()->EnableFinalParty = false;
    });
    EXPECT_EQ(bombs, 0);
    EXPECT_EQ(left, 3);
    EXPECT_NEAR(seconds, 1, 0.1);
}

}    // namespace
}    // namespace game
