#pragma once

#include "app/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/InfiniteModeInfo.h"

#include <vector>

namespace game {

class AbstractLoseCondition;
class BaseSet;
class BoardData;

// The root of a loaded level: its boards in the order of play, and what holds for all of them.
class LevelBoardData : public Component {
public:
    LevelBoardData() = default;
    LevelBoardData(const LevelBoardData&);

    const std::vector<Ref<BoardData>>& BoardDatas();    // those below it when it is first asked, also inactive ones

    game::InfiniteModeInfo InfiniteModeInfo;
    Ref<AbstractLoseCondition> globalLoseCondition;    // of no board
    BaseSet* loseConditionsSet = nullptr;

private:
    std::vector<Ref<BoardData>> boardDatas;
};

}    // namespace game
