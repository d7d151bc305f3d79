#include "BoardControllerSO.h"

#include "level/LevelGameObjectSerializer.h"
#include "match3/board/BoardData.h"
#include "match3/board/BoardPiecesBoardController.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

static const TypeTable boardControllerSOTypes{
    Type::Of<BoardControllerSO, SerializableObject>("Tilewick.Serialization.BoardControllerSO")
        .Serving<AbstractBoardController>(),
    Type::Of<BoardPiecesBoardControllerSO, BoardControllerSO>("Tilewick.Serialization.BoardPiecesBoardControllerSO")
        .Serving<BoardPiecesBoardController>()};

void BoardControllerSO::Serialize(Component& object) {
    controllerName = TypeOf(object)->name;
    SerializableObject::Serialize(object);
}

void BoardControllerSO::Deserialize(Component& object, Problems& problems) {
    SerializableObject::Deserialize(object, problems);
    if (!controllerName.empty()) object.Host().name = controllerName;
}

void BoardPiecesBoardControllerSO::Serialize(Component& object) {
    BoardControllerSO::Serialize(object);
    boardPieces = LevelGameObjectSerializer::ConvertBoardPieceListToBoardCoordRefList(
        dynamic_cast<BoardPiecesBoardController&>(object).boardPieces);
}

void BoardPiecesBoardControllerSO::Deserialize(Component& object, Problems& problems) {
    BoardControllerSO::Deserialize(object, problems);
    auto* controller = Expect<BoardPiecesBoardController>(object, problems);
    if (!controller) return;
    controller->boardPieces = LevelGameObjectSerializer::ConvertBoardCoordRefListToBoardPieceList(
        boardPieces, object.Host().FindAbove<BoardData>());
    if (controller->boardPieces.size() < boardPieces.size())
        problems.push_back(object.Host().name + ": not all of its cells are on the board");
}

Editor::ShownFields BoardPiecesBoardControllerSO::GetShownFields() const {
    return {Editor::Shown<&BoardPiecesBoardControllerSO::boardPieces>(Editor::GROUP_CORE)};
}

}    // namespace game
