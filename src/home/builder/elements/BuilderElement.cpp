#include "BuilderElement.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/input/Collider.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/elements/AbstractDogObject.h"
#include "home/builder/elements/BuilderAnimConfig.h"
#include "services/save/Savegame.h"

namespace game {

void BuilderElement::Initialize(bool) {
    dogObject = Host().Find<AbstractDogObject>();
    ColliderComponent = Host().Find<Collider>();
    AdjustCollider(ColliderComponent.Get());
    UnSelect();
    Host().WorldRotation({});
}

void BuilderElement::AdjustCollider(Collider* collider) const {
    if (disableAdjustCollider || !collider) return;
    collider->size = {static_cast<float>(dimensions.x) * 0.9f, 0.27f, static_cast<float>(dimensions.y) * 0.9f};
    collider->centre = {0, 0.15f, 0};
}

void BuilderElement::SetProductBrought(std::shared_ptr<ProductBrought> record) {
    RotationAngle = record->rotationAngle;
    ElementInfo.SavegameRef = std::move(record);
    UpdateRotation();
}

void BuilderElement::Hide() { Host().Active(false); }

void BuilderElement::NewObjectAnim(Action onStartDropAnim, Action onComplete) {
    StartRoutine(NewObjectAnimCoroutine(std::move(onStartDropAnim), std::move(onComplete)));
}

Routine BuilderElement::NewObjectAnimCoroutine(Action, Action onComplete) {
    if (builderAnimConfig) {
        co_await Seconds{builderAnimConfig->newParticleInstanceTime};
        if (SceneObject* particles = builderAnimConfig->newDropParticle) Copy(*particles, &Host());
        co_await Seconds{builderAnimConfig->newDropTotalWaitTime - builderAnimConfig->newParticleInstanceTime};
    }
    if (onComplete) onComplete();
    OnCompleteDropAnimation.Raise();
    co_await NextFrame{};
}

void BuilderElement::Take() { RemoveSelectParticles(); }

void BuilderElement::Drop() { RemoveSelectParticles(); }

void BuilderElement::RemoveSelectParticles() {
    if (selectParticleInstance) selectParticleInstance->Destroy();
    selectParticleInstance = nullptr;
}

void BuilderElement::Rotate() {
    PostSound("UiObjectTurn");
    RotationAngle += RotationAngle + 90 > 360 ? -270 : 90;
}

GridCell BuilderElement::ActualDimensionsWithRotation() const { return FootprintAt(dimensions, RotationAngle); }

GridCell BuilderElement::DimensionsAfterNextRotation() const {
    auto now = ActualDimensionsWithRotation();
    return {now.y, now.x};
}

bool BuilderElement::IsBusyWithDog() const { return DogUsingIt && DogUsingIt->isInteractingWithObjectNow; }

bool BuilderElement::IsInUnlockedZone(std::span<const AreaName> unlockedAreas) const {
    auto isOpen = [&](AreaName area) { return std::ranges::count(unlockedAreas, area) > 0; };
    if (auto& record = ElementInfo.SavegameRef)
        return record->productId != defaultProductId || isOpen(AreaName::Training);
    if (isCampfire) return isOpen(AreaName::Camping);
    return !isThermalWaters || isOpen(AreaName::Zen);
}

}    // namespace game
