#include "tests/match3/BoardFixture.h"

namespace game {

using PieceTest = BoardFixture;

TEST_F(PieceTest, LinksLeadPastHolesThatLetTilesFall) {
    Show("RR / RR / _# / RR");
    EXPECT_EQ(Piece(1, 0).Bottom(), &Piece(3, 0));
    EXPECT_EQ(Piece(3, 0).Top(), &Piece(1, 0));
    EXPECT_EQ(Piece(1, 1).Bottom(), nullptr);
    EXPECT_EQ(Piece(3, 1).Top(), nullptr);

    EXPECT_EQ(Piece(0, 0).ImmediateNeighbor(LinkType::TopLeft), nullptr);
    EXPECT_EQ(Piece(1, 0).BottomRight(), nullptr);
    EXPECT_EQ(Piece(0, 0).BottomRight(), &Piece(1, 1));
    EXPECT_TRUE(Piece(0, 0).IsAdjacentTo(&Piece(0, 1)));
    EXPECT_FALSE(Piece(0, 0).IsAdjacentTo(&Piece(1, 1)) || Piece(0, 0).IsAdjacentTo(&Piece(0, 0)));
}

struct AttentiveCell : BH_Match3BoardPiece {
    void NearbyMatchDetected(MatchRuleBase&, const TileList&) override { ++matches; }
    int matches = 0;
};

TEST_F(PieceTest, AMatchBesideACellIsToldToItOnce) {
    AddCell<AttentiveCell>('a', 'G');
    AddCell<AttentiveCell>('b', 'B');
    Show("Rb / Ra / _. / b.");
    auto matchesAt = [&](int row, int column) { return dynamic_cast<AttentiveCell&>(Piece(row, column)).matches; };
    MatchRuleBase::OnMatchRuleRaised.Raise(game.Add<MatchRuleBase>(), {&Tile(0, 0), &Tile(1, 0), &Tile(0, 1)});
    EXPECT_EQ(matchesAt(1, 1), 1);
    EXPECT_EQ(matchesAt(0, 1), 1);
    EXPECT_EQ(matchesAt(3, 0), 0);    // its link leads to the match, but across a gap
}

TEST_F(PieceTest, ASpecialMayStandOnlyWhereItHidesNothing) {
    struct Case {
        BoardPieceType cell;
        int health;
        bool allowed;
    };
    Show("R");
    for (auto [cell, health, allowed] : {Case{BoardPieceType::BORDER, 2, false},
                                         {BoardPieceType::BORDER, 1, true},
                                         {BoardPieceType::DEFAULT, 2, true}}) {
        Piece(0, 0).boardPieceType = cell;
        Tile(0, 0).health = health;
        EXPECT_EQ(Piece(0, 0).AllowSpawnTile(), allowed);
    }
}

TEST_F(PieceTest, SpawnersRestWhileTheirCellIsLockedAndEndWithIt) {
    spawnersOnTop = true;
    Show("RG");
    auto& piece = Piece(0, 0);
    piece.Lock();
    EXPECT_FALSE(piece.tileSpawner->IsEnabled());
    piece.Unlock();
    EXPECT_TRUE(piece.tileSpawner->IsEnabled());
    piece.IsEmpty(true);
    EXPECT_FALSE(piece.IsTileSpawner());
    EXPECT_EQ(logic->TileSpawners.size(), 1u);
}

TEST_F(PieceTest, RepairsASpawnerThatIsOnlyHalfConfigured) {
    AddCell('m', '.', [](Match3BoardPiece& piece) { piece.IsTileSpawner(true); });
    AddCell('n', '.', [](Match3BoardPiece& piece) { piece.Host().Add<TileSpawnerBehaviour>(); });
    Show("mn");
    EXPECT_TRUE(Piece(0, 0).tileSpawner);
    EXPECT_FALSE(Piece(0, 1).tileSpawner);
    EXPECT_TRUE(Logged(LogLevel::Error, "[0,0] Cell marked as tile spawner but hasn't"));
    EXPECT_TRUE(Logged(LogLevel::Error, "[0,1] Cell not marked as tile spawner but has"));
}

TEST_F(PieceTest, DropsATileThatHasMovedAwayUnnoticed) {
    Show("R.");
    Piece(0, 1).SetTile(&Tile(0, 0));
    process.RunFrame(0.1);
    EXPECT_EQ(Text(), ".R");
    EXPECT_TRUE(Logged(LogLevel::Warning, "[BH_Match3BoardPiece] Tile boardPiece incoherence"));
}

TEST_F(PieceTest, TakesOverWhatAnotherCellIs) {
    AddCell('b', 'B', [](Match3BoardPiece& piece) {
        piece.boardPieceType = BoardPieceType::JAIL;
        piece.health = 3;
        piece.Host().AddChild("grass");
    });
    Show("bG");
    Piece(0, 1).Host().AddChild("stones");
    Piece(0, 1).InitWith(&Piece(0, 0));
    EXPECT_EQ(Piece(0, 1).boardPieceType, BoardPieceType::JAIL);
    EXPECT_EQ(Piece(0, 1).health, 3);
    EXPECT_EQ(Piece(0, 1).UnformattedName(), "Cell");
    EXPECT_TRUE(Piece(0, 1).Host().FindChild("grass"));
    EXPECT_FALSE(Piece(0, 1).Host().FindChild("stones"));
    Piece(0, 1).TileRef(nullptr);
}

}    // namespace game
