#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/Tiles.h"
#include "level/LevelDataSO.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/setup/TemplateSets.h"
#include "match3/presentation/effects/EffectsController.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

// One level with every template of a tile and a cell. Tiles stand so far apart that the largest have room.
struct EveryKindTest : PlayFixture {
    static constexpr int room = 3, tilesInRow = 10, columns = room * tilesInRow;

    EveryKindTest() {
        RegisterBoard();
        RegisterTiles();
        RegisterEffects();
        RegisterGoalsAndLimits();
        AddFinder();
        ControllerManager::Instance()->controllers.emplace_back(&game.Add<EffectsController>());
        ControllerManager::Instance()->LoadControllers();
    }

    static BoardCoord PlaceOf(int tile) { return {tile / tilesInRow * room, tile % tilesInRow * room}; }

    std::string LevelText() const {
        LevelDataSO level;
        level.id = "Every kind";
        auto& board = level.boardDatas.emplace_back();
        board.id = "Board";
        board.databaseSetup.emplace();
        board.configLevel.emplace();
        int rows = PlaceOf(static_cast<int>(tiles.size())).Row + room + 1;
        board.boardSetup = BoardSetupInfo{.rows = rows, .columns = columns, .visibleRows = rows};
        board.boardPieces.emplace();
        for (int cell = 0; cell < rows * columns; ++cell) {
            auto& record = board.boardPieces->emplace_back(std::make_unique<BoardPieceSO>());
            record->id = "Cell";
            record->row = cell / columns;
            record->col = cell % columns;
            record->health = 1;
            record->allowTileFalling = record->allowTileDestroy = record->autoDetermineLinks = true;
            record->initialTileSpawnRule.emplace();
        }
        for (int i = 0; SceneObject * prefab : tiles) {
            auto& tile = prefab->Need<DefaultTile>();
            auto at = PlaceOf(i++);
            board.tilesData.push_back({prefab->name, tile.TileType == TileType::NORMAL ? 1.0f : 0.0f, -1, -1});
            (*board.boardPieces)[at.Row * columns + at.Col]->initialTileSpawnRule->ruleEntries.push_back(
                {.spawnType = tile.TileType, .spawnColor = tile.color, .randomType = false, .randomColor = false});
        }
        for (int column = 0; auto* id : cells) {
            auto& record = *(*board.boardPieces)[(rows - 1) * columns + column++];
            record.id = std::string(id);
            record.type = column == 1 ? BoardPieceType::DEFAULT : BoardPieceType::LAYER;
            record.health = 2;
        }
        return WriteJson(Write(level));
    }

    static SceneObject& Load(const std::string& text) {
        return *LevelGameObjectSerializer::DeserializeLevelDataToGameObjectFromStringText(text, "Every kind");
    }
    static std::string TextOf(const SceneObject& level) {
        return WriteJson(Write(LevelGameObjectSerializer::SerializeLevelDataFromGameObject(level)));
    }

    std::vector<Template> tiles = The<DataAssets>().Load<TileSet>("catalogue/board/tiles.json").prefabs;
    // The last one belongs to the treasure beside it.
    static constexpr const char* cells[] = {"Cell",         "Grass",        "Treasure_1x1",
                                            "Treasure_2x1", "Treasure_2x2", "Treasure_2x3",
                                            "Treasure_3x2", "Treasure_1x2", "Buried"};
};

TEST_F(EveryKindTest, StandsWhereTheLevelPutsItAndCanBePlayed) {
    auto& level = Load(LevelText());
    auto written = TextOf(level);
    auto& again = Load(written);
    EXPECT_EQ(TextOf(again), written);
    again.DestroyNow();

    auto& board = *level.FindBelow<BoardData>();
    Play(board);
    for (int i = 0; SceneObject * prefab : tiles) {
        auto* tile = board[PlaceOf(i++)]->Tile();
        ASSERT_TRUE(tile) << prefab->name;
        EXPECT_EQ(tile->Host().name, prefab->name);
    }
    for (int column = 0; auto* id : cells) EXPECT_EQ((board[board.numRows - 1, column++])->UnformattedName(), id);

    for (int round = 0; round < 3; ++round) {
        RunUntilSettled();
        ExpectSound();
        for (auto* piece : board.GetAllPieces(true))
            if (piece->Tile()) piece->Tile()->DestroyTile(logic);
    }
}

}    // namespace
}    // namespace game
