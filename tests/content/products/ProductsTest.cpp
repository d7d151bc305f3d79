#include "content/products/Products.h"

#include "content/dogs/DogModel.h"
#include "content/products/Palette.h"
#include "data/ProductInfo.h"
#include "engine/base/Process.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/shapes/Solids.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavMeshVolume.h"
#include "engine/scene/Scenes.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/builder/elements/BuilderInteractionPoints.h"
#include "tests/Settings.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class ProductModels : public testing::Test {
protected:
    ProductModels() {
        RegisterProducts();
        The<Scenes>().Register(0, "Lawn", [this](Scene& scene) { lawn = &scene.Add("Lawn"); });
        The<Scenes>().Load(0);
        process.RunFrames(2);
        for (auto* product : The<DataAssets>().Load<ProductsList>("catalogue/products.json").products)
            for (auto& skin : product->productSkins) skins.push_back(&skin);
    }
    ~ProductModels() override { EXPECT_TRUE(log.lines.empty()) << log.lines.front().text; }

    BuilderElement3D& Place(std::string path, Vector3 position = {}) {
        return Copy(*Template(std::move(path)), position, lawn).Need<BuilderElement3D>();
    }

    Process process;
    LogCapture log;
    SceneObject* lawn = nullptr;
    std::vector<const ProductSkin*> skins;
};

TEST_F(ProductModels, EachStaysOnItsCellsAndCanBeReachedByEveryDog) {
    ASSERT_GE(skins.size(), 37u);
    int links = 0;
    for (auto* skin : skins) {
        SCOPED_TRACE(skin->yardGameObject.Path());
        SceneObject* root = skin->yardGameObject;
        ASSERT_TRUE(root);
        auto& element = root->Need<BuilderElement3D>();
        Vector2 half{static_cast<float>(element.dimensions.x) / 2, static_cast<float>(element.dimensions.y) / 2};

        Vector2 reach;
        std::size_t triangles = 0;
        for (auto* renderer : root->FindAllBelow<MeshRenderer>()) {
            Matrix place = renderer->Host().ToWorld();
            triangles += renderer->mesh->Triangles().size() / 3;
            for (auto& corner : renderer->mesh->Corners()) {
                Vector3 at = place.Point(corner.position);
                reach = {std::max(reach.x, std::abs(at.x)), std::max(reach.y, std::abs(at.z))};
            }
        }
        EXPECT_LE(reach.x, half.x + 0.01f);
        EXPECT_LE(reach.y, half.y + 0.01f);
        EXPECT_THAT(triangles, testing::AllOf(testing::Gt(100u), testing::Le(2500u)));

        Vector3 obstacle = root->Need<NavMeshObstacle>().size / 2;
        EXPECT_TRUE(obstacle.x > 0 && obstacle.x <= half.x && obstacle.z > 0 && obstacle.z <= half.y);
        for (auto size :
             {DogSize::Large, DogSize::MediumLarge, DogSize::Medium, DogSize::MediumSmall, DogSize::Small}) {
            auto& points = root->Need<BuilderInteractionPoints>().GetInteractionPointsForDogSize(size);
            EXPECT_GE(points.size(), element.canBePartOfCircuit ? 2u : 1u);
            for (auto& point : points) {
                Vector3 at = point.interactionPointTransform->Position();
                EXPECT_GE(std::max(std::abs(at.x) - obstacle.x, std::abs(at.z) - obstacle.z), 0.4f);
                EXPECT_LT(Dot(point.interactionPointTransform->ToWorld().forward, at.Unit()), -0.99f);
            }
        }

        if (!element.canBePartOfCircuit) continue;
        ++links;
        EXPECT_EQ(element.l_bone_CircuitElement->Position(), (Vector3{-half.x, 0, 0}));
        EXPECT_EQ(element.r_bone_CircuitElement->Position(), (Vector3{half.x, 0, 0}));
        EXPECT_EQ(element.dimensions.y, 2) << "links that lie in a row meet at their ends only if equally wide";
    }
    EXPECT_GE(links, 3);
}

