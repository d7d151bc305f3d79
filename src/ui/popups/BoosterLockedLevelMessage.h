#pragma once

#include "data/Engine.h"
#include "engine/ui/Label.h"

namespace game {

// A bubble that tells for a moment at which level a booster unlocks.
class BoosterLockedLevelMessage : public Component {
public:
    Ref<Label> unlockAtLevelLabel;
    std::string text = "UnlocksAtLevelKeyId";
    float destroyTime = 2.1f;    // in seconds

    void Init(int unlockAtLevel);

    void OnEnable() override { Host().Destroy(destroyTime); }
};

}    // namespace game
