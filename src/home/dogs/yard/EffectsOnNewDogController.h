#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DogsController;

// Welcomes a new dog with confetti and fireworks. They end by themselves.
class EffectsOnNewDogController : public Component {
public:
    void OnEnable() override;
    void OnDisable() override { adoptions = {}; }

    Ref<DogsController> dogsController;
    Ref<SceneObject> confetti;
    std::vector<Ref<SceneObject>> fireworks;

private:
    void Celebrate();

    Connection adoptions;
};

}    // namespace game
