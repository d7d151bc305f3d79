#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Templates.h"
#include "match3/board/BH_LayeredBoardPiece.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/tiles/BH_CollectibleContainer.h"
#include "match3/board/tiles/BH_CollectibleTile.h"
#include "match3/board/tiles/BH_LayeredRandomIce.h"
#include "match3/board/tiles/BH_MultiBoardPieceCollectibleContainer.h"
#include "match3/engine/matches/MatchRulePoints.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"
#include "match3/presentation/views/BH_ChainLayeredTileView.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

struct LayeredTilesTest : BoardFixture {
    LayeredTilesTest() {
        for (auto color : {TileColorType::Red, TileColorType::Blue, TileColorType::Green})
            Register("Test/" + std::string(NameOf(color)), TileType::NORMAL, color);
        Register("Test/Cookie", TileType::COLLECTIBLE_FROM_CONTAINER, TileColorType::None);
        AddTile<BH_CollectibleTile>('k', TileType::COLLECTIBLE_FROM_CONTAINER);
    }
    static void Register(std::string path, TileType type, TileColorType color) {
        The<Templates>().Register(path, [=](SceneObject& root) {
            auto& tile = root.Add<BH_DefaultTile>();
            tile.TileType = type;
            tile.color = color;
        });
    }

    template<class T = BH_LayeredTile> T& AddIce(char letter, int health, std::string inside, TileType type) {
        auto& ice = AddTile<T>(letter, type);
        ice.health = health;
        ice.tilePrefabAfterLiberation = Template(inside);
        ice.isDestructibleWithNearbyDestruction = true;
        auto& view = ice.Host().AddChild("View").template Add<BH_ChainLayeredTileView>();
        view.waitForHitDestroy = 0;
        for (int i = 0; i < 3; ++i) view.layerElementsList.push_back({&view.Host().AddChild("layer")});
        return ice;
    }
    BH_LayeredTile& AddIce(int health = 3) { return AddIce('i', health, "Test/Blue", TileType::LAYERED_FOOD_TILE); }

    void Hit(int row, int column) {
        Tile(row, column).DestroyTile(logic);
        RunUntilSettled();
    }
};

TEST_F(LayeredTilesTest, HitsTakeOffTheLayersAndThenFreeTheTileInside) {
    AddIce();
    AddCell('x', 'i', [](Match3BoardPiece& piece) { piece.allowTileDestroy = false; });
    std::vector<int> layers;
    auto events = LayeredTile::OnTileLayerDestroyed.Subscribe([&](LayeredTile&, int left) { layers.push_back(left); });
    for (auto text : {"i", "x"}) {    // the second cell keeps its tiles, but not the empty ice
        Show(text);
        Ref ice = &Tile(0, 0);
        EXPECT_EQ(std::ranges::count_if(ice->view->Host().Children(), &SceneObject::IsActive), 2);
        Hit(0, 0);
        EXPECT_EQ(Text(), "i");
        Hit(0, 0);
        EXPECT_EQ(Text(), "B");
        EXPECT_FALSE(ice);
        EXPECT_EQ(Tile(0, 0).BoardPiece(), &Piece(0, 0));
    }
    EXPECT_THAT(layers, testing::ElementsAre(2, 1, 2, 1));
}

TEST_F(LayeredTilesTest, BrokenIceLeavesTheRulesOfItsCellAsTheLevelHasThem) {
    AddIce(2);
    AddCell<BH_LayeredBoardPiece>('x', 'i', [](Match3BoardPiece& piece) {
        piece.health = 2;
        dynamic_cast<LayeredBoardPiece&>(piece).DestroyLayerOnDestroyTile = false;
    });
    Show("x");
    for (auto text : {"B", "."}) {
        Hit(0, 0);
        EXPECT_EQ(Text(), text);
        EXPECT_EQ(Piece(0, 0).health, 2);
    }
}

TEST_F(LayeredTilesTest, AnEmptyCoverIsFreedAtTheStartOfItsBoard) {
    AddIce(1);
    for (int board = 0; board < 2; ++board) {
        Show("iR");
        RunUntilSettled();
        EXPECT_EQ(Text(), "BR");
    }
}

struct Airplane : TargetTravellerElementEffect {
    void Init(bool, AbstractDestroyElementEffect*) override {}
    void SearchAndTravelToTarget(Match3BoardPiece*) override {}
};

TEST_F(LayeredTilesTest, BreaksWhenAPlayedTileGoesBesideIt) {
    AddIce();
    AddTile<BH_DefaultTile>('s', TileType::SPECIAL_BLOCKER);
    auto& airplane = game.Add<Airplane>();
    struct Case {
        std::string board;
        BoardCoord destroyed;
        Component* source;
        int health;
    };
    for (auto& [board, destroyed, source, health] :
         {Case{"iR", {0, 1}, logic, 2}, Case{"i2", {0, 1}, logic, 2}, Case{"is", {0, 1}, logic, 3},
          Case{"iG/GR", {1, 1}, logic, 3}, Case{"i/_/R", {2, 0}, logic, 2}, Case{"iR", {0, 1}, &airplane, 3}}) {
        Show(board);
        Tile(destroyed.Row, destroyed.Col).DestroyTile(source);
        EXPECT_EQ(Tile(0, 0).health, health) << board << " by " << source->Host().name;
    }
    Show("iR");
    for (int column : {0, 1}) Piece(0, column).Retain(logic);    // both in one effect
    Tile(0, 1).DestroyTile(logic);
    EXPECT_EQ(Tile(0, 0).health, 3);
}

