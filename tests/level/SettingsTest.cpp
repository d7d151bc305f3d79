#include "data/ProductInfo.h"
#include "engine/base/Files.h"
#include "match3/board/BH_LayeredMultiBoardPiece.h"
#include "match3/board/BoardPiecesBoardController.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "tests/level/AnyLevel.h"

namespace game {
namespace {

const auto testsFolder = std::filesystem::path(__FILE__).parent_path().parent_path();

// What a file sets beyond its records' own keys, on the game's own classes and templates.
TEST(SettingsTest, ReachControllersCellsTilesAndLimitsAndComeBackWhenWritten) {
    auto text = ReadFile(testsFolder / "fuzz/seeds/settings.json").value();
    for (auto* round : {"as it stands", "as it was written"}) {
        SCOPED_TRACE(round);
        {
            PlayedLevel level(text, 1, 1);
            auto& board = level.Board();
            auto& spreading = *board.Host().FindBelow<BH_TileExpansionController>();
            EXPECT_TRUE(spreading.randomBoardpieceExpand);
            EXPECT_EQ(spreading.timeToExpand, 0.25f);
            EXPECT_EQ(board.Host().FindBelow<BoardPiecesBoardController>()->boardPieces.size(), 1u);
            auto& treasure = dynamic_cast<BH_LayeredMultiBoardPiece&>(*(board[3, 0]));
            EXPECT_EQ(treasure.piecesDimensions, PiecesDimensions::_1x2);
            EXPECT_TRUE(treasure.isBoardPieceMaster);
            EXPECT_TRUE(dynamic_cast<BH_LayeredTile&>(*(board[2, 3])->Tile()).isDestructibleWithNearbyDestruction);
            EXPECT_EQ(board.LoseCondition()->GetLoseCondLeft(), 15);
            for (auto& line : level.log.lines) EXPECT_LT(line.level, LogLevel::Warning) << line.text;
        }
        using namespace LevelGameObjectSerializer;
        Process process;
        RegisterLevelContent();
        text =
            WriteJson(Write(SerializeLevelDataFromGameObject(*DeserializeLevelDataToGameObjectFromStringText(text))));
    }
}

// The texts from which tests/fuzz/LevelFuzz.cpp sets out, and those that it has found.
TEST(SettingsTest, NoTextBreaksTheGame) {
    for (auto* folder : {"fuzz/seeds", "level/damaged"})
        for (auto& file : std::filesystem::directory_iterator(testsFolder / folder)) {
            auto outcome = TryLevel(ReadFile(file.path()).value());
            EXPECT_EQ(outcome.fault, "") << file.path();
            if (std::string_view(folder) == "fuzz/seeds") EXPECT_TRUE(outcome.wasPlayed) << file.path();
        }
}

TEST(ProductsListTest, PassesOverAbsentEntries) {
    ProductInfo first, second;
    first.id = 7;
    second.unlocksAtLevel = first.unlocksAtLevel + 1;
    ProductsList list;
    list.products = {nullptr, &first, nullptr, &second};
    EXPECT_EQ(list.GetLastId(), 7);
    EXPECT_FALSE(list.CheckIfAnyElementHasSameUnlockLevelThanOther());
}

}    // namespace
}    // namespace game
