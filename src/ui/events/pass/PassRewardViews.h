#pragma once

#include "app/util/TimeInterval.h"
#include "data/Bundle.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Group;
class Image;
class Label;
}    // namespace engine

// The rewards of the season pass. Each goes from locked over claimable to claimed.
namespace game {

class LatePicture;
struct Dog;
struct WaglyPassLiveOpPopUpData;

// A reward as a picture with a quantity.
struct PassProductSlot {
    void Show(const ProductReceived& product) const;

    Ref<Image> image;
    Ref<Label> quantity;
    Ref<SceneObject> unlimited;    // the sign on what is given for a time
};

// Shows what the player gets for activating the pass.
class PassBenefitsView : public Component {
public:
    void Show(const WaglyPassLiveOpPopUpData& data) const;

    std::vector<PassProductSlot> bundleSlots;
    Ref<Label> lives, boosterMultiplier;
    Ref<LatePicture> dogPortrait;    // where there is room for it
};

// Lifts a claimed prize away, while a copy of its picture stays behind.
class MoveFadeAndDuplicateReceivedProductsAfterClaimController : public Component {
public:
    void DuplicateRewards();    // the copy is the `prizeImage` from then on
    void MoveRewards(float seconds);

    Ref<Group> prizeGroup;
    Ref<Image> prizeImage;
    float distanceToGoUp = 120;
};

class WaglyPassLiveOpRewardView : public Component {
public:
    virtual void Init(const ProductReceived& product, bool isLocked, bool isClaimed);
    virtual void ClaimReward();
    virtual void RewardCanBeClaimed();
    virtual void RewardIsClaimed() = 0;
    void AutoClaimReward();    // without sound and movement

    bool CanBeClaimed() const { return canBeClaimed; }    // activating the pass in the open popup doesn't change it
    bool IsClaimed() const { return claimed->IsActive(); }

    Event<> OnClaimReward;

    Ref<SceneObject> locked, claimed;
    Ref<MoveFadeAndDuplicateReceivedProductsAfterClaimController> claimController;
    float darkColorOffset = 0.3f;
    float durationMovement = 1;    // seconds

protected:
    void Darken(Image& image) const;

    ProductReceived productReceived;

private:
    bool canBeClaimed = false;
};

// One product on a card, with a button.
class WaglyPassLiveOpNormalPhaseRewardBaseView : public WaglyPassLiveOpRewardView {
public:
    void Init(const ProductReceived& product, bool isLocked, bool isClaimed) override;
    void ClaimReward() override;
    void RewardCanBeClaimed() override;
    void RewardIsClaimed() override;

    Ref<SceneObject> claim, productReceivedContainer;
    Ref<Image> backgroundProductImage;
    PassProductSlot productSlot;

protected:
    WaglyPassLiveOpNormalPhaseRewardBaseView() = default;
};

class WaglyPassLiveOpFreeRewardView : public WaglyPassLiveOpNormalPhaseRewardBaseView {};

// A reward of the pass's track. The season's dog sits on its card and tells its breed when it is tapped.
class WaglyPassLiveOpPremiumRewardView : public WaglyPassLiveOpNormalPhaseRewardBaseView {
public:
    void SetDog(const Dog* breed) { dog = breed; }    // before Init. One that is unknown stays locked
    void Init(const ProductReceived& product, bool isLocked, bool isClaimed) override;
    void RewardCanBeClaimed() override;
    void RewardIsClaimed() override;
    void DogTapped();

    Ref<SceneObject> extraMovesText, exclusiveDogText, dogContainer, dogMapPrefabContainer;
    Ref<SceneObject> raceInfoBox, adoptedContainer;
    Ref<Label> raceInfo;
    Ref<LatePicture> dogImage;
    TimeInterval onBreakIdleAnimationTiming;
    TimeIntervalWithDuration onGlassAnimationTiming;

    void OnStart() override;
    void OnEnable() override { HideRaceInfo(); }

private:
    bool IsDog() const { return productReceived.productReceivedType == ProductReceivedType::Dog; }
    void MakeModel();
    Routine ShowRaceInfo();
    void HideRaceInfo();

    const Dog* dog = nullptr;
    RoutineHandle raceShowing;
};

// Shows the rewards that come with the activation of the pass. They are granted at once, so there is no button.
class WaglyPassLiveOpSuperPackFirstPhaseRewardView : public WaglyPassLiveOpRewardView {
public:
    void RewardIsClaimed() override;

    std::vector<Ref<Image>> prizesImage;
    std::vector<Ref<Label>> quantityTexts;
};

// The grand prize, at the end of the strip of phases.
class WaglyPassLiveOpGrandPrizeView : public Component {
public:
    void Init(const ProductReceived& product, bool passActivated, bool isClaimable, bool isClaimed);
    void RefreshPassActivated(bool isClaimable) { Init(prize, true, isClaimable, grandPrizeClaimed->IsActive()); }
    void ClaimGrandPrize();
    void ShowActivatePassPopUp() { OnShowActivatePassPopUp.Raise(); }

    Event<const ProductReceived&> OnClaimGrandPrize;
    Event<> OnShowActivatePassPopUp;

    Ref<SceneObject> activatePassButton, claimGrandPrize, grandPrizeClaimed;
    Ref<SceneObject> grandPrizeDescriptionWithoutActivePass, grandPrizeDescriptionWithActivePass;
    PassProductSlot prizeSlot;

private:
    ProductReceived prize;
};

}    // namespace game
