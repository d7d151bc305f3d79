#include "content/board/MatchRules.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"
#include "match3/board/BH_Match3BoardPiece.h"
#include "match3/board/BoardData.h"
#include "match3/board/play/BH_Move.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/BH_DefaultTile.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

#include <benchmark/benchmark.h>

namespace game {

// A board of nine by nine tiles in five colours.
struct FullBoard {
    FullBoard() {
        The<Random>().Seed(1);
        auto& object = The<Scenes>().Add("Board");
        board = &object.Add<BoardData>();
        object.Add<Match3BoardRenderer>().useDefaultConfiguration = false;
        object.Add<ConfigLevel>().CombosEnabled = true;
        object.Need<ConfigLevel>().EnableBorders = false;
        object.Add<ProbabilisticBoardController>();
        object.Add<BoardDataProvider>();
        board->numRows = board->numColumns = 9;
        for (int row = 0; row < 9; ++row)
            for (int column = 0; column < 9; ++column)
                object.AddChild(BoardCoord{row, column}.FormatName("Cell")).Add<BH_Match3BoardPiece>();
        game.Add<Match3BoardGameLogic>().CurrentBoardData = board;
        board->InitComponent();

        for (auto* piece : board->GetAllPieces(false)) {
            auto& tile = object.AddChild("Tile").Add<BH_DefaultTile>();
            tile.Host().Add<BH_Move>();
            tile.InitComponent(false);
            piece->Tile(&tile);
            Colour(tile);
        }
    }

    static void Colour(DefaultTile& tile) { tile.color = static_cast<TileColorType>(The<Random>().Range(1, 6)); }

    // Colours all matches anew until there is none.
    void RemoveMatches() {
        while (finder.FindMatches(true))
            for (auto& match : finder.matchAdvancedData) Colour(*match.tiles.front());
    }

    Process process;
    SceneObject& game = The<Scenes>().Add("Game");
    MatchesFinderByTiles& finder = AddMatchesFinder(game);
    BoardData* board;
};

static void SearchBoardAtRest(benchmark::State& state) {
    FullBoard full;
    full.RemoveMatches();
    for (auto _ : state) full.finder.FindMatches(true);
}
BENCHMARK(SearchBoardAtRest)->Unit(benchmark::kMicrosecond);

static void SearchBoardWithMatches(benchmark::State& state) {
    FullBoard full;
    for (auto _ : state) full.finder.FindMatches(true);
    state.counters["matches"] = static_cast<double>(full.finder.matchAdvancedData.size());
}
BENCHMARK(SearchBoardWithMatches)->Unit(benchmark::kMicrosecond);

static void SearchPossibleMoves(benchmark::State& state) {
    FullBoard full;
    full.RemoveMatches();
    for (auto _ : state) full.finder.FindPossibleMatches();
}
BENCHMARK(SearchPossibleMoves)->Unit(benchmark::kMicrosecond);

}    // namespace game
