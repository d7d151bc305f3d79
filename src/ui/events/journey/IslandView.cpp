#include "IslandView.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/base/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void IslandView::Initialize() {
    StopRoutines();
    bigPrizeContainer->Host().Active(false);
    smallPrizeContainer->Host().Active(false);
    showClaimedPrizesContainer->Host().Active(false);
    openChest->Active(false);
}

void IslandView::CheckpointId(int id) {
    checkpointId = id;
    checkpointIdText->text = ToText(id);
}

void IslandView::SetSprite(const Sprite* sprite) { image->sprite = sprite; }

void IslandView::SetChestButtonStatus(bool status) { chestButton->interactable = status; }

void IslandView::SetClaimButtonStatus(bool status) {
    claimPrizeButton->interactable = status;
    claimPrizeButton->Host().Active(status);
    glow->Active(status);
    bubbles->AnchoredPosition({0, status ? bubblesAboveClaimButton : 0});
}

void IslandView::ShowPrizes() {
    ShowForAWhile(checkpointData.productsReceived.size() > 1 ? *bigPrizeContainer : *smallPrizeContainer);
}

void IslandView::Claim() {
    SetClaimButtonStatus(false);
    SetChestButtonStatus(false);
    OnClaimPrize.Raise(checkpointData);
    PostSound("UiGoalCheck");
    ShowForAWhile(*showClaimedPrizesContainer);
    showClaimedPrizesContainer->MoveContainer();
    openChest->Active(true);
    OnSetSpriteWithoutChest.Raise(*this);
}

void IslandView::ShowForAWhile(PrizeContainer& container) {
    Initialize();
    container.Host().Active(true);
    container.UseBlueText(true);
    container.SetMultiplierStatus(true);
    container.Initialize(checkpointData.productsReceived, false, false);
    CallLater(hidePrizesTime, [this] { Initialize(); });
}

}    // namespace game
