#include "GameLevelButton.h"

#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void GameLevelButton::Init(int totalLevels, int maxLevelWon, bool isEndlessMode) {
    if (!levelTxt || isEndlessMode) return;
    levelTxt->text = ToText(std::min(maxLevelWon + 1, totalLevels));
    buttonInfiniteImage->Enabled(false);
}

void GameLevelButton::ActivateInfiniteMode() {
    if (levelTxt) levelTxt->text.clear();
    buttonInfiniteImage->Enabled(true);
}

void GameLevelButton::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

}    // namespace game
