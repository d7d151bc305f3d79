/*
 * Moves the range of rows in play down a tall board. Each time the board becomes stable, it passes
 * the rows without tiles that follow FirstEmptyRow and sets the bottom row to match.
 */
#include "BoardCameraController.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/CameraSize.h"
#include "match3/presentation/camera/MosraGameCameraConfig.h"

namespace game {

void BoardCameraController::InitializeController() {
    Keep(StabilityChecker::Instance()->OnStableBoard.Subscribe(this, &BoardCameraController::HandleOnStableBoard));
    Keep(CameraSize::OnFinishCameraScroll.Subscribe([this] { boardData = Match3BoardGameLogic::CurrentBoard(); }));
}

void BoardCameraController::SetConfiguration(const MosraGameCameraConfig& otherConfig) {
    topMaskOffset = otherConfig.topMaskOffset;
    bottomMaskOffset = otherConfig.bottomMaskOffset;
}

static bool IsCleared(const BoardData& board, int row) {
    // A missing piece counts as not cleared, just like a tile.
    for (int column = 0; column < board.numColumns; ++column)
        if (auto* piece = board[row, column]; !piece || piece->Tile()) return false;
    return true;
}

void BoardCameraController::HandleOnStableBoard() {
    boardData = Match3BoardGameLogic::CurrentBoard();
    if (!boardData) return;
    // A reference, so the board itself keeps the progress and the next call goes on from there.
    // Several rows can be passed at once, but never beyond the present bottom row.
    int& row = boardData->FirstEmptyRow;
    while (row < boardData->BottomRow() && IsCleared(*boardData, row + 1)) ++row;
    // With 9 visible rows and FirstEmptyRow moved from 0 to 2, the bottom row becomes 11.
    boardData->BottomRow(boardData->NumVisibleRows + row);
}

}    // namespace game
