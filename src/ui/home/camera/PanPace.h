#pragma once

#include "ui/home/camera/VirtualCameraInputController.h"

namespace game {

// Sets the speed of panning so that the ground keeps pace with the finger. No fixed speed does: sideways it depends on
// the screen's shape, and up and down on the camera's tilt. Enable it before the input, so that it hears of a drag first.
class PanPace : public Component {
public:
    Ref<VirtualCameraInputController> input;

    void OnEnable() override;
    void OnDisable() override { dragging = {}; }

private:
    void Pace(Vector2 movement);

    Connection dragging;
};

}    // namespace game
