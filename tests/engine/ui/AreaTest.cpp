#include "engine/ui/Area.h"

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

#include <gmock/gmock.h>

namespace engine {

struct AreaTest : testing::Test {
    Process process;
    Area& screen = The<Scenes>().Add("screen").Add<Area>().PlaceAt(at::centre, {0, 0}, {1000, 600});
};

TEST_F(AreaTest, ElementsKeepTheirDistanceFromTheirAnchorsWhenTheAreaAboveGrows) {
    auto& corner = AddElement(screen, "corner").PlaceAt(at::topRight, {-50, -40}, {80, 60});
    auto& filling = AddElement(screen, "filling").Fill(10, 20, 30, 40);
    EXPECT_EQ(corner.Host().Position(), (Vector3{450, 260, 0}));
    EXPECT_EQ(filling.WorldCorners()[0], (Vector3{-490, -280, 0}));
    EXPECT_EQ(filling.WorldCorners()[2], (Vector3{470, 260, 0}));

    screen.Size({1200, 800});
    corner.Update();
    filling.Update();
    EXPECT_EQ(corner.AnchoredPosition(), (Vector2{-50, -40}));
    EXPECT_EQ(corner.Host().Position(), (Vector3{550, 360, 0}));
    EXPECT_EQ(filling.Size(), (Vector2{1160, 740}));
    EXPECT_EQ(filling.WorldCorners()[2], (Vector3{570, 360, 0}));
}

TEST_F(AreaTest, AnElementMayBeMovedThroughItsObjectToo) {
    auto& element = AddElement(screen, "element").PlaceAt(at::left, {100, 0}, {80, 60});
    element.Host().LocalPosition({-300, 50, 0});
    EXPECT_EQ(element.AnchoredPosition(), (Vector2{200, 50}));
    screen.Size({800, 600});
    element.Update();
    EXPECT_EQ(element.AnchoredPosition(), (Vector2{200, 50}));
    EXPECT_EQ(element.Host().Position(), (Vector3{-200, 50, 0}));
}

TEST_F(AreaTest, AnElementPutBelowAnotherStaysWhereItIsOrKeepsItsAnchoredPosition) {
    auto& basket = AddElement(screen, "basket").PlaceAt(at::right, {-100, 0}, {200, 200});
    struct {
        Keep keep;
        Vector3 position;
        Vector2 anchored;
    } cases[]{{Keep::WorldPlace, {-450, 250, 0}, {-750, 150}}, {Keep::LocalPlace, {350, 50, 0}, {50, -50}}};
    for (auto& expected : cases) {
        auto& element = AddElement(screen, "element").PlaceAt(at::topLeft, {50, -50}, {20, 20});
        element.Host().Parent(&basket.Host(), expected.keep);
        EXPECT_EQ(element.AnchoredPosition(), expected.anchored);
        element.Update();
        EXPECT_EQ(element.Host().Position(), expected.position);
        EXPECT_EQ(element.AnchoredPosition(), expected.anchored);
    }
}

TEST_F(AreaTest, ACopyTakesItsPlaceInTheAreaThatItIsPutInto) {
    SceneObject pattern("card");
    auto& card = pattern.Add<Area>().PlaceAt(at::bottomLeft, {60, 70}, {100, 100});
    AddElement(card, "badge").PlaceAt(at::topRight, {-5, -5}, {10, 10});

    auto& copy = Copy(card, &screen.Host());
    EXPECT_EQ(copy.Host().Position(), (Vector3{-440, -230, 0}));
    EXPECT_EQ(copy.Host().FindChild("badge")->Position(), (Vector3{-395, -185, 0}));

    auto& placed = Copy(pattern, {200, 100, 0}, &screen.Host()).Need<Area>();
    placed.Update();
    EXPECT_EQ(placed.Host().Position(), (Vector3{200, 100, 0}));
}

}    // namespace engine
