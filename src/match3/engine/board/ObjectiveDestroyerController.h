#pragma once

#include "match3/flow/logic/AbstractController.h"

namespace game {

class Match3BoardElement;

// Chooses the targets of homing specials.
class ObjectiveDestroyerController : public AbstractController {
public:
    virtual Match3BoardElement* GetTarget() { return nullptr; }    // null when there is nothing to aim at
};

}    // namespace game