TEST_F(ProductModels, WhatADogSetsInMotionComesToRestWhereItWas) {
    std::vector<BuilderElement3D*> elements;
    for (auto* skin : skins) elements.push_back(&Place(skin->yardGameObject.Path()));
    auto play = [&](bool isOn, bool fromRight, int frames) {
        for (auto* element : elements) {
            element->interactionAnimator->SetBool("CircuitAction", isOn);
            element->interactionAnimator->SetBool("R", fromRight);
        }
        process.RunFrames(frames);
    };
    auto tipOf = [&](const char* part) { return lawn->FindChild(part)->ToWorld().Point({1, 1, 1}); };
    const Vector3 plank = tipOf("Plank"), hammock = tipOf("Hammock"), cushion = tipOf("Cushion");

    for (auto [fromRight, tipped] : {std::pair{false, 130}, {true, 45}}) {
        play(true, fromRight, tipped);
        EXPECT_LT(tipOf("Plank").y, plank.y - 0.4f);
        process.RunFrames(190 - tipped);    // until a dog has settled on each seat
        EXPECT_NE(tipOf("Hammock"), hammock);
        EXPECT_LT(tipOf("Cushion").y, cushion.y);
        play(false, false, 30);
        EXPECT_LT((tipOf("Plank") - plank).Length() + (tipOf("Hammock") - hammock).Length() +
                      (tipOf("Cushion") - cushion).Length(),
                  0.01f);
    }
}

TEST_F(ProductModels, EachHasAWholePictureAndStandsAtItsFoot) {
    for (auto* skin : skins) {
        SCOPED_TRACE(skin->shopGameObject.Name());
        const Sprite* sprite = skin->shopGameObject;
        auto& picture = *sprite->Render({200, 200}, 1, false);
        int opaque = 0, onEdge = 0, foot = 0;
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                auto alpha = picture.Row(y)[x] >> 24;
                opaque += alpha == 255;
                if (alpha == 255) foot = y;
                onEdge += alpha > 0 && (x % (picture.width - 1) == 0 || y % (picture.height - 1) == 0);
            }
        EXPECT_GT(opaque, picture.width * picture.height / 10);
        EXPECT_EQ(onEdge, 0);
        EXPECT_GT(foot, picture.height * 94 / 100) << "it hovers over what it stands on";
        EXPECT_EQ(sprite->Render({210, 210}, 1, false), &picture) << "it is drawn once";
    }
}

// For PICTURES: each product in its four turns beside a dog, and as the shop shows it.
TEST_F(ProductModels, Sheets) {
    if (!settings::TakesPictures()) GTEST_SKIP();

    const Rotation view = Rotation::Of({30, 45, 0});
    The<Screen>().Resize({1000, 250});
    auto& camera = lawn->AddChild("Camera").Add<Camera>();
    camera.drawsWithDepth = true;
    camera.Host().LocalRotation(view);
    auto& grass = lawn->AddChild("Grass").Add<MeshRenderer>();
    grass.mesh = Patch(CircleContour(30), palette::lawn).ToMesh();
    grass.isGround = grass.standsStill = true;
    auto& dog = lawn->Adopt(BuildDog({.face = palette::cream, .chest = palette::cream}));
    dog.LocalRotation(Rotation::Yaw(200));

    for (auto* skin : skins) {
        auto& original = static_cast<SceneObject*>(skin->yardGameObject)->Need<BuilderElement3D>();
        float room = static_cast<float>(original.dimensions.x + original.dimensions.y) * 0.6f + 1;
        camera.size = room * 0.56f;
        camera.Host().LocalPosition(view * Vector3{-0.5f, camera.size * 0.4f, -20});
        dog.LocalPosition(view * Vector3{-room * 2.05f, 0, 0});
        std::vector<SceneObject*> turns;
        for (float turn : {0.0f, 1.0f, 2.0f, 3.0f}) {
            turns.push_back(&Place(skin->yardGameObject.Path(), view * Vector3{(turn - 1.5f) * room, 0, 0}).Host());
            turns.back()->LocalRotation(Rotation::Yaw(turn * 90));
        }
        process.RunFrames(2);
        settings::SavePicture(original.Host().name + "-turns");
        const Sprite* picture = skin->shopGameObject;
        settings::SavePicture(original.Host().name + "-shop", *picture->Render({512, 512}, 1, true));
        for (auto* turn : turns) turn->DestroyNow();
    }
}

}    // namespace
}    // namespace game
