#include "level/AssetPath.h"
#include "level/JsonConverters.h"
#include "level/LevelDataSO.h"
#include "level/LevelGameObjectSerializer.h"
#include "level/Serializer.h"
#include "match3/board/setup/BorderManager.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/board/tiles/BombTile.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "tests/level/LevelContent.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace LevelGameObjectSerializer;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

struct LevelTest : testing::Test {
    static SceneObject* Load(const std::string& text) {
        return DeserializeLevelDataOrBoardDataToGameObjectFromStringText(text, "L7");
    }

    // A level with one board of two rows and columns.
    BoardData& LoadBoard(const std::string& parts) {
        auto* level = Load(R"({"id":"Level","bs":[{"id":"Board","ds":{},"bs":{"r":2,"c":2,"vr":2},)" + parts + "}]}");
        return *level->FindBelow<BoardData>();
    }
    Match3BoardPiece& LoadCell(const std::string& parts) {
        return *FindBoardPiece(&LoadBoard(R"("bp":[{"i":"Cell",)" + parts + "}]"), {0, 0});
    }

    std::vector<std::string> Logged() const {
        std::vector<std::string> texts;
        for (auto& line : log.lines) texts.push_back(line.text);
        return texts;
    }

    LogCapture log;
    Process process;
    LevelContent content;
};

TEST_F(LevelTest, ATextIsALevelOrASingleBoard) {
    auto* board = Load(R"({"id":"A","ds":{},"bs":{"r":1,"c":1,"vr":1},"bp":[]})");
    EXPECT_EQ(board->name, "A");
    EXPECT_TRUE(board->Find<BoardData>());
    EXPECT_THAT(Logged(), ElementsAre("[FileController] Error in deserialization = L7: bs: a dictionary where a list "
                                      "belongs",
                                      "Multiboard loading error from text. Trying to load single board ",
                                      "[BoardDataSO] There is no Win Condition Set selected or it is empty.",
                                      "[BoardDataSO] There is no Lose Condition Set selected or it is empty.",
                                      HasSubstr("L7: td: "), HasSubstr("L7: cl: "), HasSubstr("L7: wc: ")));
    log.lines.clear();

    auto* level = Load(R"({"id":"A","bp":[]})");
    EXPECT_TRUE(level->Find<LevelBoardData>());
    EXPECT_THAT(level->Children(), IsEmpty());
    EXPECT_THAT(Logged(), IsEmpty());

    for (auto* neither : {R"({"bs":5})", R"({"id":"A","bs":[{"id":)", "", "[]"}) {
        log.lines.clear();
        EXPECT_EQ(Load(neither), nullptr) << neither;
        EXPECT_THAT(Logged(), ElementsAre(HasSubstr("= L7: "), HasSubstr("Multiboard"), HasSubstr("= L7: "),
                                          "Loading error from text", HasSubstr("= L7: "), "Loading error from text"));
    }
}

// Says something other than the default wherever it can.
constexpr auto wholeLevel = R"({
"id":"L7","lcs":"limits","imi":{"minValue":2,"maxValue":4},
"glc":{"$type":"Tilewick.Serialization.TimeLoseConditionSO, Game","n":"TimeLoseCondition","i":"TimeLoseCondition",
       "maxTime":60.0,"notifyInterval":2.0},
