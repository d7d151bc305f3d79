#include "match3/board/play/BH_MoveDefinition.h"
#include "match3/board/View.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {

using testing::ElementsAre;
using testing::FloatNear;

struct FallingTest : PlayFixture {
    // The frames in which tiles land, the first frame being 1.
    std::vector<int> Landings(int frames) {
        std::vector<int> landings;
        int frame = 0;
        auto landing = DefaultTile::OnTileMovingStopped.Subscribe([&](DefaultTile&) { landings.push_back(frame); });
        while (++frame <= frames) RunFrames(1);
        return landings;
    }
};

TEST_F(FallingTest, ATileAcceleratesAndLandsOnce) {
    auto& locks = *StabilityChecker::Instance();
    Show("R / .");
    auto& red = Tile(0, 0);
    RunFrames(1);
    EXPECT_EQ(red.BoardPiece(), &Piece(1, 0));    // at once
    EXPECT_EQ(locks.UnstableLock(), 1);
    EXPECT_FALSE(red.CanBeMatched());
    RunFrames(14);
    EXPECT_NE(red.LocalPosition(), Piece(1, 0).LocalPosition());
    RunFrames(1);
    EXPECT_EQ(red.LocalPosition(), Piece(1, 0).LocalPosition());
    EXPECT_THAT(Landings(5), ElementsAre(1));    // the 17th of all
    EXPECT_EQ(locks.UnstableLock(), 1);
    RunFrames(2);
    ExpectSound();
    EXPECT_NEAR(red.movement->deltaMoveTime, 18 / 60.0, 1e-4);    // its start and its end
}

TEST_F(FallingTest, ALongFallIsOneMove) {
    Show("R / . / .");
    EXPECT_THAT(Landings(40), ElementsAre(24));
    EXPECT_EQ(Text(), ". / . / R");
    ExpectSound();
}

TEST_F(FallingTest, TilesOfAColumnFollowEachOtherAtADistance) {
    Show("R / G / .");
    EXPECT_THAT(Landings(40), ElementsAre(17, 24));
    EXPECT_EQ(Text(), ". / R / G");
}

TEST_F(FallingTest, TilesSlideOnlyWhereNothingElseCanFall) {
    AddCell('s', '.', [](Match3BoardPiece& piece) { piece.IsTileSpawner(true); });
    AddCell('S', 'G', [](Match3BoardPiece& piece) { piece.IsTileSpawner(true); });
    AddCell('l', '.', [](Match3BoardPiece& piece) { piece.Lock(); });
    AddTile<BH_DefaultTile>('f', TileType::SPECIAL_BLOCKER).Host().Find<Move>()->Actived = false;
    for (auto [before, after] :
         std::vector<std::pair<std::string, std::string>>{{"#R# / .#.", "#.# / .#R"},    // to the right before the left
                                                          {"#R / .#", "#. / R#"},        // at the edge
                                                          {"R# / _. / .#", ".# / _. / R#"},    // and on, past a hole
                                                          {"RG / #.", "R. / #G"},    // the one above goes first
                                                          {"R. / #. / ##", ".. / #R / ##"},    // past an empty column
                                                          {"Rf / #. / ##", ".f / #R / ##"},    // below what never falls
                                                          {"fR / .# / G#", "f. / R# / G#"},
                                                          {"R# / #l", "R# / #."},
                                                          {"R / l", "R / ."},
                                                          {"f / .", "f / ."},
                                                          {"RR / GG", "RR / GG"}}) {
        Show(before);
        Run(2);
        EXPECT_EQ(Text(), after) << before;
    }
}

TEST_F(FallingTest, AColumnRefillsWhileItFalls) {
    Show("R / R / R / R / R / R / R / R");
    RefillTopRow();
    for (int row = 0; row < 8; ++row) Tile(row, 0).DestroyTile(logic);
    RunUntilSettled();
    EXPECT_EQ(Text().find('.'), std::string::npos) << Text();
    ExpectSound();
}

TEST_F(FallingTest, ANewTileBehindAFastOneStartsNearlyAsFast) {
    Show("G / . / . / . / R");
    auto& ahead = *Tile(4, 0).movement;
    ahead.IsMoving = true;
    ahead.Actived = false;
    ahead.MoveVel = 9;
    Tile(0, 0).IsJustSpawned = true;
    RunFrames(1);
    EXPECT_FLOAT_EQ(Tile(1, 0).movement->MoveVel, 8);
}

TEST_F(FallingTest, LongFramesDontCarryTilesBeyondTheirCells) {
    Show("R / . / . / . / . / . / . / .");
    for (int i = 0; i < 40; ++i) {
        process.RunFrame(0.1);
        if (auto* red = Piece(7, 0).Tile()) EXPECT_GE(red->LocalPosition().y, Piece(7, 0).LocalPosition().y - 1e-4f);
    }
    EXPECT_EQ(Text(), ". / . / . / . / . / . / . / R");
    ExpectSound();
}

