#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/InfiniteModeInfo.h"
#include "match3/board/setup/DynamicDifficultyInfo.h"

#include <optional>
#include <vector>

namespace game {

class AbstractLoseCondition;
class BaseSet;
class BoardData;

// The root of a loaded level: its boards in the order of play, and what holds for all of them.
class LevelBoardData : public Component {
public:
    void InitComponent();    // finds the limit of the whole level, while all boards are active

    const std::vector<Ref<BoardData>>& BoardDatas();    // those below it when it is first asked, also inactive ones
    void AddBoardData(BoardData& board);

    game::InfiniteModeInfo InfiniteModeInfo;
    std::optional<DynamicDifficultyInfo> dynDiffInfo;
    Ref<AbstractLoseCondition> globalLoseCondition;    // that of the whole level, not of one board
    BaseSet* loseConditionsSet = nullptr;

private:
    std::vector<Ref<BoardData>> boardDatas;
};

}    // namespace game
