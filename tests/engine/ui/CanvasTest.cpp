#include "engine/ui/Canvas.h"

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

#include <gmock/gmock.h>

namespace engine {

struct CanvasTest : testing::Test {
    Canvas& AddScreen(std::string name) { return MakeCanvas(The<Scenes>().Add(std::move(name))); }
    Camera& AddCamera(float depth = 0) {
        auto& camera = The<Scenes>().Add("camera").Add<Camera>();
        camera.Host().Position({3, 4, -20});
        camera.depth = depth;
        return camera;
    }
    std::string Hit(Vector2 screen) {
        auto* graphic = Canvas::HitTest(screen);
        return graphic ? graphic->Host().name : "";
    }
    Process process;
};

TEST_F(CanvasTest, CoversTheScreenInUnitsOfTheReferenceSize) {
    struct {
        Vector2 screen;
        float match;
        Vector2 size;
    } cases[]{
        {{1024, 768}, 0, {1920, 1440}}, {{1280, 720}, 0.5f, {1920, 1080}}, {{1600, 720}, 1, {2400, 1080}},
        {{1600, 720}, 0, {1920, 864}},  {{720, 1280}, 0.5f, {1080, 1920}}, {{2000, 720}, 0.5f, {2618.6f, 942.7f}},
    };
    auto& onScreen = AddScreen("on the screen");
    auto& inWorld = AddScreen("in the world");
    inWorld.camera = &AddCamera();
    Vector2 earlier;
    auto step = process.On(Phase::Frame).Subscribe([&] { earlier = inWorld.Host().Need<Area>().Size(); });
    for (auto& expected : cases) {
        The<Screen>().Resize(expected.screen);
        for (auto* canvas : {&onScreen, &inWorld}) {
            canvas->match = expected.match;
            process.RunFrame(0.1);
            auto& area = canvas->Host().Need<Area>();
            EXPECT_NEAR(area.Size().x, expected.size.x, 0.1f);
            EXPECT_NEAR(area.Size().y, expected.size.y, 0.1f);
            EXPECT_NEAR(canvas->ToScreen(area.WorldCorners()[0]).Length(), 0, 0.01f);
            EXPECT_NEAR((canvas->ToScreen(area.WorldCorners()[2]) - expected.screen).Length(), 0, 0.01f);
            EXPECT_NEAR((canvas->ToScreen(canvas->FromScreen({100, 50})) - Vector2(100, 50)).Length(), 0, 0.01f);
        }
        EXPECT_EQ(earlier, inWorld.Host().Need<Area>().Size()) << "already while the frame runs";
    }
}

// One touch in the middle of everything that is there; each change lets it reach the element behind.
TEST_F(CanvasTest, ATouchMeetsWhatIsDrawnLast) {
    auto& camera = AddCamera();
    auto& world = AddScreen("world");
    world.camera = &camera;
    AddImage(world, "yard", Colour());
    auto& window = AddScreen("window");
    window.camera = &camera;
    window.sortingOrder = 1;
    auto& panel = AddImage(window, "panel", Colour());
    auto& group = panel.Host().Add<Group>();
    auto& mask = AddElement(window, "mask").Host().Add<Mask>();
    auto& masked = AddImage(mask, "masked", Colour());
    auto& button = AddImage(panel, "button", Colour());
    auto& raised = button.Host().Add<Canvas>();
    raised.overridesSorting = true;
    raised.sortingOrder = 5;
    auto& top = AddScreen("top");
    auto& glass = AddImage(top, "glass", Colour().WithAlpha(0));

    std::pair<std::string, std::function<void()>> steps[]{
        {"glass", [&] { top.takesTouches = false; }},
        {"button", [&] { raised.overridesSorting = false; }},
        {"masked", [&] { mask.OwnArea().PlaceAt(at::centre, {400, 0}); }},
        {"button", [&] { raised.takesTouches = false; }},
        {"panel", [&] { group.takesTouches = false; }},
        {"yard", [&] { world.Enabled(false); }},
        {"", [&] { top.takesTouches = true; }},
        {"glass", [&] { glass.Enabled(false); }},
        {"", [&] { group.takesTouches = true; }},
        {"panel", [&] { panel.takesTouches = false; }},
        {"", [&] { masked.OwnArea().PlaceAt(at::centre, {-400, 0}); }},
        {"", [&] { mask.Enabled(false); }},
        {"masked", [&] { window.Host().Active(false); }},
        {"", [] {}},
    };
    for (auto& [expected, change] : steps) {
        process.RunFrame(0.1);
        EXPECT_EQ(Hit({640, 360}), expected);
        change();
    }
}

TEST_F(CanvasTest, ATurnedElementIsTouchedWhereItIsSeen) {
    auto& canvas = AddScreen("canvas");
    canvas.referenceSize = {1280, 720};
    AddImage(canvas, "plank", Colour())
        .PlaceAt(at::centre, {100, 0}, {400, 20})
        .Host()
        .LocalRotation(Rotation::AboutZ(90));
    process.RunFrame(0.1);
    EXPECT_EQ(Hit({740, 540}), "plank");
    EXPECT_EQ(Hit({900, 360}), "");
}

// Notes what is drawn, and how.
struct Journal : Painter {
    void Draw(const Sprite&, const Matrix&, Rect, Colour, Rect) override {}
    void Draw(std::span<const Vertex> vertices, std::span<const int> indices, const Matrix&, const Sprite*) override {
        for (std::size_t i = 0; i < indices.size(); i += 3) {
            auto a = vertices[indices[i]].position, b = vertices[indices[i + 1]].position,
                 c = vertices[indices[i + 2]].position;
            float size = std::abs(Cross(b - a, c - a).z) / 2;
            area += size;
            centre += (a + b + c) / 3 * size;
        }
        told += std::to_string(static_cast<int>(vertices[0].colour.r * 10)) + "@" +
                std::to_string(static_cast<int>(opacity * 100)) + " ";
    }
    void PushClip(const Matrix&, Rect) override { told += "( "; }
    void PopClip() override { told += ") "; }
    float Scale(const Matrix&) const override { return 1; }
    std::string told;
    float area = 0;
    Vector2 centre;    // times the area
};

TEST_F(CanvasTest, ARaisedCanvasIsDrawnApartButFadedAndClippedLikeItsPlace) {
    auto& canvas = AddScreen("canvas");
    auto& list = AddElement(canvas, "list").Host().Add<Mask>();
    list.Host().Add<Group>().opacity = 0.5f;
    AddImage(list, "first", Colour{0.1f});
    auto& second = AddImage(list, "second", Colour{0.2f});
    second.Host().Add<Group>().opacity = 0.5f;
    AddImage(list, "third", Colour{0.3f});
    auto drawn = [](const Canvas& one) {
        Journal journal;
        one.Draw(journal);
        return journal.told;
    };
    EXPECT_EQ(drawn(canvas), "( 1@50 2@25 3@50 ) ");
    auto& raised = second.Host().Add<Canvas>();
    EXPECT_EQ(drawn(canvas), "( 1@50 2@25 3@50 ) ");
    EXPECT_EQ(drawn(raised), "");
    raised.overridesSorting = true;
    EXPECT_EQ(drawn(canvas), "( 1@50 3@50 ) ");
    EXPECT_EQ(drawn(raised), "( 2@25 ) ");
    second.Host().DestroyNow(raised);
    EXPECT_EQ(drawn(canvas), "( 1@50 2@25 3@50 ) ");
}

TEST_F(CanvasTest, AnImageIsFilledFromItsSide) {
    using enum Image::FillMethod;
    struct {
        Image::FillMethod method;
        float amount;
        bool backwards;
        Vector2 centre;
    } cases[]{
        {Horizontal, 1, false, {0, 0}},    {Horizontal, 0.25f, false, {-75, 0}}, {Horizontal, 0.25f, true, {75, 0}},
        {Vertical, 0.5f, false, {0, -25}}, {Vertical, 0.5f, true, {0, 25}},      {Radial, 0.25f, false, {50, 25}},
        {Radial, 0.25f, true, {-50, 25}},  {Radial, 0.5f, false, {50, 0}},       {Radial, 0.5f, true, {-50, 0}},
    };
    auto& image = AddImage(AddScreen("canvas"), "image", Colour()).PlaceAt(at::centre, {}, {200, 100});
    for (auto& expected : cases) {
        image.FillBy(expected.method, expected.amount).fillsBackwards = expected.backwards;
        Journal journal;
        image.Draw(journal, image.OwnArea());
        EXPECT_NEAR(journal.area, expected.amount * 200 * 100, 1);
        EXPECT_NEAR((journal.centre / journal.area - expected.centre).Length(), 0, 0.1f);
    }
}

}    // namespace engine
