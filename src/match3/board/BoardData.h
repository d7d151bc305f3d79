#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/BoardCoord.h"
#include "match3/board/InfiniteModeInfo.h"
#include "match3/board/TileList.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace game {

class AbstractLoseCondition;
class AbstractWinCondition;
class BaseSet;
class BoardDataProvider;
class BoardPieceSet;
class ConfigLevel;
class Match3BoardElement;
class Match3BoardPiece;
class Match3BoardRenderer;
class ProbabilisticBoardController;
class TileSet;
class TileSpawnerBehaviour;
class TileSpawnRule;

// One playable board: its grid of cells, how far down it is in play, and what stands beside it on its object. A level
// plays one or more of them.
//
// Cells are visited row by row from the top, each row from the left. "In play" are the rows down to the bottom row.
class BoardData : public Component {
public:
    static inline Event<> OnBottomRowChanged;    // of any board

    void InitComponent();    // builds the board when it becomes the current one

    // A place outside the grid is an error; one without a cell is null.
    Match3BoardPiece* operator[](int row, int column) const { return Grid[Index(row, column)].Get(); }
    Match3BoardPiece* operator[](BoardCoord coord) const { return (*this)[coord.Row, coord.Col]; }
    void Put(BoardCoord coord, Match3BoardPiece* piece);    // tells the cell its board and place
    BoardCoord GetBoardPosition(int row, int column) const;
    bool IsValidCoord(int row, int col) const { return row >= 0 && col >= 0 && row <= bottomRow && col < numColumns; }

    int BottomRow() const { return bottomRow; }
    void BottomRow(int value);    // limited to the rows from NumVisibleRows - 1 to the board's last one

    using Action = std::function<void(Match3BoardPiece&)>;
    void ApplyActionToAll(const Action& action, bool takeCareOfBottomRow) const;
    void ApplyCancellableActionToAll(const std::function<bool(Match3BoardPiece&)>& goesOn,
                                     bool takeCareOfBottomRow) const;
    void ApplyActionToColumn(int columnIdx, const Action& action, bool takeCareOfBottomRow) const;
    void ApplyActionToRow(int rowIdx, const Action& action) const;    // nothing below the bottom row
    std::vector<Match3BoardPiece*> GetAllPieces(bool takeCareOfBottomRow) const;

    // Exchanges the tiles of two cells. If immediate they jump to their new places, else their movement takes them.
    void SwitchTiles(Match3BoardPiece& source, Match3BoardPiece& target, bool immediate);
    void SwitchTiles(DefaultTile& src, DefaultTile& dst, bool immediate);

    // The tiles on this board by the kind that each had when it was attached.
    const TileList& GetTilesByTileType(TileType type);
    void AddToTilesByType(DefaultTile* tile);
    void RemoveFromTilesByType(const DefaultTile* tile);

    // Components on this object or among its active children, each searched for until it has been found.
    AbstractWinCondition* WinCondition();
    AbstractLoseCondition* LoseCondition();
    game::ConfigLevel* ConfigLevel();
    Match3BoardRenderer* BoardRenderer();
    game::ProbabilisticBoardController* ProbabilisticBoardController();
    bool SpawnersEnabled();

    const std::vector<Ref<TileSpawnerBehaviour>>& Spawners();
    std::vector<Ref<TileSpawnerBehaviour>> SearchSpawners() const;    // of the spawner cells in play

    std::string ToString() const;    // a picture of the colours, for the log

    int numColumns = 8;
    int numRows = 8;
    int NumVisibleRows = 8;    // of a tall board, shown at once
    int FirstEmptyRow = -1;    // the lowest row that was found without tiles
    std::string boardTemplateId;
    BoardPieceSet* boardPieceSet = nullptr;
    BaseSet* borderSet = nullptr;
    TileSet* tileSet = nullptr;
    BaseSet* blockerViewSet = nullptr;
    BaseSet* winConditionsSet = nullptr;
    BaseSet* loseConditionsSet = nullptr;
    Template WinExtraAction;                                      // what the board plays after a win
    std::vector<std::shared_ptr<TileSpawnRule>> initSpawnList;    // rules that go before those of the spawners
    Ref<BoardDataProvider> Provider;
    game::InfiniteModeInfo InfiniteModeInfo;

    void OnEnable() override;
    void OnDisable() override { tileEvents.Disconnect(); }

private:
    std::size_t Index(int row, int column) const;
    int RowsOf(bool takeCareOfBottomRow) const;
    void RebuildTileDatabase();
    void HandleOnAnyTileAttachedToBoard(DefaultTile& tile);
    void HandleOnAnyElementDestroyed(Match3BoardElement& element);

    std::vector<Ref<Match3BoardPiece>> Grid;
    int gridRows = 0, gridColumns = 0;
    int bottomRow = 0;
    std::map<TileType, TileList> tilesByTileType;
    std::vector<Ref<TileSpawnerBehaviour>> spawners;
    Ref<AbstractWinCondition> winCondition;
    Ref<AbstractLoseCondition> loseCondition;
    Ref<game::ConfigLevel> configLevel;
    Ref<Match3BoardRenderer> boardRenderer;
    Ref<game::ProbabilisticBoardController> probabilisticBoardController;
    Connections tileEvents;
};

}    // namespace game
