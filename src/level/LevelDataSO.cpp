/*
 * Carries a level between its records and the LevelBoardData component in the scene. Reading names
 * the level's object, settles the set of lose conditions, makes the global one from it and then
 * adds the boards; the set has to come first because the template is looked up in it. Writing
 * collects the boards from below the level's object.
 */
#include "LevelDataSO.h"

#include "level/LevelGameObjectSerializer.h"
#include "level/Serializer.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

namespace game {

using namespace LevelGameObjectSerializer;

static const TypeTable levelDataSOTypes{
    Type::Of<LevelDataSO, ISerializableObject>("Tilewick.Serialization.LevelDataSO").Serving<LevelBoardData>()};

// ---- Reading

// The template of the whole level's limit is found by its name, not by its id.
static void CreateGlobalLoseCondition(AbstractLoseConditionSO& record, LevelBoardData& level, Problems& problems) {
    if (DeserializeSetItem<AbstractLoseCondition>(level.loseConditionsSet, record, level.Host(), problems)) return;
    LogWarning("[BoardDataSO] There is no Lose Condition Set selected or it is empty.");
    problems.push_back("glc: there is no template \"" + record.name + "\"");
}

template<class Record> static void CreateBoards(std::vector<Record>& records, LevelBoardData& level,
                                                Problems& problems) {
    for (std::size_t i = 0; i < records.size(); ++i) {
        // Each board gathers its own problems, so that they can be prefixed with its index: those
        // of the second board start with "bs[1].".
        Problems found;
        auto& board = CreateEmptyBoardData();
        records[i].Deserialize(board, found);
        board.Host().Parent(&level.Host());
        for (auto& problem : found) problems.push_back("bs[" + std::to_string(i) + "]." + problem);
    }
}

void LevelDataSO::Deserialize(Component& object, Problems& problems) {
    auto* level = dynamic_cast<LevelBoardData*>(&object);
    if (!level) return;
    level->Host().name = id;
    // The default set is taken when the file names any set, or when there is a global limit and
    // the level has no set to look it up in. Otherwise the level keeps what it has.
    if (!loseConditionsSet.empty() || (globalLoseCondition && !level->loseConditionsSet))
        level->loseConditionsSet = GetMatch3DataLoaderService().defaultLoseConditionSetId;
    if (globalLoseCondition) CreateGlobalLoseCondition(*globalLoseCondition, *level, problems);
    if (boardDatas.empty()) return;
    // The boards need the range before they are built, so it must already be on the level when
    // this method is called.
    for (auto& board : boardDatas) board.InfiniteModeInfo = level->InfiniteModeInfo;
    CreateBoards(boardDatas, *level, problems);
    level->dynDiffInfo = dynDiffInfo;
}

void LevelDataInfoSO::Deserialize(LevelBoardData& level, Problems& problems) {
    level.Host().name = id;
    if (!loseConditionsSet.empty()) level.loseConditionsSet = GetMatch3DataLoaderService().defaultLoseConditionSetId;
    if (globalLoseCondition) CreateGlobalLoseCondition(*globalLoseCondition, level, problems);
    CreateBoards(boardDatas, level, problems);
}

// ---- Writing

void LevelDataSO::Serialize(Component& object) {
    // Casting to a reference throws std::bad_cast for a component of another class, whereas
    // Deserialize returns quietly.
    auto& level = dynamic_cast<LevelBoardData&>(object);
    id = level.Host().name;
    // Boards are appended, so the record should be a fresh one.
    for (auto* board : level.Host().FindAllBelow<BoardData>()) boardDatas.emplace_back().Serialize(*board);
    infiniteModeInfo = {level.InfiniteModeInfo.minValue, level.InfiniteModeInfo.maxValue};
    if (level.loseConditionsSet) loseConditionsSet = level.loseConditionsSet->Name();
    level.InitComponent();
    if (!level.globalLoseCondition) return;
    // Writing can thus change the level itself. The record's own set name was filled in earlier
    // and stays empty in this case; a reader then takes the default set because of the limit.
    if (!level.loseConditionsSet) level.loseConditionsSet = GetMatch3DataLoaderService().defaultLoseConditionSetId;
    globalLoseCondition = Serializer::Serialize<AbstractLoseConditionSO>(*level.globalLoseCondition);
}

}    // namespace game
