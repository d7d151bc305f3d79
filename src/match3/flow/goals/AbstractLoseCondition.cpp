#include "AbstractLoseCondition.h"

#include "engine/base/Strings.h"
#include "match3/board/ChildObjects.h"

namespace game {

std::string AbstractLoseCondition::GetLoseCondTypeDescription() { return Host().name; }

std::string AbstractLoseCondition::GetCurrentStatusString() {
    return Format("{0}: {1}", GetLoseCondTypeDescription(), GetLoseCondLeft());
}

void AbstractLoseCondition::InitWith(const AbstractLoseCondition* other) {
    if (!other) return;
    loseConditionsSet = other->loseConditionsSet;
    raisedLoseEvent = other->raisedLoseEvent;
    paused = other->paused;
    TakeOverChildren(other->Host(), Host());
}

}    // namespace game
