#include "LevelBoardData.h"

#include "match3/board/BoardData.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

namespace game {

void LevelBoardData::InitComponent() {
    auto limits = Host().FindAllBelow<AbstractLoseCondition>();
    for (auto& board : BoardDatas())
        if (board) std::erase(limits, board->LoseCondition());
    globalLoseCondition = limits.empty() ? nullptr : limits.front();
}

const std::vector<Ref<BoardData>>& LevelBoardData::BoardDatas() {
    if (boardDatas.empty())
        for (auto* board : Host().FindAllBelow<BoardData>(Include::All)) boardDatas.emplace_back(board);
    return boardDatas;
}

void LevelBoardData::AddBoardData(BoardData& board) {
    BoardDatas();
    board.Host().Parent(&Host());
    boardDatas.emplace_back(&board);
}

}    // namespace game
