#pragma once

#include "engine/input/Touches.h"

namespace engine {

// A component that wants the touches on its element, or on those below it that have no receiver for them. Whoever
// answers OnTouchDown with true gets the rest of that touch, until another above it claims it by answering OnDragStart.
class TouchReceiver {
public:
    virtual ~TouchReceiver() = default;
    virtual bool OnTouchDown(const Touch&) { return false; }
    virtual bool OnDragStart(const Touch&) { return false; }    // the finger has moved further than a tap may
    virtual void OnTouchMove(const Touch&) {}
    virtual void OnTouchUp(const Touch&, bool /*inside*/) {}
    virtual void OnTouchLost() {}    // another receiver has claimed it, or it was cancelled
};

}    // namespace engine
