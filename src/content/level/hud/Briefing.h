#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class BriefingController;

// A card on which a dog presents the goals and the limit when the game starts.
BriefingController& AddBriefing(SceneObject& root);

// In a level of several boards, the same card tells the goals of each further one.
void AddBoardCurtain(SceneObject& root);

}    // namespace game
