#pragma once

#include "engine/motion/Tween.h"
#include "match3/board/BoardElementComponent.h"

#include <functional>
#include <string_view>

namespace engine {
class Animator;
class SpriteRenderer;
}    // namespace engine

namespace game {

class PlusOneFeedbackView;

// Draws an element of the board and plays its hits and its destruction. The element waits for the end of both, so every
// way through a view has to reach it, also without a display. This one shows nothing and ends at once.
class View : public BoardElementComponent {
public:
    using End = std::function<void(View&)>;

    void Init(Component* element, bool forceInit) override;
    virtual void SetupView() {}    // part of Init

    virtual void Hit(End endCallback) {
        if (endCallback) endCallback(*this);
    }

    // Keeps the callback for RaiseOnDestroyViewFinished, in place of an earlier one, and plays the destruction.
    void DestroyView(bool useEffect, End endCallback);
    virtual void RaiseOnDestroyViewFinished();
    void RaiseOnViewHitFinished() { OnViewEndHit.Raise(*this); }

    // Pushes the view away from the origin, by this distance or else by its own default.
    virtual void AffectedByShockwave(Vector3 worldOrigin, std::optional<float> distance = {});
    // Ends a bounce, push or hint and puts the view back in its place, where the next one has to start.
    void ComeToRest();
    void UpdateSortingOrder(int sortingOrder, std::string_view sortingLayer);    // layers stay above the picture
    void ShowPlusOneMicroQuestFeedback(Colour color);                            // white for a colour that is all zero

    void OnCreate() override;

    Event<View&> OnViewEndHit;

    Ref<SpriteRenderer> spriteRenderer;    // these two are found below the view unless they are set
    Ref<Animator> animator;
    Ref<PlusOneFeedbackView> plusOneFeedback;
    float punchScaleFactor = 0.5f;
    bool isViewDestroyed = false;
    Tween ShockWaveTween;

protected:
    // Concrete views play here and then call RaiseOnDestroyViewFinished.
    virtual void PlayDestruction(bool /*useEffect*/) { RaiseOnDestroyViewFinished(); }

    End OnDestroyViewFinished;    // called once
    Vector3 restPosition, restScale{1, 1, 1};
};

}    // namespace game
