#include "Flyer.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

void Flyer::AnimateFlight() {
    if (!triggersArray.empty())
        Animate(
            triggersArray[static_cast<std::size_t>(The<Random>().Range(0, static_cast<int>(triggersArray.size())))]);
}

void Flyer::Animate(std::string_view trigger) {
    if (auto* animator = Host().FindBelow<Animator>()) animator->SetTrigger(trigger);
}

}    // namespace game
