#include "engine/drawing/Particles.h"
#include "engine/base/Process.h"
#include "engine/drawing/Trail.h"
#include "engine/scene/Scenes.h"

#include <gmock/gmock.h>

namespace engine {

struct Seen : Painter {
    void Draw(const Sprite&, const Matrix&, Rect, Colour, Rect) override {}
    void Draw(std::span<const Vertex> vertices, std::span<const int>, const Matrix& place, const Sprite*) override {
        for (auto& vertex : vertices) {
            points.push_back(place.Point(vertex.position));
            colours.push_back(vertex.colour);
        }
    }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}
    float Scale(const Matrix& place) const override { return Vector2(place.right).Length(); }
    float Farthest() const {
        float most = 0;
        for (auto point : points) most = std::max(most, std::abs(point.x));
        return most;
    }
    std::vector<Vector3> points;
    std::vector<Colour> colours;
};

struct ParticlesTest : testing::Test {
    Particles& Add(Emitter emitter) { return object->Add<Particles>(emitter); }
    Process process;
    Ref<SceneObject> object = &The<Scenes>().Add("source");
};

TEST_F(ParticlesTest, ComeByRateAndInBurstsUntilTheRoundEnds) {
    auto& source = Add({.duration = 1, .rate = 20, .bursts = {{0, 5}, {0.5, 7}}, .lifetime = {0.7f, 0.7f}});
    process.RunFrames(20, 0.02);
    EXPECT_NEAR(source.Count(), 5 + 8, 1);
    process.RunFrames(10, 0.02);
    EXPECT_NEAR(source.Count(), 5 + 12 + 7, 1);
    process.RunFrames(25, 0.02);
    EXPECT_TRUE(source.IsEmitting()) << "it loops";
    source.emitter.loops = false;
    process.RunFrames(50, 0.02);
    EXPECT_FALSE(source.IsEmitting());
    EXPECT_TRUE(source.IsPlaying());
    process.RunFrames(36, 0.02);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(ParticlesTest, StopLetsThemLiveOnAndReactivationStartsAfresh) {
    auto& source = Add({.duration = 10, .rate = 100, .most = 30, .lifetime = {1, 1}});
    process.RunFrames(50, 0.01);
    EXPECT_EQ(source.Count(), 30);
    source.Stop();
    process.RunFrame(0.01);
    EXPECT_EQ(source.Count(), 30);
    EXPECT_FALSE(source.IsEmitting());

    object->Active(false);
    EXPECT_FALSE(source.IsPlaying());
    object->Active(true);
    EXPECT_TRUE(source.IsEmitting());
    EXPECT_EQ(source.Count(), 0);

    object->Active(false);
    source.playsWhenEnabled = false;
    object->Active(true);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(ParticlesTest, TheirObjectLeavesAfterTheLast) {
    Add({.duration = 0.1, .loops = false, .rate = 0, .bursts = {{}}, .lifetime = {0.5f, 0.5f}}).destroysWhenEnded =
        true;
    process.RunFrames(5, 0.1);
    EXPECT_TRUE(object);
    process.RunFrames(3, 0.1);
    EXPECT_FALSE(object);
}

TEST_F(ParticlesTest, NeverChangeTheChanceOfTheGame) {
    The<Random>().Seed(5);
    int expected = The<Random>().Range(0, 1000000);
    The<Random>().Seed(5);
    Add({.rate = 100});
    process.RunFrames(10, 0.1);
    EXPECT_EQ(The<Random>().Range(0, 1000000), expected);
}

TEST_F(ParticlesTest, StayBehindOrFollow) {
    for (bool staysBehind : {true, false}) {
        auto& source =
            Add({.duration = 0.1, .loops = false, .bursts = {{}}, .staysBehind = staysBehind, .speed = {0, 0}});
        source.startColour = {1, 0, 0, 0.5f};
        object->Position({0, 0, 0});
        process.RunFrame(0.1);
        object->Position({50, 0, 0});
        Seen seen;
        source.Draw(seen);
        EXPECT_NEAR(seen.Farthest(), staysBehind ? 0.1f : 50.1f, 0.01f);
        EXPECT_EQ(seen.colours.front(), source.startColour);
    }
}

TEST_F(ParticlesTest, ColoursInData) {
    Emitter emitter;
    auto problems =
        ReadJson(R"({"colours": ["#ff0000", "#00ff0080"], "shape": "Star", "speed": {"least": 2}})", emitter);
    EXPECT_THAT(problems, testing::IsEmpty());
    EXPECT_EQ(emitter.colours, (std::vector{Colour::Hex(0xff0000), Colour::Hex(0x00ff00, 128 / 255.0f)}));
    EXPECT_EQ(emitter.shape, ParticleShape::Star);
    EXPECT_EQ(Write(emitter.colours), (Value(List{"#ff0000", "#00ff0080"})));
    for (auto* wrong : {"red", "#ff00", "#ff00zz", "#", ""}) {
        Colour colour{0.5f, 0.5f, 0.5f};
        Read(Value(std::string(wrong)), colour, problems, "colour");
        EXPECT_EQ(colour, (Colour{0.5f, 0.5f, 0.5f})) << wrong;
    }
    EXPECT_EQ(problems.size(), 5u);
}

TEST_F(ParticlesTest, TrailsFollowForTheirTime) {
    auto& trail = object->Add<Trail>();
    auto length = [&] {
        Seen seen;
        trail.Draw(seen);
        if (seen.points.empty()) return 0.0f;
        auto [least, most] = std::ranges::minmax(seen.points, {}, &Vector3::x);
        return most.x - least.x;
    };
    auto move = [&](int frames) {
        while (frames-- > 0) {
            object->Position(object->Position() + Vector3{0.1f, 0, 0});
            process.RunFrame(0.05);
        }
    };
    process.RunFrames(100, 0.05);
    EXPECT_EQ(length(), 0);
    move(5);
    EXPECT_NEAR(length(), 0.5f, 0.01f);
    move(20);
    EXPECT_NEAR(length(), 1, 0.11f);
    trail.Clear();
    EXPECT_EQ(length(), 0);
    move(3);
    EXPECT_NEAR(length(), 0.2f, 0.01f);
    process.RunFrames(12, 0.05);
    EXPECT_EQ(length(), 0);
}

}    // namespace engine
