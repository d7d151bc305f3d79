#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <functional>

namespace game {

// What a won level plays before its end is told. A fresh copy of its template serves one win.
class WinExtraAction : public Component {
public:
    static inline Event<WinExtraAction&> OnStartWinExtraAction;

    using Finish = std::function<void(WinExtraAction&)>;
    void StartActions(Finish finish) {
        Init();
        OnStartWinExtraAction.Raise(*this);
        DoActions(std::move(finish));
    }

protected:
    virtual void Init() {}
    virtual void DoActions(Finish finish) = 0;
};

}    // namespace game
