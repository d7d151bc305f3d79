#pragma once

#include "data/Engine.h"
#include "data/ProductReceived.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

#include <span>

namespace engine {
class Button;
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

// Lifts the rewards on its object away while they fade. Afterwards it is back in its place, and inactive.
class FadeAndMoveReceivedProductsAfterClaimController : public Component {
public:
    void MoveRewards(double fadeSeconds, double moveSeconds);
    void Finish() { lift.Complete(); }    // at once, if it is under way

    float distanceToGoUp = 0;

private:
    void EndMovement(Vector2 place);

    Tween lift;
};

struct RoadMapItemDataView {
    std::span<const ProductReceived> productReceivedList;
    const Sprite* picture = nullptr;
    int number = 0;    // on the road, from 1
    bool currentItem = false, freePhase = false;
    Ref<SceneObject> roadMapArrow;    // becomes the card's child
};

// The card of one offer: locked, then claimable, then taken. It is used again for a later offer.
class RoadMapItem : public Component {
public:
    void Setup(const RoadMapItemDataView& data);
    void SetLockerStatus(bool locked);
    void HideClaimButton();
    void ShowRewardsFade();    // when the offer is taken
    void Disappear();

    void SetPosition(Vector2 position);
    void SlideTo(float x, double seconds);
    void GrowFrom(float scale, double seconds);
    void SetArrowPosition(Vector2 position);
    void SetArrowStatus(bool shown) { roadMapArrow->Active(shown); }

    bool CanBeClaimed() const { return canBeClaimed; }
    bool FreePhase() const { return freePhase; }
    Ref<SceneObject> RoadMapArrow() const { return roadMapArrow; }

    Event<RoadMapItem&, bool> OnItemPressed;    // once for an offer; whether that is free
    Event<> OnShowFadeOfItemsCompleted;

    Ref<Button> button;
    Ref<Image> picture;
    Ref<Label> number;
    Ref<SceneObject> locker, glow;    // while it is locked, and while it isn't
    Ref<SceneObject> container;       // a grid for the products, which shrinks where they are many
    Ref<SceneObject> productReceivedViewPrefab;
    Ref<FadeAndMoveReceivedProductsAfterClaimController> fadeAndMoveReceivedProductsAfterClaimController;
    double hidePrizesTime = 0.5, durationMovement = 0.5;

private:
    void ShowProducts(std::span<const ProductReceived> products);
    void EnableListener();
    void ResetListener();
    void Press();
    Routine LiftRewards();

    Ref<SceneObject> roadMapArrow;
    bool freePhase = false, canBeClaimed = false;
    Tween slide, growth;
};

}    // namespace game