"bs":[{"id":"Board","ti":"tall","p":{"x":1.0,"y":2.0,"z":3.0},
"ds":{"bp":"cells","b":"borders","t":"tiles","bk":"walls","wc":"goals","lc":"limits"},
"im":{"minv":2,"maxv":4},
"bs":{"udc":false,"r":2,"c":3,"vr":1,"hd":1.5,"vd":1.25,"vo":0.5,"ho":0.25},
"td":[{"n":"NORMAL_Red","p":0.5,"mib":8,"mit":30},{"n":"SPECIAL_ROW","p":0.0,"mib":-1,"mit":-1}],
"cl":{"c":false,"sm":true,"r":false,"s":false,"bm":true,"fp":false,"im":true},
"ctrs":[{"$type":"Tilewick.Serialization.BoardPiecesBoardControllerSO, Game",
         "controllerName":"MosraFramework.Board.BoardPiecesBoardController","bp":[{"r":0,"c":1},{"r":1,"c":0}]}],
"wc":{"$type":"Tilewick.Serialization.CombinedWinConditionSO, Game","n":"Goals","i":"CombinedWinCondition",
      "comb":false,"o":true,"comp":true,"conds":[
    {"$type":"Tilewick.Serialization.DestroyTileWinConditionSO, Game","n":"Reds","i":"BH_RemoveTileWinCondition",
     "comb":true,"t":2,"c":5,"tg":3,"min":20,"checkC":true,"checkT":false},
    {"n":"Grass","i":"BH_RemoveBorderLayerCondition","ep":{"MinBorderLayer":6}}]},
"lc":{"n":"Limit","i":"MoveLoseCondition","ep":{"MaxMoves":25.0,"CheckMoves":false,"MovesLeft":7}},
"bp":[
{"$type":"Tilewick.Serialization.BH_Match3BoardPieceSO, Game","n":"Cell","i":"Cell","h":1,"t":1,"r":0,"c":0,
 "tf":true,"td":true,"l":true,"tce":true,"itb":true,"tbi":{"br":true,"bl":false,"bu":true,"bd":false},
 "b":true,"pr":1,"pc":1,
 "isr":{"iams":true,"ssap":true,"noe":3,"cnsr":false,"re":[
    {"t":0,"c":5,"rt":false,"rc":false,"h":2,"mdfsr":0.5,"g":3,"exg":[1,2],"wc":"Reds","pr":{"p":[
        {"n":"size","c":1,"t":2,"v":"12"},{"n":"kind","c":0,"t":4,"v":"48","et":"Data.TileType"}]}}]}},
{"$type":"Tilewick.Serialization.BH_Match3BoardPieceSO, Game","n":"Cell","i":"Cell","h":1,"r":0,"c":1,"isr":{},
 "tsr":{"cp":true,"sm":true,"sr":[{"noe":1,"re":[{"t":15}]},{"cnsr":false}],"pstt":[15],"adDiff":true,
        "adDiffParams":{"maxDensityAllowed":0.75,"blastinessLevel":3},"colors":[5]}},
{"$type":"Tilewick.Serialization.LayeredBoardPieceSO, Game","n":"Grass","i":"Grass","h":3,"t":3,"r":1,"c":0,
 "ondest":false,"ondet":true,"onnm":true},
{"$type":"Tilewick.Serialization.BH_Match3BoardPieceSO, Game","n":"Cell","i":"Cell","h":1,"r":1,"c":1,"e":true}]}]})";

// Whether all that the first one says also stands in the second.
void ExpectPart(const Value& part, const Value& whole, const std::string& place) {
    auto *dictionary = part.As<Dictionary>(), *other = whole.As<Dictionary>();
    auto *list = part.As<List>(), *otherList = whole.As<List>();
    if (dictionary && other) {
        for (auto& [key, value] : dictionary->entries)
            if (auto* found = other->Find(key)) ExpectPart(value, *found, Below(place, key));
            else ADD_FAILURE() << Below(place, key) << " is missing";
    } else if (list && otherList && list->size() == otherList->size()) {
        for (std::size_t i = 0; i < list->size(); ++i)
            ExpectPart((*list)[i], (*otherList)[i], place + "[" + std::to_string(i) + "]");
    } else EXPECT_EQ(WriteJson(part), WriteJson(whole)) << place;
}

TEST_F(LevelTest, AllThatALevelSaysComesBackWhenItIsWritten) {
    TemporaryFolder folder;
    auto* level = Load(wholeLevel);
    EXPECT_THAT(Logged(), IsEmpty());
    auto written = Write(SerializeLevelDataFromGameObject(folder.path / "L7.json", *level));
    ExpectPart(ReadJson(wholeLevel).value, written, "");

    auto* again = DeserializeLevelDataOrBoardDataToGameObjectFromPath(folder.path / "L7.json");
    EXPECT_EQ(WriteJson(Write(SerializeLevelDataFromGameObject(*again))), WriteJson(written));
    EXPECT_THAT(Logged(), IsEmpty());
    EXPECT_EQ(DeserializeLevelDataOrBoardDataToGameObjectFromPath("none.json"), nullptr);
    EXPECT_THAT(Logged(), ElementsAre("Loading error from path or deprecated format = none.json",
                                      "Loading error from path = none.json"));
}

