#include "BoosterLockedLevelMessage.h"

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"

namespace game {

void BoosterLockedLevelMessage::Init(int unlockAtLevel) {
    if (unlockAtLevelLabel) unlockAtLevelLabel->text = Format(Translate(text), unlockAtLevel);
}

}    // namespace game
