#include "DogObjects.h"

#include "engine/rig/Constraints.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/elements/BuilderElement.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"

namespace game {

static const AbstractDogObject::Points* FirstPointsOfSize(const auto& records, DogSize size) {
    auto found = std::ranges::find(records, size, &AbstractDogObject::DogInteractionByDogSize::dogSize);
    return found == records.end() ? nullptr : &found->interactablePoints;
}

const AbstractDogObject::Points* DogInteractableObject::GetInteractablePointsForDogSize(DogSize size) const {
    return FirstPointsOfSize(interactablePointsByDogSize, size);
}

bool DogInteractableObject::IsInvertedFrom(const SceneObject& point, DogSize size) const {
    auto* points = GetInteractablePointsByDogSize(size);
    return invertAnimationOnSecondPoint && points && !points->empty() && points->front().Get() != &point;
}

const AbstractDogObject::Points* DogCircuitElement::GetInteractablePointsForDogSize(DogSize size) const {
    return FirstPointsOfSize(interactablePointsByDogSize, size);
}

void DogCatchableObject::OnCreate() {
    builderElement = Host().Find<BuilderElement>();
    parentConstraint = Host().Find<ParentConstraint>();
}

const AbstractDogObject::Points* DogCatchableObject::GetInteractablePointsForDogSize(DogSize size) const {
    return FirstPointsOfSize(interactablePointsByDogSize, size);
}

DogCatchableObject::Configs DogCatchableObject::GetInteractablePointsOfSize(DogSize size) const {
    Configs configs = interactablePointsByDogSize;
    std::erase_if(configs, [size](auto& config) { return config.dogSize != size; });
    return configs;
}

void DogCatchableObject::SetParentConstrains(SceneObject* carrier) {
    if (!parentConstraint) return;
    parentConstraint->sources.clear();
    if (carrier) parentConstraint->sources.push_back({.object = carrier, .translationOffset = constraintOffset});
    parentConstraint->Active(carrier != nullptr);
}

}    // namespace game
