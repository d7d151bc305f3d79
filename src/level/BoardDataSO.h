#pragma once

#include "engine/base/Math.h"
#include "level/BoardControllerSO.h"
#include "level/BoardPieceSO.h"
#include "level/LoseConditionSO.h"
#include "level/WinConditionSO.h"
#include "match3/board/InfiniteModeInfo.h"

namespace game {

// A row of the tile table: a tile that the board may make.
struct LevelTileInfo {
    std::string name;    // of the tile's template
    float probability = 0;
    int numMaxInBoard = 0;    // below 0 there is no limit
    int numMaxTotal = 0;
    static Members Fields(auto list) {
        using L = LevelTileInfo;
        return list(Field("n", &L::name), Field("p", &L::probability), Field("mib", &L::numMaxInBoard),
                    Field("mit", &L::numMaxTotal));
    }
};

// The names of the template sets that the board was made with. A reader takes the default sets, whatever they say.
struct DatabaseInfo {
    std::string boardPieceSet, borderSet, tileSet, blockerSet, winConditionsSet, loseConditionsSet;
    static Members Fields(auto list) {
        using D = DatabaseInfo;
        return list(Field("bp", &D::boardPieceSet), Field("b", &D::borderSet), Field("t", &D::tileSet),
                    Field("bk", &D::blockerSet), Field("wc", &D::winConditionsSet), Field("lc", &D::loseConditionsSet));
    }
};

struct BoardSetupInfo {
    bool useDefaultConfiguration = true;    // in place of the distances and offsets
    int rows = 0, columns = 0;
    int visibleRows = 0;
    float horizontalTileDistance = 0, verticalTileDistance = 0;
    float verticalTileOffset = 0, horizontalTileOffset = 0;
    static Members Fields(auto list) {
        using B = BoardSetupInfo;
        return list(Field("udc", &B::useDefaultConfiguration), Field("r", &B::rows), Field("c", &B::columns),
                    Field("vr", &B::visibleRows), Field("hd", &B::horizontalTileDistance),
                    Field("vd", &B::verticalTileDistance), Field("vo", &B::verticalTileOffset),
                    Field("ho", &B::horizontalTileOffset));
    }
};

struct ConfigLevelInfo {
    bool enableCombos = true;
    bool enableSideMoves = false;
    bool enableReshuffle = true;
    bool enableSpawners = true;
    bool enableBorderManager = true;
    bool enableFinalParty = true;
    bool usedInInfiniteMode = false;
    static Members Fields(auto list) {
        using C = ConfigLevelInfo;
        return list(Field("c", &C::enableCombos), Field("sm", &C::enableSideMoves), Field("r", &C::enableReshuffle),
                    Field("s", &C::enableSpawners), Field("bm", &C::enableBorderManager),
                    Field("fp", &C::enableFinalParty), Field("im", &C::usedInInfiniteMode));
    }
};

// As much of a board as its goal and limit need.
class BoardDataInfoSO {
public:
    void Deserialize(BoardData& board, Problems& problems);

    std::string id;    // the name of its object
    UnlessEmpty<std::string> boardTemplateId;
    std::vector<LevelTileInfo> tilesData;    // empty: the table of the template
    std::unique_ptr<AbstractWinConditionSO> winCond;
    std::unique_ptr<AbstractLoseConditionSO> loseCond;
    static Members Fields(auto list) {
        using B = BoardDataInfoSO;
        return list(Field("id", &B::id), Field("ti", &B::boardTemplateId), Field("td", &B::tilesData),
                    Field("wc", &B::winCond), Field("lc", &B::loseCond));
    }

protected:
    void CreateBoardDataProvider(BoardData& board, Problems& problems) const;
    void CreateConditions(BoardData& board, Problems& problems) const;
};

// A whole board.
class BoardDataSO : public BoardDataInfoSO, public ISerializableObject {
public:
    void Serialize(Component& object) override;
    void Deserialize(Component& object, Problems& problems) override;

    Vector3 position;
    std::optional<DatabaseInfo> databaseSetup;
    game::InfiniteModeInfo InfiniteModeInfo;
    std::optional<BoardSetupInfo> boardSetup;
    std::optional<ConfigLevelInfo> configLevel;
    UnlessEmpty<std::vector<std::unique_ptr<BoardControllerSO>>> controllers;
    std::optional<std::vector<std::unique_ptr<BoardPieceSO>>> boardPieces;
    static Members Fields(auto list) {
        using B = BoardDataSO;
        return Extend<BoardDataInfoSO>(list, Field("p", &B::position), Field("ds", &B::databaseSetup),
                                       Field("im", &B::InfiniteModeInfo), Field("bs", &B::boardSetup),
                                       Field("cl", &B::configLevel), Field("ctrs", &B::controllers),
                                       Field("bp", &B::boardPieces));
    }

private:
    void SetUpGrid(BoardData& board, Problems& problems) const;
    void CreateConfigLevel(BoardData& board) const;
    void CreateBoardPieces(BoardData& board, Problems& problems) const;
    Match3BoardPiece* CreateBoardPiece(BoardData& board, const BoardPieceSO& record, Problems& problems) const;
};

}    // namespace game