TEST_F(LevelTest, TheCellsTakeWhatTheirRecordsSay) {
    auto& board = *Load(wholeLevel)->FindBelow<BoardData>();
    auto& portal = *FindBoardPiece(&board, {0, 0});
    EXPECT_EQ(portal.Host().name, "[0,0] Cell");
    EXPECT_EQ(portal.Host().Position(), Vector3(0.25f, 0.5f, 0));
    EXPECT_EQ(portal.portalToBoardPiece.Get(), FindBoardPiece(&board, {1, 1}));    // which comes later in the file
    EXPECT_EQ(portal.initialTileSpawnRule.ruleEntries.at(0).winCondition->Host().name, "Reds");
    EXPECT_TRUE(FindBoardPiece(&board, {0, 1})->Host().Need<TileSpawnerBehaviour>().AdaptiveDifficultyEnabled);
    EXPECT_TRUE(board.Host().Find<BorderManager>());
}

TEST_F(LevelTest, ACellWithoutARuleStartsWithARandomTile) {
    EXPECT_EQ(LoadCell(R"("r":0)").initialTileSpawnRule.ruleEntries.size(), 1u);
    EXPECT_EQ(LoadCell(R"("isr":{})").initialTileSpawnRule.ruleEntries.size(), 0u);
    auto& hole = LoadCell(R"("e":true,"tsr":{})");
    EXPECT_TRUE(hole.IsTileSpawner());
    EXPECT_FALSE(hole.Host().Need<TileSpawnerBehaviour>().AllowedColors);
}

TEST_F(LevelTest, ACellIsWrittenWithTheTilesThatStandOnIt) {
    auto& cell = LoadCell(R"("r":0)");
    auto& tile = cell.Host().AddChild("NORMAL_Red").Add<BH_DefaultTile>();
    tile.color = TileColorType::Red;
    auto record = Serializer::Serialize<BoardPieceSO>(cell);
    auto& entry = record->initialTileSpawnRule->ruleEntries.at(0);
    EXPECT_EQ(entry.spawnColor, TileColorType::Red);
    EXPECT_FALSE(entry.randomColor || entry.randomType);
    EXPECT_EQ(entry.tile->id, "NORMAL_Red");
}

TEST_F(LevelTest, EveryClassIsWrittenWithTheNearestRecord) {
    auto recordOf = [](const std::type_info& type) { return Serializer::FindCustomSerializer(*FindType(type))->name; };
    EXPECT_THAT(recordOf(typeid(BoardData)), HasSubstr(".BoardDataSO"));
    EXPECT_THAT(recordOf(typeid(LayeredBoardPiece)), HasSubstr(".LayeredBoardPieceSO"));
    EXPECT_THAT(recordOf(typeid(BombTile)), HasSubstr(".DefaultTileSO"));
    EXPECT_THAT(recordOf(typeid(MoveLoseCondition)), HasSubstr(".AbstractLoseConditionSO"));
    EXPECT_THAT(recordOf(typeid(BH_LampTileWinCondition)), HasSubstr(".AbstractWinConditionSO"));
    EXPECT_THAT(recordOf(typeid(BH_RemoveTileWinCondition)), HasSubstr(".DestroyTileWinConditionSO"));
}

TEST_F(LevelTest, ControllersStandInReverseAndPartsOfAGoalInOrder) {
    auto& board = LoadBoard(R"("bp":[],"ctrs":[{"i":"Rain","controllerName":"A"},{"i":"Rain","controllerName":"B"}],
        "wc":{"$type":"Tilewick.Serialization.CombinedWinConditionSO, Game","i":"CombinedWinCondition","conds":[
            {"n":"X","i":"BH_LampTileWinCondition"},{"n":"none","i":"none"},{"n":"Y","i":"BH_LampTileWinCondition"}]})");
    std::vector<std::string> controllers, goals;
    for (auto* controller : board.Host().FindAllBelow<AbstractBoardController>())
        controllers.push_back(controller->Host().name);
    for (auto& goal : dynamic_cast<CombinedWinCondition*>(board.WinCondition())->Conditions)
        goals.push_back(goal->Host().name);
    EXPECT_THAT(controllers, ElementsAre("B", "A"));
    EXPECT_THAT(goals, ElementsAre("X", "Y"));
}

TEST_F(LevelTest, TheEndlessRangeOfALevelGoesBeforeThatOfItsBoards) {
    constexpr auto board = R"({"ds":{},"bs":{"r":1,"c":1},"im":{"minv":7,"maxv":9},"bp":[]})";
    EXPECT_EQ(Load(board)->Need<BoardData>().InfiniteModeInfo.maxValue, 9);
    auto* level = Load(R"({"imi":{"minValue":2,"maxValue":4},"bs":[)" + std::string(board) + "]}");
    EXPECT_EQ(level->FindBelow<BoardData>()->InfiniteModeInfo.maxValue, 4);
}

