#pragma once

#include "data/Engine.h"
#include "engine/motion/AnimatorTable.h"
#include "engine/ui/Area.h"

namespace engine {
class Animator;
class Canvas;
}    // namespace engine

namespace game {

class BH_FinalPartyController;
class BH_PowerUpsViewController;
class Flyer;

// A canvas of its own on the object, with the camera and the units of the level's interface.
Canvas& MakeLevelCanvas(SceneObject& object, const Canvas& hud, int order);

// Fades the element in while the animator is in one of these states, and out otherwise.
void ShowInStates(Area& element, Animator& animator, std::vector<std::string> states);

// How something flies onto the board, in parts of its time of flight.
struct Flight {
    float swerve = 0;    // aside, at half of the time
    float turns = 0;
    AnimatorTable::Track sizes;    // of "body"
};

// Gives a flyer a body that swerves to one side or the other, leaves a wake, and ends in a burst. Returns that body.
SceneObject& AddFlight(Flyer& flyer, const Flight& flight);

// ---- The tools, each with its templates

BH_PowerUpsViewController& AddPowerUpBar(SceneObject& object, Area& place, const Canvas& hud);
void RegisterPowerUps();

BH_FinalPartyController& AddFinalParty(SceneObject& object, const Canvas& hud);
void RegisterFinalParty();

}    // namespace game
