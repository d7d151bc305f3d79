#include "AbstractDogObject.h"

#include "engine/motion/Animator.h"

namespace game {

void AbstractDogObject::LaunchAnim(const DogConfiguration::SizeConfig& sizeConfig, bool inverseAnim) const {
    animator->SetFloat("Size", sizeConfig.blendTree);
    animator->SetBool("Inverse", inverseAnim);
    animator->SetTrigger("InteractableAction");
}

}    // namespace game
