#pragma once

// Catalogues and the savegame hold these by number: new ones go to the end.
namespace game {

enum class ProductReceivedType {
    Coins,
    PremiumCoins,
    Booster,
    PowerUp,
    InfiniteMinuteLife,
    Dog,
    InfiniteMinuteBooster,
    ByTile,
    ExtraMoves
};

// The boosters that the player can choose before a level.
enum class BoosterType { Rainbow, Mixed, Disc, None };

// The power-ups that the player can use within a level.
enum class PowerUpType { ColourBall, CrossedRocket, RainbowBall, None };

// Where the player got a reward from.
enum class ItemCollectedSource {
    ITEM,
    UPDATE,
    CAMPAIGN,
    ARCHIEVEMENT,
    LEVEL_UP,
    DAILYREWARD,
    IAP,
    ENDLESSMODE,
    INITIAL_COINS,
    ONLINEMODE,
    LEVEL_QUEST_SINGLE_PLAYER,
    WAGLY_PASS,
    INITIAL_GEMS,
    INITIAL_ENERGY,
    ROAD_MAP,
    PUSH_MESSAGE
};

// What flies to a counter when a reward is collected.
enum class TrailElementType {
    Coins,
    PremiumCoins,
    InGameElements,
    WaglyPassLevels,
    LevelQuestLevels,
    InfiniteMinuteLife,
    Achievements,
    Rainbow
};

enum class BundleSize { Small, Big };

}    // namespace game
