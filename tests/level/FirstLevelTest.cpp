#include "engine/base/DataAssets.h"
#include "level/LevelDataSO.h"
#include "level/LevelGameObjectSerializer.h"
#include "tests/level/LevelContent.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

struct FirstLevelTest : BoardFixture {
    LevelContent content;
};

TEST_F(FirstLevelTest, IsReadyToPlayAndCanBeWrittenAgain) {
    auto* level = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText(
        ReadAsset("levels/L001.json").value(), "L001");
    ASSERT_TRUE(level);
    EXPECT_TRUE(log.lines.empty());
    auto& board = *level->FindBelow<BoardData>();
    Play(board);

    auto pieces = board.GetAllPieces(false);
    ASSERT_EQ(pieces.size(), 64u);
    EXPECT_EQ(Piece(2, 3).Host().name, "[2,3] Cell");
    for (auto* piece : pieces) {
        ASSERT_TRUE(piece->Tile()) << piece->Host().name;
        EXPECT_EQ(piece->Tile()->TileType, TileType::NORMAL);
    }
    EXPECT_EQ(board.Spawners().size(), 8u);
    EXPECT_EQ(board.LoseCondition()->GetLoseCondLeft(), 25);
    EXPECT_EQ(board.WinCondition()->GetObjectivesLeft(), 20);

    // The tiles in play don't belong to the level.
    auto record = LevelGameObjectSerializer::SerializeBoardDataFromGameObject(board.Host());
    for (auto& cell : *record.boardPieces) EXPECT_TRUE(cell->initialTileSpawnRule->ruleEntries.at(0).randomColor);
}

}    // namespace
}    // namespace game
