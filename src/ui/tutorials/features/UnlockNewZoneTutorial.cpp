#include "UnlockNewZoneTutorial.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Translations.h"
#include "engine/ui/Label.h"
#include "home/products/AreasManager.h"
#include "services/save/SavegameManagerService.h"
#include "ui/tutorials/frame/TutorialTexts.h"

namespace game {

bool UnlockNewZoneTutorial::CheckCondition() {
    return AbstractTutorial::CheckCondition() && SavegameManagerService->HappinessLevel() == happinessLevel;
}

void UnlockNewZoneTutorial::Init() {
    AbstractTutorial::Init();
    firstTutorialStep->actionOnShown.push_back([this] { ReplaceText(); });
}

void UnlockNewZoneTutorial::ReplaceText() {
    auto* area = Service<AreasManager>().GetAreaByUnlockLevel(happinessLevel);
    if (!area) return;
    auto& text = tutorialTextToProcess->text;
    text = KeystringReplacer::GetTextReplaced(text, "{areaname}", Translate(area->textAreaName));
    text = KeystringReplacer::GetTextReplaced(text, "{areadescription}", Translate(area->textAreaDescription));
}

}    // namespace game
