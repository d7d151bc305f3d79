#pragma once

namespace game {
class BuilderController;
}

namespace game::yard {

class Site;

// What belongs to the scenery and is used by dogs all the same: the campfire and the hot spring.
void AddFixedElements(Site& site, BuilderController& builder);

}    // namespace game::yard
