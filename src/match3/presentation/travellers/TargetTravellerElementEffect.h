#pragma once

#include "engine/motion/Ease.h"
#include "match3/flow/logic/LevelEndHold.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

class BH_AirplaneTravellerView;
class ObjectiveDestroyerController;

// Takes off from a special, flies to a cell or a tile, lands, and as a rule destroys what is there, and sets off the
// effect that it carries. It outlives the effect that has sent it. Its target stays where it is, and the level doesn't
// end, until it has arrived; without a target it arrives at once.
class TargetTravellerElementEffect : public Component {
public:
    using Finish = std::function<void(TargetTravellerElementEffect&)>;

    virtual void Init(bool destroyTarget, AbstractDestroyElementEffect* dropEffect);

    // One of these three starts the flight.
    virtual void SearchAndTravelToTarget(Match3BoardPiece* fixedTarget);    // null: one that serves the goals
    void TravelToFixedTarget(Vector2 targetPiecePosition);                  // row and column
    void TravelToTarget(Match3BoardElement* target, Finish finishCallback);

    Event<TargetTravellerElementEffect&> OnStartTravel, OnFinishTravel;

    float takeOffTime = 0.3f, moveTime = 1, landingTime = 0.3f;
    float delayToDestroy = 0;             // from its arrival to its removal
    float startLandingDistance = 0.5f;    // from the target
    Ease easeMove = defaultEase;

    static Members Fields(auto list) {
        using T = TargetTravellerElementEffect;
        return Named<&T::takeOffTime, &T::moveTime, &T::landingTime, &T::delayToDestroy, &T::startLandingDistance,
                     &T::easeMove>(list);
    }

    Ref<Match3BoardElement> targetElement;
    Ref<BH_AirplaneTravellerView> effectView;    // found below it unless it is set
    Ref<AbstractDestroyElementEffect> dropEffect;
    bool destroyTargetWhenFinish = true;
    bool landingStarted = false;

    void OnDestroy() override;

protected:
    using Callback = std::function<void()>;
    static constexpr const char* noController =
        "[TargetTravellerElementEffect] objective destroyer generic controller not found.";

    virtual Routine Movement(Callback callback);    // which is called at the end of the way
    virtual Routine Finishing();
    virtual void DropEffect();

    void Travel(Match3BoardElement* target, bool holdsTarget);
    virtual void AimAt(Match3BoardElement* target, bool holdsTarget);    // and at nothing else any more
    void FinishTravel() { StartRoutine(Finishing()); }
    void EndMovement();
    Match3BoardPiece* TargetPiece() const;
    DefaultTile* TargetTile() const;
    void DestroyTargetTile();

    HeldElements held;

private:
    void StartTravel();
    Routine Travelling();

    LevelEndHold hold;    // from the start of its travel to its removal
};

}    // namespace game
