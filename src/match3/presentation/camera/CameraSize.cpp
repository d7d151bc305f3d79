#include "CameraSize.h"

#include "engine/scene/Camera.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void CameraSize::OnCreate() {
    Keep(Match3BoardRenderer::OnBoardFinishedSetup.Subscribe([this](Match3BoardRenderer&) { InitCamera(); }));
}

void CameraSize::SetConfiguration(const MosraGameCameraConfig& config) {
    margin = config.margin;
    focusOffset = config.focusOffset;
    smoothSpeed = config.smoothSpeed;
    enableScrollDelay = config.enableScrollDelay;
    keptFree = config.keptFree;
    showsAllRows = config.showsAllRows;
    InitCamera();
}

void CameraSize::InitCamera() {
    boardData = Match3BoardGameLogic::CurrentBoard();
    CenterCamera();
    if (boardData) CallLater(enableScrollDelay, [this] { EnableScroll(); });
}

// The cell's place with the board at rest, also while a bomb shakes it. From the layout: a level may lack the cell.
static Vector3 PlaceOfCell(BoardData& board, int row, int column) {
    auto& layout = *board.BoardRenderer();
    auto& shaken = Match3BoardGameLogic::Instance()->boardVisualContainer;
    auto place = layout.Host().ToWorld().Point(
        {layout.horizontalTileOffset + layout.horizontalTileDistance * static_cast<float>(column),
         layout.verticalTileOffset - layout.verticalTileDistance * static_cast<float>(row), 0});
    return shaken ? place - shaken->LocalPosition() : place;
}

int CameraSize::TopRow() const {
    if (!boardData || showsAllRows) return 0;
    return boardData->numRows - std::max(std::min(boardData->NumVisibleRows, boardData->numRows), 1);
}

void CameraSize::CenterCamera() {
    if (!boardData) return LogInfo("[CameraSize] Board Data not found!!");
    bottomRowPosition = PlaceOfCell(*boardData, boardData->numRows - 1, boardData->numColumns - 1);
    upRowPosition = PlaceOfCell(*boardData, TopRow(), 0);
    auto middlePoint = (upRowPosition + bottomRowPosition) / 2 + focusOffset;
    middlePoint.z = cameraCached->Host().Position().z;
    for (auto* camera : {cameraCached.Get(), cameraFX.Get(), cameraBoardMask.Get()})
        if (camera) camera->Host().Position(middlePoint);
    RaiseFinishScroll();
}

float CameraSize::SizeToShowBoard() const {
    if (!boardData) return 0;
    auto pixels = cameraCached->PixelSize();
    auto halfScreen = pixels * (ShorterSide(cameraCached->Aspect()) / std::min(pixels.x, pixels.y) / 2);
    Vector2 halfBoard{(bottomRowPosition.x - upRowPosition.x + 1) / 2 + margin,
                      (upRowPosition.y - bottomRowPosition.y + 1) / 2 + margin};
    auto fit = [&](float units, float room) { return halfScreen.y * units / room; };
    return std::max({fit(halfBoard.x + focusOffset.x, halfScreen.x - keptFree.left),
                     fit(halfBoard.x - focusOffset.x, halfScreen.x - keptFree.right),
                     fit(halfBoard.y + focusOffset.y, halfScreen.y - keptFree.bottom),
                     fit(halfBoard.y - focusOffset.y, halfScreen.y - keptFree.top)});
}

}    // namespace game
