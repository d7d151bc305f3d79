#include "engine/input/Collider.h"
#include "engine/base/Process.h"
#include "engine/input/Recognizers.h"
#include "engine/scene/Scenes.h"

#include <gmock/gmock.h>

namespace engine {

struct ColliderTest : testing::Test {
    Collider& Box(std::string name, Vector3 position, Vector3 size = {1, 1, 1}) {
        auto& object = The<Scenes>().Add(std::move(name));
        object.Position(position);
        return object.Add<Collider>(size);
    }
    Process process;
};

TEST_F(ColliderTest, ARayHitsTheNearestBoxWhereItIsNow) {
    auto& near = Box("near", {0, 0, 5});
    auto& far = Box("far", {0, 0, 9}, {2, 2, 0});
    near.Host().layer = 3;
    Ray ray{{0, 0, 0}, {0, 0, 1}};
    auto& colliders = The<Colliders>();
    EXPECT_EQ(colliders.CastRay(ray)->collider, &near);
    EXPECT_FLOAT_EQ(colliders.CastRay(ray)->point.z, 4.5f);
    EXPECT_EQ(colliders.CastRay(ray, ~(1u << 3))->collider, &far);

    near.Host().Position({0.7f, 0, 5});
    EXPECT_EQ(colliders.CastRay(ray)->collider, &far);
    near.Host().LocalRotation(Rotation::Yaw(45));    // a corner reaches into the ray
    EXPECT_EQ(colliders.CastRay(ray)->collider, &near);
    near.Host().Position({0, 0, 0});    // around the ray's origin
    EXPECT_EQ(colliders.CastRay(ray)->collider, &far);
    far.Enabled(false);
    EXPECT_FALSE(colliders.CastRay(ray));
    EXPECT_EQ(colliders.CastBall(ray, 0.5f, 2).size(), 1u);
}

TEST_F(ColliderTest, BoundsAndClosestPointHoldWhileInactive) {
    auto& box = Box("zone", {10, 0, 0}, {2, 1, 4});
    box.Host().LocalRotation(Rotation::Yaw(90));
    box.Host().LocalScale({2, 1, 1});
    box.Host().Active(false);
    EXPECT_EQ(box.WorldBounds().min, Vector3(8, -0.5f, -2));
    EXPECT_EQ(box.WorldBounds().max, Vector3(12, 0.5f, 2));
    EXPECT_EQ(box.ClosestPoint({20, 0, 1}), Vector3(12, 0, 1));
    EXPECT_EQ(box.ClosestPoint({11, 0, 1}), Vector3(11, 0, 1));
}

TEST_F(ColliderTest, BoxesThatFeelEachOtherAreToldOfTheirOverlap) {
    auto& dog = Box("dog", {0, 0, 0});
    Ref<Collider> other = &Box("other", {3, 0, 0});
    std::string told;
    Connections connections;
    connections += dog.OnOverlapBegan.Subscribe([&](Collider& by) { told += "+" + by.Host().name; });
    connections += dog.OnOverlapStays.Subscribe([&](Collider&) { told += "."; });
    connections += dog.OnOverlapEnded.Subscribe([&](Collider& by) { told += "-" + by.Host().name; });
    dog.feelsOthers = other->feelsOthers = true;

    process.RunFrame(0.02);
    other->Host().Position({0.5f, 0, 0});
    process.RunFrames(3);
    other->Host().Position({1.1f, 0, 0});
    process.RunFrame(0.02);
    other->Host().LocalRotation(Rotation::Yaw(45));
    process.RunFrame(0.02);
    other->Host().DestroyNow();
    process.RunFrame(0.02);
    EXPECT_EQ(told, "+other..-other+other-other");
}

TEST_F(ColliderTest, RecognizersTellWhatLayUnderTheFingerAtItsStart) {
    The<Screen>().Resize({1000, 1000});
    auto& camera = The<Scenes>().Add("camera").Add<Camera>();    // 100 pixels for a unit
    camera.Host().Position({0, 0, -10});
    auto& cell = Box("cell", {0, 0, 0});
    auto& tile = Box("tile", {0, 0, 1});    // lies behind, and is still taken first
    tile.pickOrder = 1;
    tile.Host().layer = 4;

    auto& input = The<Scenes>().Add("input");
    auto& raycaster = input.Add<ScreenRaycaster>();
    std::string told;
    Connections connections;
    connections += input.Add<TapRecognizer>().OnGesture.Subscribe(
        [&](const TapGesture& tap) { told += "tap " + (tap.selection ? tap.selection->name : "nothing") + " "; });
    connections += input.Add<DragRecognizer>().OnGesture.Subscribe([&](const DragGesture& drag) {
        if (drag.phase == DragPhase::Updated) return;
        told += drag.phase == DragPhase::Started ? "drag " + drag.startSelection->name : "end";
        told += drag.totalMovement.y > 0 ? " up " : " ";
    });

    auto touch = [&](Vector2 from, Vector2 to) {
        The<Touches>().Feed(1, TouchPhase::Began, from);
        process.RunFrame(0.02);
        tile.Host().Position(tile.Host().Position() + Vector3{3, 0, 0});    // falls away under the finger
        The<Touches>().Feed(1, TouchPhase::Ended, to);
        process.RunFrame(0.02);
        tile.Host().Position({0, 0, 1});
        return std::exchange(told, {});
    };
    EXPECT_EQ(touch({500, 500}, {510, 500}), "tap tile ");
    EXPECT_EQ(touch({500, 500}, {500, 560}), "drag tile up end up ");
    EXPECT_EQ(touch({900, 500}, {900, 500}), "tap nothing ");
    raycaster.ignoreMask = 1u << 4;
    EXPECT_EQ(touch({500, 500}, {500, 500}), "tap cell ");
    EXPECT_EQ(cell.Host().layer, 0);
    input.Active(false);
    EXPECT_EQ(touch({500, 500}, {500, 500}), "");
    input.Active(true);
    The<Touches>().isOverInterface = [](Vector2) { return true; };
    EXPECT_EQ(touch({500, 500}, {500, 500}), "");
}

}    // namespace engine
