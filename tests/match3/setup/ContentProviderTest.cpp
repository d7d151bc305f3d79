#include "match3/board/setup/TemplateSets.h"
#include "match3/board/setup/TileProvider.h"
#include "tests/match3/BoardFixture.h"

#include <limits>

namespace game {
namespace {

using testing::ElementsAre;
using testing::Optional;
using enum TileColorType;

constexpr int unlimited = std::numeric_limits<int>::max();

// A board whose tile table the test fills itself.
class ContentProvider : public BoardFixture {
protected:
    ContentProvider() : provider(*Show("R").Provider) { provider.tilesData.clear(); }

    DefaultTile& AddRow(TileType type, TileColorType color, float probability = 1, int inBoard = -1, int total = -1) {
        char letter = static_cast<char>('a' + provider.tilesData.size());
        auto& tile = AddTile<BH_DefaultTile>(letter, type, color);
        provider.tilesData.push_back({&tile, probability, inBoard, total});
        return tile;
    }

    BoardDataProvider& provider;
};

TEST_F(ContentProvider, LimitsOfTheWholeLevelAlsoHoldOnTheBoard) {
    struct Case {
        int inBoard, total;
        int ofColor, onBoardOfColor, ofTile, onBoardOfTile;
    };
    for (auto& expected : {Case{-1, 5, 5, 5, 5, 5}, Case{-1, -1, unlimited, unlimited, unlimited, unlimited},
                           Case{3, 10, 3, 3, 10, 3}, Case{4, -1, unlimited, 4, unlimited, 4}}) {
        provider.tilesData.clear();
        auto& tile = AddRow(TileType::NORMAL, Red, 1, expected.inBoard, expected.total);
        provider.InitComponent();
        EXPECT_EQ(provider.GetMaxAppearancesOfColor(Red), expected.ofColor);
        EXPECT_EQ(provider.GetMaxAppearancesOnBoardOfColor(Red), expected.onBoardOfColor);
        EXPECT_EQ(provider.GetMaxAppearancesOfTile(tile), expected.ofTile);
        EXPECT_EQ(provider.GetMaxAppearancesOnBoardOfTile(tile), expected.onBoardOfTile);
    }
}

TEST_F(ContentProvider, ATileIsMadeOfTheFirstTemplateOfExactlyItsKindAndColour) {
    AddRow(TileType::NORMAL, Blue);
    AddRow(TileType::NORMAL, Red).health = 7;
    AddRow(TileType::NORMAL, Red).health = 8;
    provider.InitComponent();
    auto* tile = provider.GetTile(TileType::NORMAL, Red);
    EXPECT_EQ(tile->health, 7);
    EXPECT_EQ(tile->typeID, 1);
    EXPECT_EQ(tile->LocalPosition(), Vector3(1000, 1000, 1000));
    EXPECT_EQ(provider.GetTile(TileType::NORMAL, None), nullptr);
    EXPECT_EQ(provider.GetTile(TileType::BALLOON, Red), nullptr);
    EXPECT_EQ(provider.GetTile<DestructibleComboTile>(TileType::NORMAL, Red), nullptr);
}

TEST_F(ContentProvider, ColoursInPlayStandInTheOrderOfTheTable) {
    EXPECT_EQ(provider.GetPredominantColor(), TileColorType::Count);
    EXPECT_EQ(provider.GetRandomColor(), None);
    AddRow(TileType::SPECIAL_BOMB, None);
    AddRow(TileType::NORMAL, Red, 1, -1, 5);
    AddRow(TileType::NORMAL, Blue, 1, -1, 5);
    AddRow(TileType::BALLOON, Red);
    AddRow(TileType::NORMAL, Green, 1, -1, 2);
    provider.InitComponent();
    EXPECT_THAT(provider.GetAvailableColors(false), ElementsAre(Red, Blue, Green));
    EXPECT_THAT(provider.GetAvailableColors(true), ElementsAre(Red));
    EXPECT_EQ(provider.GetIndexOfColor(Green), 2);
    EXPECT_FALSE(provider.IsColorAvailable(None));
    EXPECT_EQ(provider.GetPredominantColor(), Blue) << "of two equal ones it is the later";
}

TEST_F(ContentProvider, GroupsThatHaveNoColourYetAreLeftOut) {
    provider.tileGroups = {{1, Red}, {4, Blue}};
    EXPECT_EQ(provider.GetColorsForGroups({}), std::nullopt);
    EXPECT_THAT(provider.GetColorsForGroups({4, 2, 1, 4}), Optional(ElementsAre(Blue, Red, Blue)));
    EXPECT_THAT(provider.GetColorsForGroups({2}), Optional(ElementsAre()));
}

TEST_F(ContentProvider, ARandomTemplateAvoidsColoursWhileItCan) {
    auto& red = AddRow(TileType::NORMAL, Red);
    auto& blue = AddRow(TileType::NORMAL, Blue);
    AddRow(TileType::NORMAL, Green, 0);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(provider.GetRandomTilePrefabWithNonZeroProbability({Red}), &blue);
    EXPECT_THAT(provider.GetRandomTilePrefabWithNonZeroProbability({Red, Blue}), testing::AnyOf(&red, &blue));
    EXPECT_EQ(provider.GetRandomTilePrefabOfColor(Blue), &blue);
    EXPECT_EQ(blue.typeID, 1);
    EXPECT_EQ(provider.GetRandomTilePrefabOfType(TileType::BALLOON), nullptr);
}

// ---- Template sets

class TemplateSets : public BoardFixture {
protected:
    template<class T> Template Register(const std::string& name, std::function<void(T&)> prepare = {}) {
        The<Templates>().Register("Sets/" + name, [=](SceneObject& root) {
            auto& added = root.Add<T>();
            if (prepare) prepare(added);
        });
        return Template("Sets/" + name);
    }
};

TEST_F(TemplateSets, ACellIsKnownByTheNameWithinItsOwn) {
    BoardPieceSet set;
    SceneObject cell("[3,4] Grass (Clone)"), other("[3,4] Something");
    cell.Add<Match3BoardPiece>();
    EXPECT_EQ(set.GetPrefabId(cell), "");
    set.prefabs = {Register<BH_Match3BoardPiece>("Cell"), Register<Match3BoardPiece>("Grass")};
    EXPECT_EQ(set.GetPrefabId(cell), "Grass");
    EXPECT_EQ(set.GetPrefabId(other), "") << "it is no cell";
    other.Add<BH_Match3BoardPiece>();
    EXPECT_EQ(set.GetPrefabId(other), "BH_Match3BoardPiece");
}

TEST_F(TemplateSets, TilesAreFoundByKindAndColour) {
    TileSet set;
    EXPECT_EQ(set.GetPrefabByTypeAndColor(TileType::NORMAL, Red, false), nullptr);
    set.prefabs = {Register<BH_DefaultTile>("Red", [](auto& tile) { tile.color = Red; }),
                   Register<BH_DefaultTile>("Blue", [](auto& tile) { tile.color = Blue; })};
    auto* red = set.GetPrefabByName<DefaultTile>("Red");
    EXPECT_EQ(set.GetPrefabByTypeAndColor(TileType::NORMAL, Blue, false), set.GetPrefabByName<DefaultTile>("Blue"));
    EXPECT_EQ(set.GetPrefabByTypeAndColor(TileType::NORMAL, None, true), red);
    EXPECT_EQ(set.GetPrefabByTypeAndColor(TileType::NORMAL, None, false), nullptr);
    EXPECT_EQ(set.GetPrefabByTypeAndColor(TileType::BALLOON, None, true), nullptr);

    auto& provider = The<Scenes>().Add("Tiles").Add<TileProvider>();
    provider.tilesPrefabs = set.prefabs;
    EXPECT_EQ(provider.GetTile(TileType::NORMAL, Red)->color, Red);
    EXPECT_EQ(provider.GetTile(TileType::BALLOON, Red), nullptr);
    EXPECT_TRUE(Logged(LogLevel::Error, "tile type BALLOON and color Red not found"));
}

}    // namespace
}    // namespace game
