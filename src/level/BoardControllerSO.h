#pragma once

#include "level/SerializableObject.h"
#include "match3/board/BoardCoordRef.h"

namespace game {

// A rule of one board. Its object is named after the class of the controller.
class BoardControllerSO : public SerializableObject {
public:
    void Serialize(Component& object) override;
    void Deserialize(Component& object, Problems& problems) override;

    std::string controllerName;    // with the namespace
    static Members Fields(auto list) {
        return Extend<SerializableObject>(list, Field("controllerName", &BoardControllerSO::controllerName));
    }
};

// A rule that holds for certain cells of the board.
class BoardPiecesBoardControllerSO : public BoardControllerSO {
public:
    void Serialize(Component& object) override;
    void Deserialize(Component& object, Problems& problems) override;

    UnlessEmpty<std::vector<BoardCoordRef>> boardPieces;
    static Members Fields(auto list) {
        return Extend<BoardControllerSO>(list, Field("bp", &BoardPiecesBoardControllerSO::boardPieces));
    }

protected:
    Editor::ShownFields GetShownFields() const override;
};

}    // namespace game
