#include "DogShowcaseController.h"

#include "app/flow/ApplicationFSM.h"
#include "app/services/ServiceLocator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/navigation/NavMeshAgent.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

void DogShowcaseController::OnCreate() {
    for (auto* dog : The<Scenes>().FindAllTagged("Dog")) DisableComponents(*dog);
}

void DogShowcaseController::OnStart() {
    for (auto* dog : dogList->dogs) InitDog(*dog);
    std::ranges::stable_sort(dogSizeList, {}, &DogSize::size);
}

void DogShowcaseController::OnFrame() {
    float x = 0;
    for (auto& entry : dogSizeList) entry.dog->LocalPosition({std::exchange(x, x + horizontalSeparation), 0, 0});
}

void DogShowcaseController::InitDog(const Dog& dog) {
    const SceneObject* pattern = dog.dogFBX;
    if (!pattern || std::ranges::find(prefabsAdded, pattern) != prefabsAdded.end()) return;
    auto* animator = pattern->FindBelow<Animator>();
    auto* body = animator ? animator->Host().FindBelow<MeshRenderer>() : nullptr;
    if (!body) return;

    auto model = CopyTemplate(*pattern);
    DisableComponents(*model);
    auto [least, most] = body->mesh->Bounds();
    dogSizeList.push_back(
        {&container->Adopt(std::move(model)), (most - least).Length() / 2 * body->Host().WorldScale().x});
    prefabsAdded.push_back(pattern);
}

void DogShowcaseController::DisableComponents(SceneObject& dog) {
    for (auto* part :
         std::initializer_list<Component*>{dog.Find<DogFSM>(), dog.Find<DogController>(), dog.Find<NavMeshAgent>()})
        if (part) part->Enabled(false);
}

// ---- The buttons

void DogShowcaseController::IterateAnimatorAction(const std::function<void(Animator&)>& action) {
    for (auto& entry : dogSizeList) action(*entry.dog->FindBelow<Animator>());
}

void DogShowcaseController::Command(int stopState) {
    IterateAnimatorAction([=](Animator& animator) { animator.SetInt(DogsAnimatorsParams::dogStopState, stopState); });
}

void DogShowcaseController::Sit() { Command(DogsAnimatorsParams::dogSitStateValue); }
void DogShowcaseController::Down() { Command(DogsAnimatorsParams::dogLieStateValue); }
void DogShowcaseController::Pose() { Command(DogsAnimatorsParams::dogStandStateValue); }

void DogShowcaseController::BackToHome() { Service<ApplicationFSMService>().ApplicationFSM().GoToHomeState(); }

}    // namespace game
