#pragma once

#include "data/AssetReferences.h"
#include "data/ProductReceived.h"
#include "data/TimeWindows.h"

// The journey from island to island. Its checkpoints count from 1; 0 is the start.
namespace game {

struct EventsCheckpointProductData {
    int checkPointId = 0;
    std::vector<ProductReceived> productsReceived;    // in its chest
    static Members Fields(auto list) {
        using E = EventsCheckpointProductData;
        return list(Field("checkPointId", &E::checkPointId), Field("productsReceived", &E::productsReceived));
    }
};

struct EventsCheckpointSpriteData {
    int checkPointId = 0;
    SpriteReference sprite;
    SpriteReference spriteWithoutChest;
    static Members Fields(auto list) {
        using E = EventsCheckpointSpriteData;
        return list(Field("checkPointId", &E::checkPointId), Field("sprite", &E::sprite),
                    Field("spriteWithoutChest", &E::spriteWithoutChest));
    }
};

struct LevelQuestNeededLevelsToReachCheckpointsData {
    int checkPointId = 0;
    int neededBeatenLevelsToReachIt = 0;    // from the checkpoint before
    int level = 0;                          // from the start; only shown
    static Members Fields(auto list) {
        using L = LevelQuestNeededLevelsToReachCheckpointsData;
        return list(Field("checkPointId", &L::checkPointId),
                    Field("neededBeatenLevelsToReachIt", &L::neededBeatenLevelsToReachIt), Field("level", &L::level));
    }
};

struct LevelQuestEventCheckpointsData : DataAsset {
    std::vector<EventsCheckpointProductData> checkpointsProductsData;
    std::vector<EventsCheckpointSpriteData> checkpointsSpritesData;
    std::vector<LevelQuestNeededLevelsToReachCheckpointsData> neededLevelsToReachCheckpointsData;
    static Members Fields(auto list) {
        using L = LevelQuestEventCheckpointsData;
        return list(Field("checkpointsProductsData", &L::checkpointsProductsData),
                    Field("checkpointsSpritesData", &L::checkpointsSpritesData),
                    Field("neededLevelsToReachCheckpointsData", &L::neededLevelsToReachCheckpointsData));
    }
};

struct LevelQuestEventSO : DataAsset {
    int minimumLevelToBeShown = 0;
    ElementTimeRepeat timeRepeat;
    Template iconPrefabToShow;
    LevelQuestEventCheckpointsData* checkpointsData = nullptr;
    int livesInEachSection = 3;    // shown as the boat's sails
    bool getDurationFromRemote = false;
    std::string loseOneSailLocKey;
    SpriteReference loseOneSailSprite;
    std::string loseProgressLocKey;
    std::string eventName;    // for statistics
    SpriteReference loseProgressSprite;
    static Members Fields(auto list) {
        using L = LevelQuestEventSO;
        return list(Field("minimumLevelToBeShown", &L::minimumLevelToBeShown), Field("timeRepeat", &L::timeRepeat),
                    Field("iconPrefabToShow", &L::iconPrefabToShow), Field("checkpointsData", &L::checkpointsData),
                    Field("livesInEachSection", &L::livesInEachSection),
                    Field("getDurationFromRemote", &L::getDurationFromRemote),
                    Field("loseOneSailLocKey", &L::loseOneSailLocKey),
                    Field("loseOneSailSprite", &L::loseOneSailSprite),
                    Field("loseProgressLocKey", &L::loseProgressLocKey), Field("eventName", &L::eventName),
                    Field("loseProgressSprite", &L::loseProgressSprite));
    }
};

struct LevelQuestEventViewData {
    Template iconPrefabToShow;
    std::string eventTimeName;    // the id of its window
    int minimumLevelToBeShown = 0;
    game::ElementTimeRepeatUIData ElementTimeRepeatUIData;
};

}    // namespace game
