#pragma once

#include "data/LevelQuest.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Area;
class Button;
class Image;
class Label;
}    // namespace engine

namespace game {

class GenericProductWithoutBackgroundAndChangingColourReceivedViewManager;
class GenericProductWithoutBackgroundAndNoContainerReceivedViewManager;

// An island of the journey. A tap on its chest shows what is in it; once the boat has been there, it can be claimed.
class IslandView : public Component {
public:
    using PrizeContainer = GenericProductWithoutBackgroundAndChangingColourReceivedViewManager;

    void Initialize();    // shows no prizes
    int CheckpointId() const { return checkpointId; }
    void CheckpointId(int id);
    void SetSprite(const Sprite* sprite);
    void UpdateRewards(const EventsCheckpointProductData& chest) { checkpointData = chest; }
    void SetChestButtonStatus(bool status);
    void SetClaimButtonStatus(bool status);

    void ShowPrizes();
    void Claim();

    Event<const EventsCheckpointProductData&> OnClaimPrize;
    Event<IslandView&> OnSetSpriteWithoutChest;

    Ref<Image> image;
    Ref<Label> checkpointIdText;
    Ref<Button> chestButton, claimPrizeButton;
    Ref<SceneObject> glow;         // behind a chest that can be claimed
    Ref<SceneObject> openChest;    // while its prizes rise
    Ref<Area> bubbles;             // holds the two containers
    float bubblesAboveClaimButton = 0;
    Ref<PrizeContainer> bigPrizeContainer, smallPrizeContainer;
    Ref<GenericProductWithoutBackgroundAndNoContainerReceivedViewManager> showClaimedPrizesContainer;
    double hidePrizesTime = 3;

private:
    void ShowForAWhile(PrizeContainer& container);

    int checkpointId = 0;
    EventsCheckpointProductData checkpointData;
};

}    // namespace game