TEST_F(LevelTest, ALightLevelHasGoalsAndLimitsAlone) {
    auto& parent = The<Scenes>().Add("level_info");
    SceneObject* board = content.defaults.defaultBoardTemplate;
    board->Need<BoardData>().winConditionsSet = content.defaults.defaultWinConditionSetId;
    auto* level = DeserializeLevelDataInfoToGameObjectFromStringText(wholeLevel, &parent);
    EXPECT_EQ(level->Parent(), &parent);
    EXPECT_EQ(level->name, "L7");
    EXPECT_EQ(level->FindBelow<AbstractWinCondition>()->Host().name, "Goals");
    EXPECT_EQ(level->FindBelow<AbstractLoseCondition>()->Host().name, "TimeLoseCondition");
    EXPECT_FALSE(level->FindBelow<Match3BoardPiece>());
}

TEST_F(LevelTest, WhatABoardCantUseIsLoggedWithItsPlaceAndLeftOut) {
    struct Case {
        std::string parts, logged;
    };
    for (auto& [parts, logged] : std::vector<Case>{
             {R"("bp":[{"i":"Cell","r":2}])", "bs[0].bp[0]: (2,0) is outside the board"},
             {R"("bp":[{"i":"Cell","c":-1}])", "bs[0].bp[0]: (0,-1) is outside the board"},
             {R"("bp":[{"i":"Cell"},{"i":"Cell"}])", "bs[0].bp[1]: (0,0) has a cell already"},
             {R"("bp":[{"i":"Gras"}])", "bs[0].bp[0]: there is no template \"Gras\""},
             {R"("bp":[{"i":"Cell"}])", "bs[0].bp: no cell lets tiles fall"},
             {R"("td":[{"n":"NORMAL_red","p":1.0}])", "bs[0].td: there is no tile \"NORMAL_red\""},
             {R"("td":[{"n":"NORMAL_Red","p":1.0}],"bp":[{"i":"Cell","isr":{"re":[{"t":15,"rt":false,"rc":false}]}}])",
              "bs[0].[0,0] Cell: \"td\" lacks its tile, "},
             {R"("wc":{"$type":"Tilewick.Serialization.CombinedWinConditionSO, Game","i":"CombinedWinCondition",
                       "conds":[{"i":"Grass"}]})",
              "bs[0].wc.conds: there is no template \"Grass\""},
             {R"("bs":{"r":2000000000,"c":8},"bp":[])", "bs[0].bs: no board has 1000000 rows"},
             {R"("bs":{"r":8,"c":0},"bp":[])", "bs[0].bs: no board has 8 rows, 0 of them visible, and 0 columns"},
             {R"("bs":null,"bp":[])", "bs[0].bs: the size of the board is missing"},
             {R"("bp":[])", "bs[0].td: the tiles of the board are missing"},
             {R"("bp":[])", "bs[0].cl: the switches of the board are missing"},
             {R"("bp":[],"ctrs":[{"i":"Snow"}])", "bs[0].ctrs: there is no template \"Snow\""},
             {R"("bs":{"r":2,"c":2,"hd":1e8},"bp":[])", "bs[0].bs: no board has these distances"},
             {R"("p":{"y":1e8},"bp":[])", "bs[0].p: the board lies too far out"},
             {R"("bp":[],"lc":{"i":"MoveLoseCondition","ep":{"MaxMoves":3e9}})",
              "bs[0].MoveLoseCondition.ep.MaxMoves: 3000000000.0 is out of range"},
             {R"("cl":{})", "bs[0].bp: the cells of the board are missing"},
             {R"("bp":[{"$type":"Tilewick.Serialization.BH_Match3BoardPieceSO, Game","i":"Cell","pr":0,"pc":7}])",
              "bs[0].[0,0] Cell: its portal can't lead to [BoardCoord] (0,7)"},
             {R"("bp":[],"td":[{"n":"NORMAL_Red","p":1.0}])", "bs[0].td: no tile can be drawn at random"},
             {R"("bp":[],"wc":{"i":"Goal"})", "bs[0].wc: there is no template \"Goal\""},
             {R"("bp":[],"lc":{"i":"MoveLoseCondition","ep":{"MaxMoves":"many"}})",
              "bs[0].MoveLoseCondition.ep.MaxMoves: a text can't be used here"},
             {R"("bp":[],"wc":{"$type":"Tilewick.Serialization.DestroyTileWinConditionSO, Game",
                 "i":"BH_LampTileWinCondition"})",
              "bs[0].BH_LampTileWinCondition: the class of its record doesn't fit its template"},
             {R"("bp":[],"ctrs":[{"i":"../Cell"}])", "[DataController] Controller not exits. name = ../Cell"},
         }) {
        log.lines.clear();
        LoadBoard(parts);
        bool isController = logged.starts_with("[");
        EXPECT_TRUE(log.HasPart(isController ? logged : "= L7: " + logged))
            << parts << testing::PrintToString(Logged());
    }
}

