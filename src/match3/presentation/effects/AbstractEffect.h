#pragma once

#include "app/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/TileList.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

class Match3BoardElement;
class View;

// What a special tile, a combination or a power-up does to the board over time. A copy of its template serves one use:
// it is placed, initialised, executed, and removes itself at its end.
class AbstractEffect : public Component {
public:
    using Callback = std::function<void()>;

    AbstractEffect() = default;
    AbstractEffect(const AbstractEffect&);

    virtual void Init(const TileList& tilesList);    // those that set it off, if any
    virtual void Execute(Match3BoardElement* elementPosition, Callback onFinish) = 0;    // from the origin

    std::string effectSound;
    float destroyDuration = 0.05f;
    float delayToDestroyEffect = 0;    // from its end to its removal
    int expansiveRatio = 0;            // above 0 the neighbours of its cells are collected as well
    int affectedRatio = 1;             // its size, as each effect reads it

    Ref<View> view;
    Ref<Match3BoardElement> BoardElement;    // the origin
    std::vector<Ref<Match3BoardElement>> AffectedElements, NeigbourElements;
    bool Initialized = false;

protected:
    virtual void RaiseOnEffectStart() {}
    virtual void RaiseOnEffectEnd();

    Callback OnFinishEffect;
};

}    // namespace game
