#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/effects/colours/DestroyByColorElementEffect.h"
#include "match3/presentation/effects/EffectsController.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

// Takes all cells but the origin, which a test sets off in the upper left.
struct WholeBoardEffect : AbstractDestroyElementEffect {
    void CalculateAffectedElements() override {
        for (auto* piece : Origin()->Board->GetAllPieces(true))
            if (piece != Origin()) Affect(piece);
    }
    using AbstractDestroyElementEffect::ShakeBoard;
};

struct EffectTest : BoardFixture {
    WholeBoardEffect& Make() { return game.AddChild("effect").Add<WholeBoardEffect>(); }
    void SetOff(AbstractDestroyElementEffect& effect) {
        effect.Init({});
        effect.Execute(&Piece(0, 0), [this] { ended.push_back(The<Clock>().Now() - start); });
        start = The<Clock>().Now();
    }
    double start = 0;
    std::vector<double> ended;
};
constexpr double twoFrames = 2.1 / 60;

TEST_F(EffectTest, DestroysItsCellsOneByOneAndThenTellsItsEnd) {
    Show(".RGB");
    auto& effect = Make();
    effect.delayToDestroyEffect = 0.5f;
    Ref alive = &effect;
    SetOff(effect);
    EXPECT_EQ(Piece(0, 2).owner.Get(), &effect);
    for (auto& [seconds, text] : {std::pair{0.57, ".RGB"}, {0.1, "..GB"}, {0.3, "...B"}, {0.3, "...."}}) {
        Run(seconds);
        EXPECT_EQ(Text(), text);
        EXPECT_FALSE(StabilityChecker::Instance()->IsStable());
        EXPECT_TRUE(ended.empty());
    }
    Run(0.3);
    ASSERT_EQ(ended.size(), 1u);
    EXPECT_NEAR(ended[0], 1.5, 2 * twoFrames);
    EXPECT_FALSE(Piece(0, 2).owner);
    Run(0.1);
    EXPECT_TRUE(StabilityChecker::Instance()->IsStable());
    EXPECT_TRUE(alive && logic->CheckAnyTilePendingAction());    // the level can't end yet
    Run(0.7);
    EXPECT_FALSE(alive || logic->CheckAnyTilePendingAction());
    EXPECT_EQ(ended.size(), 1u);
}

TEST_F(EffectTest, EndsWhenItsTimeIsOverAndEverythingIsDestroyed) {
    struct Case {
        std::string_view board;
        float duration, delay;
        double end;
    };
    for (auto& [board, duration, delay, end] :
         {Case{".", 0.05f, 0.3f, 0.6}, Case{".RG", 0, 0, 0.6}, Case{".RG", 0, 0.1f, 0.8}, Case{".RG", 2, 0.1f, 2}}) {
        Show(board);
        auto& effect = Make();
        effect.destroyDuration = duration;
        effect.delayBetweenDestroyAffectedElements = delay;
        ended.clear();
        SetOff(effect);
        Run(3);
        ASSERT_EQ(ended.size(), 1u);
        EXPECT_NEAR(ended[0], end, 2 * twoFrames) << board << duration;
        EXPECT_TRUE(IsSettled());
    }
}

TEST_F(EffectTest, SparesWhatIsTakenAndHitsEachThingOnce) {
    AddTile<DefaultTile>('s', TileType::SPECIAL_BLOCKER).health = 2;
    auto grass = [](Match3BoardPiece& piece) { piece.health = 3; };
    AddCell<LayeredBoardPiece>('g', 'R', grass);
    AddCell<LayeredBoardPiece>('e', '.', grass);
    AddCell<LayeredBoardPiece>('c', 's', grass);
    AddTile<BH_LampTile>('l', TileType::LAMP_OFF);
    Show(".RBgecl");
    Tile(0, 1).Retain(logic);
    Piece(0, 2).Retain(logic);
    auto& lamp = dynamic_cast<BH_LampTile&>(Tile(0, 6));
    SetOff(Make());
    EXPECT_TRUE(lamp.lampSwitched);    // what it is going to be
    Run(4);
    EXPECT_EQ(Text(), ".R...sl");
    EXPECT_EQ(Tile(0, 5).health, 1);
    EXPECT_EQ(Piece(0, 3).health, 2);
    EXPECT_EQ(Piece(0, 4).health, 2);
    EXPECT_EQ(Piece(0, 5).health, 3);
    EXPECT_EQ(Piece(0, 2).owner.Get(), logic);
    Tile(0, 1).Release();
    EXPECT_TRUE(IsSettled());
}

TEST_F(EffectTest, KeepsItsCellsClosedWhenAsked) {
    Show(".R / GB");
    auto& effect = Make();
    effect.blockAffectedBoardPiecesUntilFinish = true;
    SetOff(effect);
    Run(0.8);
    EXPECT_TRUE(Piece(0, 0).IsLocked() && Piece(1, 1).IsLocked());
    RunUntilSettled();
    for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) EXPECT_FALSE(piece->IsLocked());
}

TEST_F(EffectTest, TwoThatClearAColourTakeDifferentOnes) {
    ControllerManager::Instance()->controllers = {&game.Add<EffectsController>()};
    Show(".RGBRGB");
    std::vector<TileColorType> colors;
    for (int i = 0; i < 7; ++i) {
        auto& effect = game.AddChild("effect").Add<DestroyByColorElementEffect>();
        effect.Init({});
        effect.SetDestroyColor(TileColorType::None, true);
        effect.Execute(&Piece(0, 0), nullptr);
        colors.push_back(effect.destroyColor);
    }
    EXPECT_EQ(std::set(colors.begin(), colors.end()).size(), 7u);    // all six, and none for the last
    EXPECT_EQ(colors.back(), TileColorType::None);
    RunUntilSettled();
    EXPECT_EQ(Text(), ".......");
    EXPECT_TRUE(FindController<EffectsController>()->CurrentEffects.empty());
}

TEST_F(EffectTest, TheBoardShakesOnceAtATimeAndComesToRestWhereItWas) {
    Show(".");
    logic->boardVisualContainer = &game.AddChild("boards");
    auto& effect = Make();
    effect.StartRoutine(effect.ShakeBoard(0, 0.3f));
    effect.StartRoutine(effect.ShakeBoard(0.1f, 2));
    Run(0.1);
    EXPECT_NE(logic->boardVisualContainer->LocalPosition(), Vector3());
    effect.Host().Destroy();
    Run(0.3);
    EXPECT_EQ(logic->boardVisualContainer->LocalPosition(), Vector3());
    EXPECT_FALSE(logic->boardIsShaking);
}

}    // namespace
}    // namespace game
