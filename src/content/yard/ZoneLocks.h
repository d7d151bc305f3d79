#pragma once

#include "content/yard/YardPlan.h"
#include "engine/scene/SceneObject.h"

namespace game {
class GridZoneController;
class ZoneResortView;
}    // namespace game

namespace game::yard {

// What a zone shows while it is locked: shadow, weeds, a padlock in chains, and barriers at its entrances. And the
// stars that burst when these go.
void AddLocks(ZoneResortView& zone, const ZonePlan& plan);

// What every opening shows before the camera: dusk around the padlock, then confetti.
void AddOpeningEffects(GridZoneController& zones, SceneObject& camera);

}    // namespace game::yard
