#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/TileList.h"
#include "match3/flow/logic/LevelEndHold.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

class Match3BoardElement;
class Match3BoardPiece;
class View;

// What a special tile, a combination or a power-up does to the board over time. A copy of its template serves one use:
// it is placed, initialised, executed, and removes itself at its end. The level can't end before that.
//
// Subclasses begin by RaiseOnEffectStart and end by RaiseOnEffectEnd, on every way: the tile that set them off and the
// board wait for it.
class AbstractEffect : public Component {
public:
    using Callback = std::function<void()>;

    virtual void Init(const TileList& tilesList);    // those that set it off, if any
    virtual void Execute(Match3BoardElement* elementPosition, Callback onFinish) = 0;    // elementPosition: the origin

    std::string effectSound;           // posted by those effects that have one, when they are executed
    float destroyDuration = 0.05f;     // the least time from its start to its end
    float delayToDestroyEffect = 0;    // from its end to its removal
    int expansiveRatio = 0;            // above 0 the neighbours of its cells are collected as well
    int affectedRatio = 1;             // its size, as each effect reads it

    static Members Fields(auto list) {
        return Named<&AbstractEffect::effectSound, &AbstractEffect::destroyDuration,
                     &AbstractEffect::delayToDestroyEffect, &AbstractEffect::expansiveRatio,
                     &AbstractEffect::affectedRatio>(list);
    }

    Ref<View> view;                          // found below the effect unless it is set
    Ref<Match3BoardElement> BoardElement;    // the origin
    std::vector<Ref<Match3BoardElement>> AffectedElements, NeigbourElements;
    bool Initialized = false;

protected:
    virtual void RaiseOnEffectStart();
    virtual void RaiseOnEffectEnd();
    void PlayViewEffect();
    Match3BoardPiece* Origin() const;    // null without one, or without a board

    Callback OnFinishEffect;    // called once

private:
    LevelEndHold hold;    // from its start to its removal
};

}    // namespace game
