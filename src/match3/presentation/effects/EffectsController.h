#pragma once

#include "match3/board/TileColorType.h"
#include "match3/flow/logic/AbstractController.h"

#include <vector>

namespace game {

class AbstractEffect;

TileColorType DrawColorOfLevel(const std::vector<TileColorType>& excluded);    // None when there is no other

// Knows the running effects of the level, so that two that clear a colour at the same time take different ones.
class EffectsController : public AbstractController {
public:
    void AddEffect(AbstractEffect& effect);
    void RemoveEffect(const AbstractEffect& effect);
    void Clean() override { CurrentEffects.clear(); }

    virtual TileColorType GetRandomColorForDestroyByColorEffect();    // None when all are taken
    virtual std::vector<TileColorType> GetCurrentUsedColors() const;

    std::vector<Ref<AbstractEffect>> CurrentEffects;
};

}    // namespace game