TEST_F(FallingTest, TilesOfALaterBoardFallAsWell) {
    Show("R / .");
    RunUntilSettled();
    auto& next = AddBoard("G / .");
    next.Host().Active(true);
    logic->CurrentBoardData = &next;
    next.InitComponent();
    Match3BoardGameLogic::OnStartBoard.Raise(next);
    RunFrames(30);
    EXPECT_EQ(Text(), ". / G");
}

TEST_F(FallingTest, ADestroyedTileGivesItsLockBack) {
    Show("R / . / . / .");
    RunFrames(10);
    Tile(1, 0).DestroyTile(logic);
    RunUntilSettled();
    ExpectSound();
}

// ---- Portals

static void Connect(Match3BoardPiece& entrance, Match3BoardPiece& exit) {
    entrance.portalToBoardPiece = &exit;
    entrance.Link(LinkType::Bottom, &exit);
    exit.portalFromBoardPiece = &entrance;
    exit.Link(LinkType::Top, &entrance);
    exit.exitFromPortal = true;
}

TEST_F(FallingTest, ATileSinksIntoAPortalAndFallsOutOfItsExit) {
    Show("R# / #. / #.");
    Connect(Piece(0, 0), Piece(1, 1));
    auto& red = Tile(0, 0);
    auto& movement = dynamic_cast<BH_Move&>(*red.movement);
    std::vector<std::string> told;
    connections += movement.OnTileInPortal.Subscribe([&](float) { told.push_back("in"); });
    connections += movement.OnTileOutPortal.Subscribe([&](float) { told.push_back("out"); });
    auto place = [&](Match3BoardPiece& piece) { return red.LocalPosition() - piece.LocalPosition(); };

    RunFrames(11);    // 0.17 s
    EXPECT_THAT(told, ElementsAre("in"));
    EXPECT_EQ(place(Piece(0, 0)), Vector3(0, -0.5f, 0));
    RunFrames(1);
    EXPECT_THAT(told, ElementsAre("in", "out"));
    EXPECT_THAT(place(Piece(1, 1)).y, FloatNear(0.5f - 1 / 60.0f, 1e-4f));
    EXPECT_NEAR(place(Piece(1, 1)).x, 0, 1e-4f);
    RunUntilSettled();
    EXPECT_EQ(Text(), ".# / #. / #R");
    ExpectSound();
}

TEST_F(FallingTest, PortalsFeedTheirExits) {
    AddTile<BH_DefaultTile>('f', TileType::SPECIAL_BLOCKER).Host().Find<Move>()->Actived = false;
    Show("#G# / R## / #.. / ###");
    Connect(Piece(0, 1), Piece(2, 1));
    Run(2);
    EXPECT_EQ(Text(), "#.# / R## / #G. / ###");

    Show("R## / #.# / #.#");    // a ring: its entrance lies below its exit, and nothing feeds it but the slide
    Connect(Piece(2, 1), Piece(1, 1));
    Run(2);
    EXPECT_THAT(Text(), testing::AnyOf(".## / #R# / #.#", ".## / #.# / #R#"));
}

TEST_F(FallingTest, PlainSettingsHaveABounceOfTheirOwnAndNoneAreAnError) {
    MoveDefinition plain;
    plain.bounce = true;
    plain.fallBouncePower = 0.3f;
    auto& red = AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).Host();
    red.AddChild("View").Add<View>();
    red.Need<Move>().moveDefinition = &plain;
    Show("R / .");
    auto& shown = Tile(0, 0).view->Host();
    float highest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        RunFrames(1);
        highest = std::max(highest, shown.LocalPosition().y);
    }
    EXPECT_NEAR(highest, 0.3f, 0.01f);
    EXPECT_EQ(shown.LocalPosition(), Vector3());

    auto& movement = *Tile(1, 0).movement;
    movement.moveDefinition = nullptr;
    movement.Init(&Tile(1, 0), true);
    EXPECT_TRUE(Logged(LogLevel::Error, "[Move] Move Component wrong configuration. Empty move definition"));
}

TEST_F(FallingTest, ARingStopsAtLastAlsoWhenAnotherPortalSharesItsExit) {
    Show("R# / .# / #.");
    Connect(Piece(1, 0), Piece(0, 0));
    Connect(Piece(2, 1), Piece(0, 0));
    RunUntilSettled(35);
    ExpectSound();
}

TEST_F(FallingTest, ABlastGoesOnPushingATileThatLands) {
    auto& shown = AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).Host().AddChild("View");
    shown.Add<View>();
    Show("R / .");
    auto& view = *Tile(0, 0).view;
    Run(0.25);
    view.AffectedByShockwave({-5, 0, 0});
    RunFrames(3);
    EXPECT_GT(view.Host().LocalPosition().x, 0.09f);
    Run(2);
    EXPECT_EQ(view.Host().LocalPosition(), Vector3());
}

}    // namespace game
