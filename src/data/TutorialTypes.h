#pragma once

// Catalogues and the savegame hold these by number: new ones go to the end.
namespace game {

// The tutorials within levels.
enum class TutorialName {
    None,
    MatchTutorial,
    RocketTutorial,
    BombTutorial,
    DiscTutorial,
    RainbowTutorial,
    CombiningTriggersTutorial,
    BlueDogTagTutorial,
    ChainsTutorial,
    TennisPowerBallTutorial,
    MeatAndIceBlocksTutorial,
    RubberSandalsTutorial,
    CrossedRocketTutorial,
    CookieJarTutorial,
    RainbowBallTutorial,
    PortalsTutorial,
    MudPieceTutorial,
    WoodFencesTutorial,
    LampsTutorial,
    ToyDinosaurTutorial,
    BlockerTutorial,
    CookieJarTutorialLevel1,
    BuriedBonesTutorial,
    TyresTutorial,
    ChainedTriggersTutorial,
    BalloonsTutorial,
    PinwheelsTutorial,
    HotAirBalloonsTutorial,
    StonesTutorial
};

enum class HomeTutorialName {
    None,
    AdoptDogTutorial,
    BuyDogHouseTutorial,
    UnlockNewZoneTutorial,
    RocketBombBoosterUnlockedTutorial,
    DiscBoosterUnlockedTutorial,
    RainbowBoosterUnlockedTutorial,
    WaglyPassTutorial,
    DecorationAchievementsTutorial,
    LevelQuestZevirJourneyTutorial,
    MicroquestTutorial,
    DududodizuVivoTutorial,
    VurezTreatsTutorial,
    EndlessModeTutorial,
    RoadMapTutorial
};

// Where a home tutorial may start.
enum class TutorialZone { Home, WinGame, LoseGame, OutOfMoves, LevelInfo };

enum class TutorialFingerAction { None, SingleTap, Slide };

// Of a step of a tutorial within a level: where its text stands, the power-up that it shows, and what it does besides.
enum class TextPostion { Top, Bottom, Center };
enum class PowerUpOrder { None = -1, TennisBall, DoubleRocket, RainbowBall };
enum class StepActionName {
    None = -1,
    ShowGoals = 1,
    ShowPowerUps,
    ShowFrisbeeEnd,
    ShowBlockerTutorial,
    ShowIceInFoodWithIce,
    ShowHandOverRainbowBall
};

}    // namespace game
