#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/BH_LayeredMultiBoardPiece.h"
#include "match3/board/tiles/BH_CollectibleContainer.h"
#include "match3/engine/matches/MatchRulePoints.h"
#include "match3/presentation/board/BH_LayeredBoardPieceView.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

// "L" is a layered cell under a red tile, and "l" an empty one.
struct LayeredCellTest : BoardFixture {
    void AddLayeredCells(Prepare prepare) {
        auto full = [prepare](Match3BoardPiece& piece) {
            piece.boardPieceType = BoardPieceType::LAYER;
            piece.health = 3;
            if (prepare) prepare(piece);
        };
        AddCell<BH_LayeredBoardPiece>('L', 'R', full);
        AddCell<BH_LayeredBoardPiece>('l', '.', full);
    }

    void DestroyNewTile(TileType type, TileColorType color = TileColorType::None) {
        auto& tile = *logic->CurrentBoardData->BoardRenderer()->SpawnSpecificTileAt({0, 0}, type, color);
        tile.DestroyTile(&tile);
        RunUntilSettled();
    }

    std::vector<int> layers;
    Connection events = LayeredBoardPiece::OnBoardPieceLayerDestroyed.Subscribe(
        [this](LayeredBoardPiece&, int health) { layers.push_back(health); });
};

TEST_F(LayeredCellTest, LosesALayerForEachTileThatThePlayerClears) {
    AddLayeredCells({});
    AddTile<BH_DefaultTile>('c', TileType::COLLECTIBLE);
    AddTile<BH_DefaultTile>('d', TileType::DROPPER);
    AddTile<BH_LayeredTile>('i', TileType::LAYERED_CHAIN_TILE);
    AddTile<BH_CollectibleContainer>('j', TileType::COLLECTIBLE_CONTAINER);
    Show("l");
    int destroyed = 0;
    auto told = Match3BoardPiece::OnTileDestroyed.Subscribe([&](Match3BoardPiece&, DefaultTile&) { ++destroyed; });
    for (auto type :
         {TileType::COLLECTIBLE, TileType::DROPPER, TileType::LAYERED_CHAIN_TILE, TileType::COLLECTIBLE_CONTAINER})
        DestroyNewTile(type);
    EXPECT_THAT(layers, testing::IsEmpty());
    EXPECT_EQ(destroyed, 4);
    DestroyNewTile(TileType::SPECIAL_ROW);
    for (int i = 0; i < 2; ++i) DestroyNewTile(TileType::NORMAL, TileColorType::Red);
    EXPECT_THAT(layers, testing::ElementsAre(2, 1));
}

TEST_F(LayeredCellTest, OneHitAtATime) {
    struct SlowView : View {
        void Hit(End endCallback) override { end = std::move(endCallback); }
        End end;
    };
    AddLayeredCells([](Match3BoardPiece& piece) { piece.Host().AddChild("View").Add<SlowView>(); });
    Show("l");
    auto& cell = dynamic_cast<LayeredBoardPiece&>(Piece(0, 0));
    cell.ElementIsAffectedByEffect();
    cell.ElementIsAffectedByEffect();
    EXPECT_THAT(layers, testing::ElementsAre(2));
    dynamic_cast<SlowView&>(*cell.view).end(*cell.view);
    cell.ElementIsAffectedByEffect();
    EXPECT_THAT(layers, testing::ElementsAre(2, 1));
}

TEST_F(LayeredCellTest, MayAskForMatchesOfItsColourBesideIt) {
    AddLayeredCells([](Match3BoardPiece& piece) {
        auto& layered = dynamic_cast<LayeredBoardPiece&>(piece);
        layered.DestroyLayerOnNearbyMatch = layered.CheckColorOnDestroy = true;
        layered.LayerColor = TileColorType::Blue;
    });
    AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).isDestructibleWithNearbyMatches = true;
    Show("BLG");
    auto& rule = game.Add<MatchRulePoints>();
    rule.RaiseMatchActions({&Tile(0, 2)}, false);
    EXPECT_THAT(layers, testing::IsEmpty());
    rule.RaiseMatchActions({&Tile(0, 0)}, false);
    EXPECT_THAT(layers, testing::ElementsAre(2));
    EXPECT_FALSE(Tile(0, 1).isBeingDestroyed);    // it isn't told
}

TEST_F(LayeredCellTest, AnAreaCountsTheLayersOfAllItsCells) {
    BH_MultiBoardPiecesSchemesList shapes;
    shapes.multiBoardPiecesSchemesList = {{PiecesDimensions::_1x2, 1, 2, {}, 4}};
    for (auto [letter, isMaster] : {std::pair{'M', true}, {'m', false}})
        AddCell<BH_LayeredMultiBoardPiece>(letter, '.', [&, isMaster](Match3BoardPiece& piece) {
            auto& area = dynamic_cast<BH_LayeredMultiBoardPiece&>(piece);
            area.health = 2;
            area.multiBoardPiecesSchemesList = &shapes;
            area.piecesDimensions = PiecesDimensions::_1x2;
            area.isBoardPieceMaster = isMaster;
            auto& view = piece.Host().AddChild("View").Add<BH_LayeredMultiBoardPieceView>();
            view.boneSpriteRenderer = &view.Host().Add<SpriteRenderer>();
        });
    Show("Mm");
    EXPECT_EQ(Piece(0, 0).health, 4);
    dynamic_cast<LayeredBoardPiece&>(Piece(0, 1)).ElementIsAffectedByEffect();
    EXPECT_EQ(Piece(0, 0).health, 3);
    EXPECT_EQ(Piece(0, 1).health, 1);
    EXPECT_THAT(layers, testing::ElementsAre(1));
}

// Each board of a level prepares its cells when it comes into play.
TEST_F(LayeredCellTest, PortalsOpenOnEveryBoard) {
    auto addBoard = [this] {
        auto& board = AddBoard("R. / .#");
        auto pieces = board.Host().FindAllBelow<Match3BoardPiece>(Include::All);
        pieces[0]->portalToBoardPiece = pieces[1];
        return &board;
    };
    auto *first = addBoard(), *second = addBoard();
    for (auto* board : {first, second}) {
        Play(*board);
        process.RunFrame(1 / 60.0);
        EXPECT_EQ(Piece(0, 0).Bottom(), &Piece(0, 1));
        EXPECT_EQ(Piece(0, 1).portalFromBoardPiece.Get(), &Piece(0, 0));
    }
}

}    // namespace
}    // namespace game
