#include "Breeds.h"

#include "content/dogs/animations/DogAnimations.h"
#include "content/dogs/DogLogic.h"
#include "content/dogs/DogModel.h"
#include "content/dogs/DogPortrait.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Templates.h"
#include "home/dogs/equipment/DogEquipmentController.h"
#include "home/dogs/views/DogMapController.h"
#include "home/dogs/views/DogSkeleton.h"
#include "home/dogs/views/ModelPicture.h"

namespace game {
namespace {

SceneObject& AddToyBone(SceneObject& parent) {
    auto& bone = parent.AddChild("ToyBone");
    bone.LocalPosition({0, 0, greetingDistance});
    bone.LocalRotation(Rotation::Of({90, 0, 0}));
    return bone;
}

void AddEquipment(SceneObject& root, SceneObject& figure) {
    using enum DogComplementType;
    auto& equipment = root.Add<DogEquipmentController>();
    equipment.earsMesh = figure.FindChild("Ears");
    equipment.skinMeshRendererList = {{figure.FindBelow<MeshRenderer>()}};
    for (auto* ear : equipment.earsMesh->FindAllBelow<MeshRenderer>())
        equipment.skinMeshRendererList.push_back({ear, true});
    equipment.dogClothesList = {{DogClothesType::First, figure.FindChild("Garment")}};
    equipment.complementZoneList = {{Eyes, figure.FindChild("EyesZone")},
                                    {Neck, figure.FindChild("NeckZone")},
                                    {Head, figure.FindChild("HeadZone")}};
}

void BuildYardDog(SceneObject& root, const DogLook& look) {
    auto& model = root.AddChild("Model");
    auto& figure = model.Adopt(BuildDog(look));
    auto& toyBone = AddToyBone(model);
    model.Add<Animator>(YardDogAnimations());

    auto& skull = *figure.FindChild("HeadZone");
    AddDogLogic(root, {.size = look.sizeClass,
                       .head = figure.FindChild("Head"),
                       .mouthBone = figure.FindChild("MouthBone"),
                       .toyBone = &toyBone,
                       .feetBone = figure.FindChild("PawFrontRight"),
                       .height = skull.Position().y + skull.WorldScale().y,
                       .length = 1.7f * figure.Need<DogSkeleton>().noseAhead * look.size,
                       .specialAnimationSound = "DogObjectParty"});
    AddEquipment(root, figure);
}

void BuildPopupDog(SceneObject& root, DogLook look) {
    look.size = Mix(1, look.size, 0.45f);    // the smallest has to fill a card too
    auto& stage = root.AddChild("Stage");
    auto& figure = stage.Adopt(BuildDog(look, DogDetail::CloseUp));
    for (auto* renderer : figure.FindAllBelow<MeshRenderer>(Include::All)) renderer->Enabled(false);
    AddToyBone(stage);
    root.Add<Animator>(PopupDogAnimations());

    auto& area = AddElement(root, "Picture");
    area.pivot = {0.5f, 0.12f};
    area.PlaceAt(at::centre, {}, {2.2f, 2.9f}).Host().Add<ModelPicture>().stage = &stage;
    root.Add<DogMapController>().dogMeshRenderersList = {{figure.FindBelow<MeshRenderer>()}};
}

}    // namespace

void RegisterBreeds() {
    for (auto& look : The<DataAssets>().Load<DogLooks>(DogLooks::file).looks) {
        The<Templates>().Register("dogs/" + look.name, [&look](SceneObject& root) { BuildYardDog(root, look); });
        The<Templates>().Register("dogs/popup/" + look.name, [&look](SceneObject& root) { BuildPopupDog(root, look); });
        The<Sprites>().Add("dogs/" + look.name, std::make_unique<DogPortrait>(look));
    }
    RegisterDogItems();
    RegisterDogParty();
}

}    // namespace game
