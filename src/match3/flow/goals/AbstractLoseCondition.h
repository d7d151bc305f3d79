#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

class BaseSet;

// The limit of a board or of a whole level. It reports once when it has run out, until it gets a new amount.
class AbstractLoseCondition : public Component {
public:
    virtual void InitComponent() {}
    virtual bool Check() = 0;    // whether it has run out
    virtual void Pause(bool pause) { paused = pause; }
    virtual void NewMove() { OnNewMove.Raise(); }    // counts also while it is paused
    virtual std::string GetLoseCondTypeDescription();
    virtual int GetLoseCondLeft() { return 0; }
    virtual void UpdateCondition(int /*amount*/) { raisedLoseEvent = false; }
    virtual void DoWin() {}
    virtual void InitWith(const AbstractLoseCondition* other);    // takes over the settings and the child objects

    std::string GetCurrentStatusString();
    bool IsPaused() const { return paused; }
    void RaiseOnLoseChecked() {
        if (!std::exchange(raisedLoseEvent, true)) OnLoseChecked.Raise();
    }

    Event<> OnLoseChecked;
    Event<> OnNewMove;

    BaseSet* loseConditionsSet = nullptr;

protected:
    bool raisedLoseEvent = false;
    bool paused = true;
};

}    // namespace game
