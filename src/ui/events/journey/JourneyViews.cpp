#include "JourneyViews.h"

#include "engine/base/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void DogBoatView::Initialize(int remainingLives) {
    int sails = remainingLives < 0 ? 3 : remainingLives;
    redSail->Host().Active(sails >= 1);
    yellowSail->Host().Active(sails >= 2);
    blueSail->Host().Active(sails >= 3);
    Show(Voyage::AtAnchor);
}

void DogBoatView::Show(Voyage voyage) {
    dog->sprite = voyage == Voyage::Drifting ? sadDog : voyage == Voyage::Arrived ? happyDog : keenDog;
    wake->Active(voyage == Voyage::Sailing);
}

void LevelQuestRewardProgressionView::Init(int current, int maximum) {
    maximumValue = maximum;
    wins->text = maximum > 0 ? Format("{0}/{1}", current, maximum) : "";
    finished->Active(maximum <= 0);
}

void LevelQuestRewardProgressionView::InitializeProgressBar(int levelsCompleted) {
    progressFillBar->fillAmount =
        maximumValue > 0 ? static_cast<float>(levelsCompleted) / static_cast<float>(maximumValue) : 1;
}

}    // namespace game
