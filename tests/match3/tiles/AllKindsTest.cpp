#include "content/board/Tiles.h"
#include "engine/base/Random.h"
#include "match3/board/BH_LayeredBoardPiece.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/setup/TemplateSets.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {

// The game's own tiles, thrown together.
struct AllKindsTest : PlayFixture {
    AllKindsTest() {
        RegisterTiles();
        AddFinder();
        AddCell<BH_LayeredBoardPiece>('L', '.', [](Match3BoardPiece& piece) {
            piece.boardPieceType = BoardPieceType::LAYER;
            piece.health = 3;
        });
    }

    static int Any(int count) { return The<Random>().Range(0, count); }

    void ShowAnything() {
        std::string text;
        for (int cell = 0; cell < 56; ++cell) {
            if (cell && cell % 8 == 0) text += '/';
            text += ".....L#_"[Any(8)];
        }
        auto& board = AddBoard(text);
        auto& table = board.Host().Need<BoardDataProvider>().tilesData;
        table.clear();
        for (SceneObject* prefab : The<DataAssets>().Load<TileSet>("catalogue/board/tiles.json").prefabs)
            table.push_back({prefab->Find<DefaultTile>(), 1});
        for (auto* piece : board.Host().FindAllBelow<Match3BoardPiece>(Include::All)) {
            auto& tile = *table[Any(2) ? Any(6) : Any(static_cast<int>(table.size()))].tile;
            if (!piece->IsEmpty()) piece->initialTileSpawnRule.ruleEntries = {RuleEntry(tile.TileType, tile.color)};
            piece->allowTileDestroy = Any(10) > 0;
        }
        board.Host().Add<BH_TileExpansionController>().tileToExpandGameObject = Template("Tiles/EXPANSIVE_TILE");
        Play(board);
    }

    void DoAnything() {
        auto* tile = Piece(Any(7), Any(8)).Tile();
        if (!tile) return;
        switch (Any(4)) {
        case 0: return tile->DestroyTile(logic, Any(2), Any(2));
        case 1: return service.CanTapTile(tile) ? tile->RaiseEventTileTap() : void();
        default: service.TryToMoveTileFromInput(tile, static_cast<TileMoveDirection>(Any(4)));
        }
    }
};

TEST_F(AllKindsTest, ComeToRestWhateverHitsThem) {
    for (int round = 0; round < 30; ++round) {
        The<Random>().Seed(round);
        ShowAnything();
        while (Logged(LogLevel::Error, "Multiboardpiece tile")) {}    // they don't always fit
        for (int i = 0; i < 60; ++i) {
            DoAnything();
            RunFrames(Any(12));
        }
        RunUntilSettled();
        ExpectSound();
        if (HasFailure()) FAIL() << "round " << round;
    }
}

}    // namespace game