TEST_F(LevelTest, ALimitOfTheLevelThatCantBeMadeIsLoggedWithItsPlace) {
    Load(R"({"glc":{"n":"Clock","i":"TimeLoseCondition"}})");
    EXPECT_TRUE(log.HasPart("= L7: glc: there is no template \"Clock\""));
    Load(R"({"glc":{"$type":"Tilewick.Serialization.TimeLoseConditionSO, Game","maxTime":1e30}})");
    EXPECT_TRUE(log.HasPart("= L7: glc.maxTime: 1e+30 is out of range"));
}

TEST_F(LevelTest, ARecordAloneMakesAnObjectOfTheClassThatItStandsFor) {
    Problems problems;
    TimeLoseConditionSO record;
    record.maxTime = 45;
    auto* limit = Serializer::CreateDeserializedGameObject<AbstractLoseCondition>(record, problems);
    EXPECT_EQ(dynamic_cast<TimeLoseCondition&>(*limit).MaxTime, 45);
    EXPECT_FALSE(Serializer::CreateDeserializedGameObject<DefaultTile>(record, problems));
}

TEST_F(LevelTest, SceneObjectsAndListsOfThemAreFilledInPlace) {
    auto& object = The<Scenes>().Add("Limit");
    object.Add<BH_Move>();    // which files can't name
    auto& limit = object.Add<MoveLoseCondition>();
    std::vector<Ref<SceneObject>> objects{&object};
    std::vector<Ref<MoveLoseCondition>> limits{&limit};
    EXPECT_EQ(WriteJson(Write(objects)),
              R"([{"$1$MoveLoseCondition":{"MaxMoves":3.0,"CheckMoves":true,"MovesLeft":0}}])");
    EXPECT_EQ(WriteJson(Write(limits)), R"([{"MaxMoves":3.0,"CheckMoves":true,"MovesLeft":0}])");

    for (std::string key : {"$0$MoveLoseCondition", "$7$MoveLoseCondition", "$1$TimeLoseCondition",
                            "$x$MoveLoseCondition", "1$MoveLoseCondition", "$1$MoveLoseCondition$"})
        ReadJson("[{\"" + key + R"(":{"MaxMoves":9}}])", objects);
    ReadJson(R"([{"MaxMoves":9},{"MaxMoves":9}])", limits);
    EXPECT_EQ(limit.MaxMoves, 3);
    ReadJson(R"([{"$1$MoveLoseCondition":{"MaxMoves":8}}])", objects);
    ReadJson(R"([{"MovesLeft":5}])", limits);
    EXPECT_EQ(limit.MaxMoves, 8);
    EXPECT_EQ(limit.MovesLeft, 5);
}

TEST_F(LevelTest, ATemplateIsLoadedByItsPathInAProject) {
    EXPECT_TRUE(AssetPath::Load<MoveLoseCondition>("Assets/Resources/MoveLoseCondition.prefab"));
    EXPECT_FALSE(AssetPath::Load<MoveLoseCondition>("Assets/Resources/None.prefab"));
    EXPECT_FALSE(AssetPath::Load<MoveLoseCondition>(""));
    EXPECT_FALSE(AssetPath::Load<MoveLoseCondition>("Assets/MoveLoseCondition.prefab"));
    EXPECT_THAT(Logged(),
                ElementsAre("[AssetPathConvert] Asset loading failed. Not found Assets/MoveLoseCondition.prefab"));
}

TEST(AssetPathTest, FindsTemplatesInResourceFolders) {
    struct Case {
        std::string_view path, resource;
    };
    for (auto [path, resource] : {Case{"Assets/Game/Resources/Views/Tile.prefab", "Views/Tile"},
                                  {"A/Resources/B/Resources/C.d.prefab", "B/Resources/C.d"},
                                  {"Assets/Views/Tile.prefab", ""},
                                  {"", ""}})
        EXPECT_EQ(AssetPath::ConvertToResourcesPath(path), resource);
}

}    // namespace
}    // namespace game
