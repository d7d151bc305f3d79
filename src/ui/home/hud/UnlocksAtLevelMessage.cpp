#include "UnlocksAtLevelMessage.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void UnlocksAtLevelMessage::Init(std::string text, bool showHappinessIcon, const Sprite* zoneIconSprite) {
    happinessIcon->Active(showHappinessIcon);
    if (!unlockAtLevelLabel) return;
    unlockAtLevelLabel->text = std::move(text);
    zoneIcon->sprite = zoneIconSprite;
    zoneIcon->Host().Active(zoneIconSprite != nullptr);
}

void UnlocksAtLevelMessage::OnEnable() {
    if (destroyTime > 0) Host().Destroy(destroyTime);
}

}    // namespace game
