#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Puts copies of one object's children in place of another's, where that object stands.
inline void TakeOverChildren(const SceneObject& from, SceneObject& to) {
    to.DestroyChildrenNow();
    for (auto& child : from.Children()) Copy(*child, &to).Position(to.Position());
}

}    // namespace game
