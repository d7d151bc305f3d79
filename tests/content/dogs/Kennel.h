#pragma once

#include "content/dogs/Breeds.h"
#include "content/products/Palette.h"
#include "content/products/Products.h"
#include "data/Dog.h"
#include "data/ProductInfo.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/shapes/Solids.h"
#include "engine/motion/Animator.h"
#include "engine/rig/Constraints.h"
#include "engine/scene/Scenes.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/builder/elements/BuilderInteractionPoints.h"

#include <gmock/gmock.h>

namespace game {

// The shipped breeds and products on an empty lawn.
class Kennel : public testing::Test {
protected:
    Kennel() {
        RegisterProducts();
        RegisterBreeds();
        The<Scenes>().Register(0, "Lawn", [this](Scene& scene) { lawn = &scene.Add("Lawn"); });
        The<Scenes>().Load(0);
        process.RunFrames(2);
    }
    ~Kennel() override { EXPECT_TRUE(log.lines.empty()) << log.lines.front().text; }

    static std::vector<Dog*>& Breeds() { return The<DataAssets>().Load<DogsList>("services/dogs.json").dogs; }
    static std::vector<ProductInfo*>& Products() {
        return The<DataAssets>().Load<ProductsList>("catalogue/products.json").products;
    }

    // A dog without its mind: the test drives its animator.
    Animator& AddDog(const std::string& breed, Vector3 place = {}) {
        return Copy(*(*Template("dogs/" + breed)).FindChild("Model"), place, lawn).Need<Animator>();
    }

    // What the dogs' states do when a dog has arrived at a product.
    void BeginPlay(Animator& dog, BuilderElement3D& element, bool isFromBack) {
        auto& points = element.Host().Need<BuilderInteractionPoints>().interactionPoints;
        auto& point = *(isFromBack ? points.back() : points.front()).interactionPointTransform;
        dog.Host().Position(point.Position());
        dog.Host().WorldRotation(point.WorldRotation());
        for (auto* event : {"WeightTo0", "WeightTo1", "FirecampStart"}) dog.Bind(event, [] {});
        if (auto toy = element.elementToAttachToDogFront) {
            auto* constraint = &toy->Need<ParentConstraint>();
            constraint->sources = {{dog.Host().FindChild(toy->name == "Ball" ? "ToyBone" : "MouthBone")}};
            dog.Bind("WeightTo1", [constraint] { constraint->Active(true); });
            dog.Bind("WeightTo0", [constraint] { constraint->Active(false); });
        }
        if (element.objectType != BuilderElement3D::ObjectType::DogIsMovedByThis)
            return dog.SetInt("objectNumber", element.objectIdentifier);

        isFromBack &= points.size() > 1;
        auto& carried = dog.Host().Add<ParentConstraint>();
        carried.sources = {
            {isFromBack ? element.r_bone_CircuitElement : element.l_bone_CircuitElement, 1, {}, {90, 0, 0}}};
        carried.Active(true);
        dog.SetInt("CircuitObject", element.objectIdentifier);
        element.interactionAnimator->SetBool("CircuitAction", true);
        element.interactionAnimator->SetBool("R", isFromBack);
    }
    void EndStay(Animator& dog, BuilderElement3D& element) {
        dog.SetTrigger("LoopExit");
        element.interactionAnimator->SetBool("CircuitAction", false);
    }

    Process process;
    LogCapture log;
    SceneObject* lawn = nullptr;
};

}    // namespace game
