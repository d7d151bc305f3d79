#include "app/util/AutoDestroy.h"
#include "app/util/CameraController.h"
#include "app/util/ObjectCameraDistanceFace.h"
#include "app/util/TimeSpanStringParser.h"
#include "app/util/TrailsUtils.h"
#include "app/util/WaglyDogUtils.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Scenes.h"

#include <gmock/gmock.h>

namespace game {

using namespace WaglyDogUtils;
using testing::ElementsAre;

TEST(UtilitiesTest, TimesAreWrittenWithAndWithoutEmptyHours) {
    struct Case {
        int seconds;
        std::string whole, remaining;
    };
    for (auto& [seconds, whole, remaining] : std::initializer_list<Case>{{59, "0:00:59", "00:59"},
                                                                         {3725, "1:02:05", "1:02:05"},
                                                                         {90061, "1d 1:01:01", "1d 1:01:01"},
                                                                         {172984, "2d 0:03:04", "2d 03:04"}}) {
        EXPECT_EQ(ConvertToTime(seconds), whole);
        EXPECT_EQ(RemainingTimeText(TimeSpan::FromSeconds(seconds)), remaining);
    }
}

TEST(UtilitiesTest, RewardsSayHowMuchTheyAre) {
    auto text = [](ProductReceivedType type, int quantity, bool hasMultiplier = false) {
        return GetQuantityTextForProduct({.productReceivedType = type, .quantity = quantity}, hasMultiplier);
    };
    EXPECT_EQ(text(ProductReceivedType::Coins, 5), "5");
    EXPECT_EQ(text(ProductReceivedType::PowerUp, 5, true), "x5");
    EXPECT_EQ(text(ProductReceivedType::InfiniteMinuteLife, 59), "59'");
    EXPECT_EQ(text(ProductReceivedType::InfiniteMinuteLife, 60, true), "1h");
    EXPECT_EQ(text(ProductReceivedType::InfiniteMinuteBooster, 61), "61'");
    EXPECT_EQ(text(ProductReceivedType::ExtraMoves, 5), "+5");
    EXPECT_THROW(text(ProductReceivedType::Dog, 1), std::out_of_range);

    EXPECT_TRUE(IsProductInfiniteBooster({.productReceivedType = ProductReceivedType::InfiniteMinuteBooster}));
    EXPECT_FALSE(IsProductInfiniteBooster({.productReceivedType = ProductReceivedType::Dog}));
    EXPECT_THROW(IsProductInfiniteBooster({.productReceivedType = ProductReceivedType(9)}), std::out_of_range);
}

TEST(UtilitiesTest, FurtherDecimalsAreCutAsTheNumberIsWritten) {
    EXPECT_EQ(TruncateDecimal(2.999, 2), 2.99);
    EXPECT_EQ(TruncateDecimal(-2.999, 2), -2.99);
    for (double price : {2.3, 0.29, 1.15, 4.35, 8.2}) EXPECT_EQ(TruncateDecimal(price, 2), price);
}

TEST(UtilitiesTest, SteppingGoesRound) {
    EXPECT_EQ(CircularUpdateValue(5, 5, 1, 1), 1);
    EXPECT_EQ(CircularUpdateValue(4, 5, 1, 1), 5);
    EXPECT_EQ(CircularUpdateValue(1, 5, 1, -1), 5);
    EXPECT_EQ(CircularUpdateValue(3, 5, 1, 0), 2);
}

TEST(UtilitiesTest, TrailsShareAQuantity) {
    auto parts = [](int quantity, int each) {
        std::vector<int> all;
        for (auto& trail : TrailsUtils::GenerateTrailDataList(quantity, each)) all.push_back(trail.quantity);
        return all;
    };
    EXPECT_THAT(parts(25, 10), ElementsAre(10, 10, 5));
    EXPECT_THAT(parts(20, 10), ElementsAre(10, 10));
    EXPECT_THAT(parts(3, 1), ElementsAre(1, 1, 1));
    EXPECT_THAT(parts(0, 10), ElementsAre(0));
    EXPECT_THROW(parts(5, 0), std::invalid_argument);
}

TEST(UtilitiesTest, ATimeSpanIsReadFromItsDaysOn) {
    FromDayToSecondTimeSpanStringParser parser(':');
    EXPECT_EQ(parser.ParseFromString("1:2:3:4"), TimeSpan::FromSeconds(86400 + 2 * 3600 + 3 * 60 + 4));
    EXPECT_EQ(parser.ParseFromString("2"), TimeSpan::FromDays(2));
    EXPECT_THROW(parser.ParseFromString("1:2:3:4:5"), std::out_of_range);
    EXPECT_THROW(parser.ParseFromString("1:"), std::invalid_argument);
}

TEST(UtilitiesTest, ADogGoesToAFreePlaceThatIsFarEnough) {
    struct Yard : IYardCells {
        std::vector<Vector3> GetFreePositionsOfRandomGrid() const override { return free; }
        std::vector<Vector3> free{{1, 0, 0}, {3, 0, 0}, {0, 0, 4}, {0, 0, 1}};
    } yard;
    Process process;
    The<Random>().Seed(1);
    int first = 0;
    for (int i = 0; i < 200; ++i) {
        auto place = GetRandomPositionInYard(yard, {}, 1);
        EXPECT_TRUE(place == yard.free[1] || place == yard.free[2]);
        first += place == yard.free[1];
    }
    EXPECT_NEAR(first, 100, 40);
    EXPECT_EQ(GetRandomPositionInYard(yard, {}, 100), yard.free.back());
    yard.free.clear();
    EXPECT_EQ(GetRandomPositionInYard(yard, {5, 5, 5}, 1), Vector3());
}

TEST(UtilitiesTest, APoolHoldsInactiveCopies) {
    Process process;
    SceneObject prefab("card");
    prefab.Add<AutoDestroy>(0.5f);
    auto& parent = The<Scenes>().Add("parent");
    std::vector<Ref<AutoDestroy>> pool;
    CreatePoolOfPrefab(2, prefab, pool, parent);
    ASSERT_EQ(pool.size(), 2u);
    EXPECT_EQ(pool[1]->Host().name, "card + 1");
    EXPECT_FALSE(pool[1]->Host().IsActive());

    pool[1]->Host().Active(true);
    process.RunFrames(60);
    EXPECT_TRUE(pool[0]);
    EXPECT_FALSE(pool[1]);
}

TEST(UtilitiesTest, TheCameraFollowsOneFingerAndGlidesOn) {
    Process process;
    The<Screen>().Resize({1000, 500});
    auto& object = The<Scenes>().Add("camera");
    object.Add<Camera>();
    auto& controller = object.Add<CameraController>();
    controller.speed = -2;
    auto& finger = The<Gestures>();
    auto x = [&] { return object.LocalPosition().x; };

    finger.OnDragStart.Raise({.fingers = 2});
    finger.OnDrag.Raise({.movement = {100, 0}});
    process.RunFrames(1);
    EXPECT_EQ(x(), 0);

    finger.OnDragStart.Raise({});
    finger.OnDrag.Raise({.movement = {100, 0}});
    process.RunFrames(1);
    EXPECT_FLOAT_EQ(x(), -0.2f);
    finger.OnRelease.Raise({});
    process.RunFrames(60);
    float rest = x();
    EXPECT_LT(rest, -1);
    process.RunFrames(10);
    EXPECT_EQ(x(), rest);

    controller.limitMovement = true;
    controller.xMinLimit = -0.5f;
    process.RunFrames(1);
    EXPECT_EQ(x(), -0.5f);
    controller.Enabled(false);
    EXPECT_EQ(x(), 0);
}

TEST(UtilitiesTest, AnEffectGrowsWhileTheCameraZoomsIn) {
    Process process;
    auto& eye = The<Scenes>().Add("eye");
    eye.tag = "GameCamera";
    auto& camera = eye.Add<Camera>();
    ObjectCameraDistanceConfig config;
    auto& object = The<Scenes>().Add("face");
    auto& material = object.Add<MeshRenderer>().material;
    material.Float(ObjectCameraDistanceFace::effect, 9);
    object.Add<ObjectCameraDistanceFace>().objectCameraDistanceConfig = &config;
    for (auto [size, value] : {std::pair(5.0f, 0.0f), {4.5f, 0.0f}, {4.0f, 3.375f}, {3.5f, 3.75f}, {2.0f, 3.75f}}) {
        camera.size = size;
        process.RunFrames(1);
        EXPECT_FLOAT_EQ(material.Float(ObjectCameraDistanceFace::effect), value) << size;
    }
}

}    // namespace game
