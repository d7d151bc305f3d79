#pragma once

namespace game {

// The keys of the remote configuration. What each is worth until another value is published stands in
// RemoteConfigManager::InitDefaultValues.
struct RemoteConfigStrings {
    static constexpr const char* AdoptDogTutorialActive = "FirstTutorialEnabled";
    static constexpr const char* GemCosts = "GemCostEachRetry";                                   // JSON
    static constexpr const char* LevelEndlessModeActive = "LevelFromWhichEndlessModeIsActive";    // < 0: after the last
    static constexpr const char* LevelOnlineModeActive = "LevelFromWhichOnlineModeIsActive";
    static constexpr const char* NumberOfRetriesToActivateDynamicDifficulty = "NumRetriesDynamicDifficulty";
    static constexpr const char* OnlineModeEnabled = "OnlineModeEnabled";
    static constexpr const char* EndlessModeEnabled = "EndlessModeEnabled";

    // "Status_" and the name of a tutorial
    static constexpr const char* BombTutorial = "Status_BombTutorial";
    static constexpr const char* DiscTutorial = "Status_DiscTutorial";
    static constexpr const char* DynamicDifficulty = "Status_DynamicDifficulty";
    static constexpr const char* MatchTutorial = "Status_MatchTutorial";
    static constexpr const char* RainbowTutorial = "Status_RainbowTutorial";
    static constexpr const char* RocketTutorial = "Status_RocketTutorial";

    static constexpr const char* LevelMovements = "LevelMovements";    // level:moves, such as 12:25,40:30
    static constexpr const char* LevelQuestEventEnabled = "LevelQuestEventEnabled";
    static constexpr const char* LevelQuestEventDuration = "LevelQuestEventDuration";
    static constexpr const char* ShopSalesStartDate = "ShopSalesStartDate";    // all dates: MM/dd/yyyy HH:mm:ss
    static constexpr const char* ShopSalesEndDate = "ShopSalesEndDate";
    static constexpr const char* ShopSalesDiscount = "ShopSalesDiscount";    // percent
    static constexpr const char* LiveOpOfferBundlePos = "LiveOpOfferBundlePos";
    static constexpr const char* LiveOpOfferStartDate = "LiveOpOfferStartDate";
    static constexpr const char* LiveOpOfferEndDate = "LiveOpOfferEndDate";
    static constexpr const char* WaglyPassLiveOpStartDate = "WaglyPassLiveOpStartDate";
    static constexpr const char* WaglyPassLiveOpEndDate = "WaglyPassLiveOpEndDate";
    static constexpr const char* WaglyPassLiveOpDog = "WaglyPassLiveOpDog";
    static constexpr const char* LiveOpOfferLevelRequired = "LiveOpOfferLevelRequired";
    static constexpr const char* WaglyPassLevelRequired = "WaglyPassLevelRequired";
    static constexpr const char* NiceToMeetYouOfferLevelRequired = "NiceToMeetYouOfferLevelRequired";
    static constexpr const char* WelcomeOfferLevelRequired = "WelcomeOfferLevelRequired";
    static constexpr const char* WeekendOfferLevelRequired = "WeekendOfferLevelRequired";
    static constexpr const char* CoinRewardEachComboTile = "CoinRewardEachComboTile";
    static constexpr const char* CoinRewardEachRemainingMove = "CoinRewardEachRemainingMove";
    static constexpr const char* RoadmapBundleIndexes = "RoadMapPrizesIndex";    // JSON
    static constexpr const char* RoadMapLevelRequired = "RoadMapLevelRequired";
    static constexpr const char* RoadMapActive = "RoadMapActive";
    static constexpr const char* RoadMapLiveOpStartDate = "RoadMapLiveOpStartDate";
    static constexpr const char* RoadMapLiveOpEndDate = "RoadMapLiveOpEndDate";
    static constexpr const char* UseFirstLevelsOfVersion1_0_0 = "UseFirstLevelsOfVersion1_0_0";
    static constexpr const char* LevelABCDTest = "LevelABCDTest";
    static constexpr const char* ForcedBlastinessEnabled = "ForcedBlastinessEnabled";
    static constexpr const char* ForcedBlastinessValue = "ForcedBlastinessValue";
    static constexpr const char* ForcedBlastinessUntilLevel = "ForcedBlastinessUntilLevel";
};

}    // namespace game
