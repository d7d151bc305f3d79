#pragma once

namespace engine {

// How a change is spread over its time. "In" begins slowly, "Out" ends slowly; those with "Back" go a little too far.
// Data may hold the numbers, so new ones come last.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
};
constexpr Ease defaultEase = Ease::OutQuad;

// The part of the way that is done after this part of the time.
float Eased(Ease ease, float part);

}    // namespace engine