TEST_F(LayeredTilesTest, RandomIceHoldsAColourThatTheLevelSpawns) {
    auto& ice = AddIce<BH_LayeredRandomIce>('i', 2, "", TileType::LAYERED_FOOD_TILE);
    for (auto color : {TileColorType::Red, TileColorType::Blue, TileColorType::Green})
        ice.prefabsForLiberation.push_back({Template("Test/" + std::string(NameOf(color))), {}, color});
    std::string found;
    for (int i = 0; i < 20; ++i) {
        auto& board = AddBoard("i");
        for (auto& row : board.Host().Need<BoardDataProvider>().tilesData)
            if (row.tile->color == TileColorType::Green) row.probability = 0;
        Play(board);
        process.RunFrame(1 / 60.0);
        Hit(0, 0);
        if (!found.contains(Text())) found += Text();
    }
    EXPECT_THAT(found, testing::AnyOf("RB", "BR"));
}

// ---- Containers

struct Released {
    std::vector<Vector3> places;
    Connection events = Match3BoardElement::OnStartElementDestroy.Subscribe([this](Match3BoardElement& element) {
        if (dynamic_cast<BH_CollectibleTile*>(&element)) places.push_back(element.Host().Position());
    });
};

TEST_F(LayeredTilesTest, AJarGivesAwayItsCookies) {
    AddIce<BH_CollectibleContainer>('j', 3, "Test/Cookie", TileType::COLLECTIBLE_CONTAINER);
    Show("j");
    Released released;
    std::vector<std::size_t> counts;
    for (int hit = 0; hit < 3; ++hit) {
        Hit(0, 0);
        counts.push_back(released.places.size());
    }
    EXPECT_THAT(counts, testing::ElementsAre(2, 4, 5));    // its view counts the end of a hit as well
    EXPECT_EQ(Text(), ".");
}

// ---- Over several cells

struct MultiCellTest : LayeredTilesTest {
    MultiCellTest() {
        shapes.multiBoardPiecesSchemesList = {{PiecesDimensions::_2x2, 2, 2, {}, 0}};
        Add<BH_MultiBoardPieceLayeredTile>('m', TileType::MULTIBOARDPIECE_BLOCKER_2x2, "");
        Add<BH_MultiBoardPieceCollectibleContainer>('t', TileType::MULTIBOARDPIECE_COLLECTIBLE_CONTAINER,
                                                    "Test/Cookie");
    }
    template<class T> void Add(char letter, TileType type, std::string inside) {
        auto& tile = AddIce<T>(letter, 4, inside, type);
        tile.isDestructibleWithNearbyDestruction = false;
        tile.multiBoardPiecesSchemesList = &shapes;
        tile.piecesDimensions = PiecesDimensions::_2x2;
    }
    BH_MultiBoardPiecesSchemesList shapes;
};

TEST_F(MultiCellTest, HitsAnywhereCountForTheWhole) {
    Show("RGB / RmG / GRB / BRG");
    EXPECT_EQ(Text(), "RGB / Rmm / Gmm / BRG");
    game.Add<MatchRulePoints>().RaiseMatchActions({&Tile(0, 0), &Tile(0, 1), &Tile(0, 2)}, false);
    EXPECT_EQ(Tile(1, 1).health, 2);    // for two cells beside the match
    Tile(2, 2).DestroyTile(logic, true);
    Tile(1, 2).DestroyTile(logic);
    RunUntilSettled();
    EXPECT_EQ(Text(), "RGB / R.. / G.. / BRG");
}

TEST_F(MultiCellTest, GoesAlsoFromCellsThatKeepTheirTiles) {
    AddCell('x', 'G', [](Match3BoardPiece& piece) { piece.allowTileDestroy = false; });
    Show("mx / xx");
    EXPECT_EQ(Text(), "mm / mm");
    Tile(0, 0).health = 1;
    Hit(1, 1);
    EXPECT_EQ(Text(), ".. / ..");
}

TEST_F(MultiCellTest, HasToFit) {
    Show("RR / mR / m.");
    EXPECT_EQ(Text(), "RR / mm / mm");
    EXPECT_TRUE(Logged(LogLevel::Error, "Multiboardpiece tiles OVERLAPPING!!! Position [2,0]"));
    EXPECT_TRUE(Logged(LogLevel::Error, "Multiboardpiece tile OUT OF BOARD!!!"));
}

TEST_F(MultiCellTest, ATrayGivesAwayEachToyFromItsPlace) {
    Show("tR / RR");
    auto& view = dynamic_cast<BH_ChainLayeredTileView&>(*Tile(0, 0).view);
    view.lastLayerOnLastHit = true;
    view.layerElementsList.push_back({&view.Host().AddChild("layer")});
    std::vector<Vector3> places{{5, 6, 0}, {6, 6, 0}, {5, 5, 0}, {6, 5, 0}};
    for (std::size_t i = 0; i < places.size(); ++i) view.layerElementsList[i].graphicLayer->Position(places[i]);
    Released released;
    for (int row : {1, 0, 1, 0}) Hit(row, 1);
    EXPECT_EQ(released.places, places);
    EXPECT_EQ(Text(), ".. / ..");
}

}    // namespace
}    // namespace game
