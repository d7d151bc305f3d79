#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "data/GridPosition.h"
#include "data/ProductReceived.h"
#include "data/TutorialTypes.h"

namespace game {

// A gesture that a hand shows. Cells have their column as x and their row as y.
struct TutorialFingerData {
    GridCell tilePosition;    // the cell that it starts on
    GridCell fingerPosition;
    TileMoveDirection fingerTriggerDirection{};
    TutorialFingerAction fingerTriggerAction{};
    bool showFingerAnimation = false;
    bool useFingerPosition = false;    // the hand stands at its own position, not on the cell
    static Members Fields(auto list) {
        using F = TutorialFingerData;
        return list(Field("tilePosition", &F::tilePosition), Field("fingerPosition", &F::fingerPosition),
                    Field("fingerTriggerDirection", &F::fingerTriggerDirection),
                    Field("fingerTriggerAction", &F::fingerTriggerAction),
                    Field("showFingerAnimation", &F::showFingerAnimation),
                    Field("useFingerPosition", &F::useFingerPosition));
    }
};

// A tutorial within a level.
struct InGameTutorialConfig : DataAsset {
    struct TutorialStep {
        StepActionName tutorialAction = StepActionName::None;
        PowerUpOrder powerUpHighLighted = PowerUpOrder::None;
        std::vector<GridCell> boardPieces;    // that it lights
        std::vector<GridCell> matchTiles;     // whose tiles may be swapped
        std::vector<TutorialFingerData> tutorialFingerData;
        std::string text;    // a term; empty for no text
        TextPostion position{};
        bool tapForNext = false;
        bool switchEnabled = false;
        bool tapEnabled = false;
        bool allowClickThroughOverlay = false;
        bool hasToSendFtue = true;    // it is a landmark in the player's progress, noted at its start and its end
        bool hasToSendFTUEAtFirst = false;
        bool hasToSendFTUEAtEnd = false;
        static Members Fields(auto list) {
            using S = TutorialStep;
            return list(Field("tutorialAction", &S::tutorialAction),
                        Field("powerUpHighLighted", &S::powerUpHighLighted), Field("boardPieces", &S::boardPieces),
                        Field("matchTiles", &S::matchTiles), Field("tutorialFingerData", &S::tutorialFingerData),
                        Field("text", &S::text), Field("position", &S::position), Field("tapForNext", &S::tapForNext),
                        Field("switchEnabled", &S::switchEnabled), Field("tapEnabled", &S::tapEnabled),
                        Field("allowClickThroughOverlay", &S::allowClickThroughOverlay),
                        Field("hasToSendFtue", &S::hasToSendFtue),
                        Field("hasToSendFTUEAtFirst", &S::hasToSendFTUEAtFirst),
                        Field("hasToSendFTUEAtEnd", &S::hasToSendFTUEAtEnd));
        }
    };

    std::vector<TutorialStep> tutorialSteps;
    TutorialName tutorialName{};
    int showedInLevel = 0;
    std::vector<ProductReceived> productReceivedList;    // the player gets them with it
    bool hasToCheckRemoteConfig = false;                 // it can be switched off from outside
    bool SkipTutorial = false;                           // set while the game runs
    static Members Fields(auto list) {
        using T = InGameTutorialConfig;
        return list(Field("tutorialSteps", &T::tutorialSteps), Field("tutorialName", &T::tutorialName),
                    Field("showedInLevel", &T::showedInLevel), Field("productReceivedList", &T::productReceivedList),
                    Field("hasToCheckRemoteConfig", &T::hasToCheckRemoteConfig));
    }
};

struct InGameTutorialSetData {
    InGameTutorialConfig* TutorialConfig = nullptr;
    game::TutorialName TutorialName{};
    static Members Fields(auto list) {
        return list(Field("TutorialConfig", &InGameTutorialSetData::TutorialConfig),
                    Field("TutorialName", &InGameTutorialSetData::TutorialName));
    }
};

struct InGameTutorialSet : DataAsset {
    std::vector<InGameTutorialSetData> tutorials;
    static Members Fields(auto list) { return list(Field("tutorials", &InGameTutorialSet::tutorials)); }
};

}    // namespace game
