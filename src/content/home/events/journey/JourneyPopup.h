#pragma once

#include "content/popups/PopupFrame.h"

namespace game {

class LevelEventQuestPopup;

void BuildJourneyPopup(SceneObject& root);

// The view through its frame: sky, sea, islands, boat and bar.
void AddJourneySea(LevelEventQuestPopup& popup, SceneObject& root, Under panel);

}    // namespace game
