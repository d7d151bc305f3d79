#include "LevelBoardData.h"

#include "match3/board/BoardData.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

namespace game {

LevelBoardData::LevelBoardData(const LevelBoardData&) = default;

const std::vector<Ref<BoardData>>& LevelBoardData::BoardDatas() {
    if (boardDatas.empty())
        for (auto* board : Host().FindAllBelow<BoardData>(Include::All)) boardDatas.emplace_back(board);
    return boardDatas;
}

}    // namespace game
