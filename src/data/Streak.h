#pragma once

#include "data/AssetReferences.h"
#include "data/ProductReceived.h"

namespace game {

// What so many wins in a row bring.
struct StreakData {
    int numberOfStreak = 0;
    SpriteReference spriteToShowInLevelQuest;    // before the level
    std::vector<SpriteReference> spritesToShowInStreakBag;
    std::vector<ProductReceived> receivedProducts;    // special tiles for the board
    static Members Fields(auto list) {
        using S = StreakData;
        return list(Field("numberOfStreak", &S::numberOfStreak),
                    Field("spriteToShowInLevelQuest", &S::spriteToShowInLevelQuest),
                    Field("spritesToShowInStreakBag", &S::spritesToShowInStreakBag),
                    Field("receivedProducts", &S::receivedProducts));
    }
};

// The bag that drops them on the board.
struct Match3StreakBagData {
    SpriteReference bagSprite;
    SpriteReference shadowBagSprite;
    static Members Fields(auto list) {
        using M = Match3StreakBagData;
        return list(Field("bagSprite", &M::bagSprite), Field("shadowBagSprite", &M::shadowBagSprite));
    }
};

struct StreakSpriteViewData {
    int currentStreakNumber = -1;    // there is no streak to show
    int maximumStreakNumber = 0;
    SpriteReference spriteToShow;
};

}    // namespace game
