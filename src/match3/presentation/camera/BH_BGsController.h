#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace game {

struct BackgroundLevelItem {
    bool randomPreviousUnlockedBackground = false;    // any of the places so far
    SpriteReference backgroundImageDay, backgroundImageNight;
    int startLevel = 0;

    static Members Fields(auto list) {
        return Named<&BackgroundLevelItem::randomPreviousUnlockedBackground, &BackgroundLevelItem::backgroundImageDay,
                     &BackgroundLevelItem::backgroundImageNight, &BackgroundLevelItem::startLevel>(list);
    }
};

// The places where levels are played, each from its first level on.
struct BH_BackgroundLevelsList : DataAsset {
    std::vector<BackgroundLevelItem> backgroundLevelItems;
    SpriteReference skyDay, skyNight;    // go on above every place, on an upright screen

    static Members Fields(auto list) {
        return Named<&BH_BackgroundLevelsList::backgroundLevelItems, &BH_BackgroundLevelsList::skyDay,
                     &BH_BackgroundLevelsList::skyNight>(list);
    }
};

// Puts the place of the current level, by day or by night, on the images below it.
class BH_BGsController : public Component {
public:
    void Init();
    void HandleOnFinalPartyFinished();    // animates the background out

    BH_BackgroundLevelsList* backgroundLevelsList = nullptr;
    Ref<Image> sky;    // may be none
};

}    // namespace game
