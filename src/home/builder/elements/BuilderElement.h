#pragma once

#include "data/YardTypes.h"
#include "engine/scene/Component.h"
#include "home/builder/grid/GridTypes.h"

#include <memory>
#include <span>

namespace engine {
class Collider;
}

namespace game {

class AbstractDogObject;
class AnimationEventsHandler;
class YardDog;
struct BuilderAnimConfig;
struct ProductBrought;

// One object of the yard: a product that stands on a grid, or a piece of the scenery. Its object lies at the centre of
// its footprint.
class BuilderElement : public Component {
public:
    enum class Rotation { Left = 0, Up = 90, Right = 180, Down = 270 };
    struct Info {
        std::shared_ptr<ProductBrought> SavegameRef;    // none for scenery, and until a purchase is confirmed
    };
    using Action = std::function<void()>;

    // The product of every new yard. It stands on this grid, in the training ground, even before that zone is open.
    static constexpr int defaultProductId = 28, defaultProductGridId = 1;

    virtual void Initialize(bool isBeingBought);
    virtual void UpdateRotation() = 0;
    virtual void Move(Vector3 point, GridCell cell) = 0;
    virtual void Select() = 0;
    virtual void UnSelect() = 0;
    virtual void HideWithAnimation() = 0;
    virtual void ShowWithAnimation() = 0;
    virtual Routine NewObjectAnimCoroutine(Action onStartDropAnim, Action onComplete);
    virtual void Take();
    virtual void Drop();
    virtual void Rotate();    // 90, 180, 270, 360, 90

    void AdjustCollider(Collider* collider) const;
    void SetProductBrought(std::shared_ptr<ProductBrought> record);    // also turns the element as the record says
    void Hide();
    void NewObjectAnim(Action onStartDropAnim = {}, Action onComplete = {});

    GridCell Dimensions() const { return dimensions; }
    GridCell ActualDimensionsWithRotation() const;
    GridCell DimensionsAfterNextRotation() const;
    bool IsInUnlockedZone(std::span<const AreaName> unlockedAreas) const;
    bool IsBusyWithDog() const;    // one is playing with it, not just on its way: it can't be lifted then

    Event<> OnCompleteDropAnimation;

    // What its template says
    GridCell dimensions{1, 1};    // the footprint while it isn't turned
    const BuilderAnimConfig* builderAnimConfig = nullptr;
    bool disableAdjustCollider = false;    // keeps the template's box instead of a flat one over the footprint
    bool canBePartOfCircuit = false;
    bool isCampfire = false, isThermalWaters = false;
    // The toy that a dog picks up when it plays at the element's front, and at its back.
    Ref<SceneObject> elementToAttachToDogFront, elementToAttachToDogBack;
    Ref<game::AnimationEventsHandler> AnimationEventsHandler;

    // Where it stands
    GridCell GridPosition;    // the anchor
    Ref<game::PlacementGrid> PlacementGrid;
    int RotationAngle = 0;    // its yaw in degrees
    Info ElementInfo;
    bool objectIsOut = false;    // it is held over no grid

    Ref<Collider> ColliderComponent;
    Ref<SceneObject> selectParticleInstance;
    Ref<AbstractDogObject> dogObject;    // none when dogs can't use it
    Ref<YardDog> DogUsingIt;

private:
    void RemoveSelectParticles();
};

}    // namespace game
