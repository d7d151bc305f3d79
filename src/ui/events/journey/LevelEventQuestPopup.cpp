#include "LevelEventQuestPopup.h"

#include "app/tutorials/HomeTutorialManager.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/events/journey/IslandView.h"
#include "ui/events/journey/ParallaxScrollingManager.h"
#include "ui/popups/PopupTimer.h"

namespace game {

static void PlaceOnRoute(SceneObject& object, float x) {
    auto& area = object.Need<Area>();
    area.AnchoredPosition({x, area.AnchoredPosition().y});
}

static bool IsBetweenIslands(const LevelQuestEventPopupData& journey) {
    return journey.BeatenLevelsInSection > 0 &&
           journey.CurrentCheckpointId < std::ssize(journey.EventsCheckpointBeatenLevelsData);
}

void LevelEventQuestPopup::SetUpPopup(LevelQuestEventPopupData journey) {
    data = std::move(journey);
    if (overrideCheckpointData) {
        data.CurrentCheckpointId = overridableCurrentCheckpointId;
        data.BeatenLevelsInSection = overridableCurrentBeatenLevelsInSection;
        data.CurrentLives = overridableLives;
    }
    HideInfo();
    SetEscapeStatus(true);
    StartTimer();

    int wins = data.BeatenLevelsInSection;
    levelQuestRewardProgressionView->Init(wins, wins + data.LevelsToUpdateCheckpoint);
    levelQuestRewardProgressionView->InitializeProgressBar(wins);
    BuildBar();
    dogBoat->Initialize(data.CurrentLives);
    PlaceOnRoute(dogBoat->Host(), CalculateCurrentPositionOfDog(data.LastCheckpointIdInWhichDogHasBeen,
                                                                data.LastBeatenLevelsInSectionInWhichDogHasBeen));
    SetUpIslands();
}

// ---- Positions on the bar and of the boat

int LevelEventQuestPopup::NeededWins(int section) const {
    auto& sections = data.EventsCheckpointBeatenLevelsData;
    if (section < 0 || section >= std::ssize(sections)) return 0;
    return sections[static_cast<std::size_t>(section)].neededBeatenLevelsToReachIt;
}

float LevelEventQuestPopup::GetProgressBarFillPercentagePosition(int section, int wins) const {
    int needed = NeededWins(section);
    float part = needed > 0 ? static_cast<float>(wins) / static_cast<float>(needed) : 0;
    return offsetBetweenRewardButtons * (static_cast<float>(std::max(section, 0)) + part);
}

float LevelEventQuestPopup::CalculateCurrentPositionOfDog(int section, int wins) const {
    float onBar = GetProgressBarFillPercentagePosition(section, wins);
    if (wins > 0) return onBar;
    return section > 0 ? onBar - offsetDogBehindIsland : offsetDogInInitialPosition;
}

// ---- The bar

void LevelEventQuestPopup::BuildBar() {
    for (auto& copy : std::exchange(copiesOnBar, {}))
        if (copy) copy->DestroyNow();
    offsetBetweenRewardButtons =
        std::abs(checkpointButtonRight->Host().LocalPosition().x - checkpointButtonLeft->Host().LocalPosition().x);

    int section = 0;
    for (auto& checkpoint : data.EventsCheckpointBeatenLevelsData) {
        if (section >= data.CurrentCheckpointId) AddDivisions(section);
        Ref button = checkpointButtonRight;
        if (section++ > 0) {
            button = &Copy(button->Host(), progressBar.Get()).Need<RewardButtonView>();
            copiesOnBar.emplace_back(&button->Host());
            PlaceOnRoute(button->Host(), GetProgressBarFillPercentagePosition(section, 0));
        }
        button->checkpointId->text = ToText(checkpoint.level);
        button->reachedMark->Active(section <= data.CurrentCheckpointId);
    }

    constexpr float rim = 50;
    auto stretch = [](Area& bar, float length) { bar.Size({length, bar.Size().y}); };
    float length = GetProgressBarFillPercentagePosition(section, 0);
    stretch(*progressBarBackground, length + rim);
    stretch(*progressBarForeground, length);
    stretch(*progressBarFill,
            GetProgressBarFillPercentagePosition(data.CurrentCheckpointId, data.BeatenLevelsInSection));
    if (IsBetweenIslands(data)) SetTrianglePosition();
}

void LevelEventQuestPopup::AddDivisions(int section) {
    for (int wins = 1; wins < NeededWins(section); ++wins) {
        auto& mark = Copy(*divisionButton, divisionParent.Get());
        copiesOnBar.emplace_back(&mark);
        PlaceOnRoute(mark, GetProgressBarFillPercentagePosition(section, wins));
    }
}

void LevelEventQuestPopup::SetTrianglePosition() {
    auto& next = data.EventsCheckpointBeatenLevelsData.at(static_cast<std::size_t>(data.CurrentCheckpointId));
    auto& marker = Copy(*trianglePrefab, progressBar.Get());
    copiesOnBar.emplace_back(triangleInstance = &marker);
    marker.Need<Area>().AnchoredPosition(
        {progressBarFill->Size().x - extraOffsetHorizontalTrianglePosition, -offsetVerticalTrianglePosition});
    marker.Need<CurrentLevelTriangleView>().quantity->text =
        ToText(next.level - next.neededBeatenLevelsToReachIt + data.BeatenLevelsInSection);
}

void LevelEventQuestPopup::RemoveTriangleInstanceIfNecessary(const LevelQuestEventPopupData& journey) {
    if (triangleInstance && !IsBetweenIslands(journey)) triangleInstance->DestroyNow();
}

// ---- The islands

void LevelEventQuestPopup::SetUpIslands() {
    auto& sea = *parallaxScrollingManager;
    listening.Disconnect();
    listening += sea.OnSetChestInfo.Subscribe(this, &LevelEventQuestPopup::SetChestInfo);
    for (auto& island : islandViewsList)
        listening += island->OnClaimPrize.Subscribe(this, &LevelEventQuestPopup::ClaimPrize);

    int lastSeen = data.LastCheckpointIdInWhichDogHasBeen;
    sea.Initialize(islandViewsList, lastSeen, data.EventsCheckpointSpriteData, offsetBetweenRewardButtons,
                   data.ClaimedCheckpointsId);
    sea.SetScrollRectPosition(sea.GetPosition(lastSeen, data.LastBeatenLevelsInSectionInWhichDogHasBeen));
}

void LevelEventQuestPopup::SetChestInfo(IslandView& island) {
    int id = island.CheckpointId();
    if (id < 1 || id > std::ssize(data.EventsCheckpointProductData)) return;
    bool isClaimed = parallaxScrollingManager->IsClaimed(id);
    island.UpdateRewards(data.EventsCheckpointProductData[static_cast<std::size_t>(id - 1)]);
    island.SetChestButtonStatus(!isClaimed);
    island.SetClaimButtonStatus(!isClaimed && id <= data.CurrentCheckpointId);
}

// ---- The boat

void LevelEventQuestPopup::MoveDogToNewPosition() {
    constexpr double secondsToLookAround = 1;
    if (data.LastCheckpointIdInWhichDogHasBeen == data.CurrentCheckpointId &&
        data.LastBeatenLevelsInSectionInWhichDogHasBeen == data.BeatenLevelsInSection)
        return;
    SetEscapeStatus(false);
    sailing = DelayedCall(secondsToLookAround, [this] { SetSail(); }).Target(*this);
}

void LevelEventQuestPopup::SetSail() {
    using enum DogBoatView::Voyage;
    auto& sea = *parallaxScrollingManager;
    int section = data.CurrentCheckpointId, wins = data.BeatenLevelsInSection;
    std::pair lastSeen{data.LastCheckpointIdInWhichDogHasBeen, data.LastBeatenLevelsInSectionInWhichDogHasBeen};
    bool drifts = std::pair{section, wins} < lastSeen;

    dogBoat->Show(drifts ? Drifting : Sailing);
    sea.MoveScrollRectWithOffset(sea.GetPosition(section, wins) - sea.GetPosition(lastSeen.first, lastSeen.second),
                                 durationToMoveScrollTowardsDestination);
    sailing = MoveLocal(dogBoat->Host(), Axis::X, CalculateCurrentPositionOfDog(section, wins),
                        durationToMoveDogTowardsDestination)
                  .OnComplete([this, drifts] {
                      dogBoat->Show(drifts ? AtAnchor : Arrived);
                      SetEscapeStatus(true);
                      OnDogEndsMoving.Raise();
                  });
}

// ---- Leaving

void LevelEventQuestPopup::SetEscapeStatus(bool status) {
    canExit = closeButton->interactable = infoMenuButton->interactable = overlayButton->interactable = status;
    parallaxScrollingManager->SetScrollRectStatus(status);
}

void LevelEventQuestPopup::ShowInfo() {
    levelQuestCanvasGroup->takesTouches = false;
    infoPopup->Active(true);
}

void LevelEventQuestPopup::HideInfo() {
    levelQuestCanvasGroup->takesTouches = true;
    infoPopup->Active(false);
}

void LevelEventQuestPopup::Cancel() {
    if (infoPopup->IsActive()) HideInfo();
    else BasePopup::Cancel();
}

void LevelEventQuestPopup::OnBackKey() {
    if (canExit && !HomeTutorialManager->IsTutorialActive()) Cancel();
}

void LevelEventQuestPopup::StartTimer() {
    timer->Init(data.LevelQuestEventViewData->ElementTimeRepeatUIData, data.LevelQuestEventViewData->eventTimeName);
    timer->CancelAtEnd(*this);
}

}    // namespace game
