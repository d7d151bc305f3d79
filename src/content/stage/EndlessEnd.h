#pragma once

#include "engine/ui/Area.h"

#include "data/Engine.h"

namespace game {

class BH_FinalEndlessModeViewController;
class EndlessModeRewardProgressionView;

// Makes the object the end screen of the endless mode. It is inactive until the win shows it.
BH_FinalEndlessModeViewController& AddEndlessEnd(SceneObject& object);

// The bar of the endless mode's rewards, 640 x 84.
EndlessModeRewardProgressionView& AddEndlessBar(Under parent);

// The popup in which the chest opens.
void RegisterEndlessReward();

}    // namespace game
