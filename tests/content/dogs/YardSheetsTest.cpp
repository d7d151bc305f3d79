#include "engine/rig/VirtualCamera.h"
#include "tests/home/dogs/YardWithDogs.h"

// For PICTURES: what dogs do in the shipped yard, picture by picture.
namespace game {
namespace {

struct YardSheets : YardWithDogs {
    void SetUp() override {
        if (!settings::TakesPictures()) GTEST_SKIP();
    }

    void Film(const std::string& name, Vector3 place, float size, int framesBetween, int count) {
        The<Screen>().Resize({480, 300});
        InScene<CameraBrain>().Enabled(false);
        auto& camera = *Camera::Main();
        camera.size = size;
        camera.Host().Position(place - camera.Host().ToWorld().forward * 60);
        for (int shot = 0; shot < count; ++shot) {
            Frames(framesBetween);
            settings::SavePicture(name + "-" + std::to_string(10 + shot));
        }
    }
};

TEST_F(YardSheets, Circuit) {
    Stage({Spot(0, 4)}, CircuitOfThree());
    Mind().TryToInteractWithBuilderElement(Element(0), false);
    ASSERT_TRUE(UntilIn<Ride>());
    Film("circuit", Element(1).Host().Position() + Vector3{0, 1, 0}, 3.2f, 32, 12);
}

TEST_F(YardSheets, CampfireAndThermalWaters) {
    Progress().UnlockedUnlockedAreaNameList() = {AreaName::House, AreaName::Camping, AreaName::Zen};
    Stage({Spot(0, 4)});
    for (auto* element : The<Scenes>().FindAll<BuilderElement3D>()) {
        if (!element->isFixedInScenery) continue;
        Stand(Pet(), element->Host().Position() + Vector3{0, 0, -3});
        ASSERT_EQ(Mind().TryToInteractWithBuilderElement(*element, false), ObjectResult::Sucess);
        ASSERT_TRUE((UntilIn<Ride, Play>()));
        Film(element->isCampfire ? "campfire" : "waters", element->Host().Position() + Vector3{0, 0.5f, -0.6f}, 2,
             element->isCampfire ? 80 : 65, 4);
        Mind().GoToStandState();
    }
}

}    // namespace
}    // namespace game
