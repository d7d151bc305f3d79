#pragma once

#include "data/Engine.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"

namespace game {

inline constexpr std::string_view gameCameraTag = "GameCamera";

// The camera on the object with that tag, or above it. Null when there is none.
inline Camera* FindGameCamera(std::string_view tag = gameCameraTag) {
    auto* tagged = The<Scenes>().FindTagged(tag);
    return tagged ? tagged->FindAbove<Camera>() : nullptr;
}

}    // namespace game
