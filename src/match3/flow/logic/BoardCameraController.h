#pragma once

#include "engine/base/Math.h"
#include "match3/flow/logic/AbstractController.h"

namespace game {

class BoardData;
struct MosraGameCameraConfig;

// Brings the next rows of a tall board into play when its upper ones have been cleared.
class BoardCameraController : public AbstractController {
public:
    void InitializeController() override;
    void SetConfiguration(const MosraGameCameraConfig& otherConfig);

    // The offsets of the masks above and below the rows that are shown.
    Vector3 topMaskOffset, bottomMaskOffset;

    Ref<BoardData> boardData;    // the one in play

private:
    void HandleOnStableBoard();
};

}    // namespace game
