#include "TextOf.h"

#include "engine/base/TypeName.h"
#include "engine/scene/SceneObject.h"

namespace game {

std::string TextOf(const Component* component) {
    return component ? component->Host().name + " (" + FullName(typeid(*component)) + ")" : std::string();
}

}    // namespace game
