#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Tiles.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "level/LevelDataSO.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "tests/match3/BoardFixture.h"

#include <filesystem>

namespace game {
namespace {

// Levels with the game's own templates, on their way into play.
struct LevelInPlayTest : BoardFixture {
    LevelInPlayTest() {
        RegisterBoard();
        RegisterTiles();
        RegisterGoalsAndLimits();
    }
    static SceneObject* Load(const std::optional<std::string>& text, std::string_view name) {
        return LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText(text.value(), name);
    }
};

// Eight rows and columns, with spawners on top: 20 red tiles in 25 moves.
std::string PlainLevel() {
    std::string cells;
    for (int row = 0; row < 8; ++row)
        for (int column = 0; column < 8; ++column)
            cells += Format(R"({0}{"i":"Cell","h":1,"r":{1},"c":{2},"tf":true,"td":true,"l":true{3}})",
                            cells.empty() ? "" : ",", row, column, row == 0 ? R"(,"tsr":{"cp":true})" : "");
    return R"({"id":"Plain","bs":[{"id":"Board","ds":{},"bs":{"r":8,"c":8,"vr":8},"cl":{},"td":[
        {"n":"NORMAL_Blue","p":1.0,"mib":-1,"mit":-1},{"n":"NORMAL_Yellow","p":1.0,"mib":-1,"mit":-1},
        {"n":"NORMAL_Red","p":1.0,"mib":-1,"mit":-1},{"n":"NORMAL_Green","p":1.0,"mib":-1,"mit":-1}],
        "wc":{"$type":"Tilewick.Serialization.DestroyTileWinConditionSO, Game","i":"BH_RemoveTileWinCondition",
              "c":5,"min":20,"checkC":true},
        "lc":{"i":"MoveLoseCondition","ep":{"MaxMoves":25}},"bp":[)" +
           cells + "]}]}";
}

TEST_F(LevelInPlayTest, APlainLevelIsReadyAndCanBeWrittenAgain) {
    auto* level = Load(PlainLevel(), "Plain");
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

// Texts that tests/fuzz/LevelFuzz.cpp has found.
TEST_F(LevelInPlayTest, DamagedLevelsAreRefusedOrPlayed) {
    int played = 0;
    for (auto& file : std::filesystem::directory_iterator(std::filesystem::path(__FILE__).parent_path() / "damaged")) {
        auto name = file.path().filename().string();
        SCOPED_TRACE(name);
        auto* level = Load(ReadFile(file.path()), name);
        EXPECT_TRUE(log.HasPart(name + ": ")) << "the log doesn't name the file";
        for (auto* board : level ? level->FindAllBelow<BoardData>() : std::vector<BoardData*>()) {
            Play(*board);
            Run(0.5);
            for (auto* piece : board->GetAllPieces(false))
                if (auto* tile = piece->Tile()) EXPECT_EQ(tile->BoardPiece(), piece);
            ++played;
        }
        log.lines.clear();
    }
    EXPECT_GT(played, 0);
}

}    // namespace
}    // namespace game
