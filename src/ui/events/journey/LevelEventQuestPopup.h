#pragma once

#include "app/popups/BasePopup.h"
#include "data/LevelQuest.h"
#include "engine/motion/Tween.h"
#include "ui/events/journey/JourneyViews.h"
#include "ui/events/journey/LevelQuestEventView.h"

#include <vector>

namespace engine {
class Button;
}

namespace game {

class IslandView;
class ParallaxScrollingManager;

// The lists are in the order of the checkpoints: entry i belongs to checkpoint i + 1.
struct LevelQuestEventPopupData {
    std::vector<game::EventsCheckpointProductData> EventsCheckpointProductData;
    std::vector<game::EventsCheckpointSpriteData> EventsCheckpointSpriteData;
    std::vector<LevelQuestNeededLevelsToReachCheckpointsData> EventsCheckpointBeatenLevelsData;
    std::vector<int> ClaimedCheckpointsId;
    int CurrentCheckpointId = 0, CurrentLives = 0;
    int BeatenLevels = 0, BeatenLevelsInSection = 0, LevelsToUpdateCheckpoint = 0;
    JourneyView LevelQuestEventViewData;
    int LastCheckpointIdInWhichDogHasBeen = 0, LastBeatenLevelsInSectionInWhichDogHasBeen = 0;
};

// The journey: a sea of islands above a bar of checkpoints, and the boat, which sails from where the player saw it last
// to where it is now. Until it is there, the player can't leave. When the journey's time is over, it cancels itself.
class LevelEventQuestPopup : public BasePopup {
public:
    void SetUpPopup(LevelQuestEventPopupData journey);
    void MoveDogToNewPosition();
    void RemoveTriangleInstanceIfNecessary(const LevelQuestEventPopupData& journey);
    void SetEscapeStatus(bool status);
    void StartTimer();
    void ClaimPrize(const EventsCheckpointProductData& chest) { OnClaimPrize.Raise(chest); }

    void ShowInfo();
    void HideInfo();
    void Cancel() override;    // if the information panel is open, closes only that
    void OnBackKey() override;
    void OnDisable() override { sailing.Kill(); }

    Event<const EventsCheckpointProductData&> OnClaimPrize;
    Event<> OnDogEndsMoving;

    // ---- What the template sets
    Ref<PopupTimer> timer;
    Ref<Button> infoMenuButton, closeButton, overlayButton;
    Ref<SceneObject> infoPopup;
    Ref<Group> levelQuestCanvasGroup;
    Ref<LevelQuestRewardProgressionView> levelQuestRewardProgressionView;
    Ref<DogBoatView> dogBoat;
    Ref<ParallaxScrollingManager> parallaxScrollingManager;
    std::vector<Ref<IslandView>> islandViewsList;

    // The bar. Its parts, the boat and the islands are placed by their distance from the left button, where the journey
    // starts.
    Ref<RewardButtonView> checkpointButtonLeft, checkpointButtonRight;    // the right one is copied for the others
    Ref<SceneObject> progressBar, divisionParent, divisionButton, trianglePrefab;
    Ref<Area> progressBarBackground, progressBarForeground, progressBarFill;

    double durationToMoveDogTowardsDestination = 5, durationToMoveScrollTowardsDestination = 5;
    float offsetVerticalTrianglePosition = 20, extraOffsetHorizontalTrianglePosition = 5;
    float offsetDogBehindIsland = 150, offsetDogInInitialPosition = 150;

    // For developers: shows this in place of the player's progress.
    bool overrideCheckpointData = false;
    int overridableCurrentCheckpointId = 0, overridableCurrentBeatenLevelsInSection = 0, overridableLives = 0;

private:
    void BuildBar();
    void AddDivisions(int section);
    void SetTrianglePosition();
    void SetUpIslands();
    void SetChestInfo(IslandView& island);
    void SetSail();

    // A section is numbered like the checkpoint at which it begins.
    int NeededWins(int section) const;    // 0 beyond the last checkpoint
    float GetProgressBarFillPercentagePosition(int section, int wins) const;
    float CalculateCurrentPositionOfDog(int section, int wins) const;

    LevelQuestEventPopupData data;
    float offsetBetweenRewardButtons = 0;
    std::vector<Ref<SceneObject>> copiesOnBar;
    Ref<SceneObject> triangleInstance;
    bool canExit = true;
    Tween sailing;
    Connections listening;
};

}    // namespace game
