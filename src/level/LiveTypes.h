#pragma once

#include "data/Engine.h"
#include "engine/base/Types.h"

namespace engine {
class Component;
class SceneObject;
}    // namespace engine

namespace game {

// A component of one of the classes whose objects a level file can hold. Null for an abstract one, or any other class.
Component* AddLiveComponent(SceneObject& object, const Type& type);

}    // namespace game
