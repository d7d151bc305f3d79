#pragma once

#include "content/yard/scenery/Site.h"

// All that lies between and around the zones.
namespace game::yard {

void AddLand(Site& site);      // grass, fields, and the lanes with what stands along them
void AddWaters(Site& site);    // the lake and its streams, with the falls, the bridges and what floats
void AddEagle(Site& site);

// Fills the rest of all that can be seen with woods. No tree hides a zone.
void AddWoods(SceneObject& root, const std::vector<Rect>& taken);

}    // namespace game::yard
