#pragma once

#include "match3/presentation/camera/MosraGameCameraConfig.h"

namespace engine {
class Camera;
}

namespace game {

class BoardData;

// Places the level's cameras on the board: on all of it, or on the lowest rows of a tall one.
class CameraSize : public Component {
public:
    static inline Event<> OnFinishCameraScroll;    // the cameras have been centred on the board

    void InitCamera();    // for the board in play
    void CenterCamera();
    void EnableScroll() { isBoardInitialized = true; }
    void RaiseFinishScroll() { OnFinishCameraScroll.Raise(); }
    void SetConfiguration(const MosraGameCameraConfig& config);

    // The least size of the camera at which the shown rows stay clear of the interface; 0 before there is a board.
    float SizeToShowBoard() const;
    int TopRow() const;    // the first row that is shown

    Ref<Camera> cameraCached;
    Ref<Camera> cameraFX, cameraBoardMask;    // follow cameraCached; may be none
    float margin = 1;
    Vector3 focusOffset;
    float smoothSpeed = 3;
    float enableScrollDelay = 1;
    ScreenEdges keptFree;
    bool showsAllRows = false;
    bool isBoardInitialized = false;

    void OnCreate() override;

private:
    Ref<BoardData> boardData;
    Vector3 upRowPosition, bottomRowPosition;    // of the upper left and the lower right cell that are shown
};

}    // namespace game
