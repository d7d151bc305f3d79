#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// What stands beside or below an element of the board and serves it: its view, its movement.
class BoardElementComponent : public Component {
public:
    virtual void Init(Component* element, bool forceInit);    // binds it once, or again when forced
    void Enable(bool enable) { Host().Active(enable); }       // shows or hides its whole object

    void OnStart() override;

    Ref<Component> owner;    // the element, or the effect that a view belongs to
    bool Initialized = false;
};

}    // namespace game
