#include "engine/ui/DebugGui.h"

#include "engine/base/Process.h"
#include "engine/input/Gestures.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

// Rows of 40 pixels in a column of 200 x 200 at the upper left: ten buttons, and beside it a slider from 0 to 10.
struct NumberPanel : Component, DebugPanel {
    void OnGui(DebugGui& gui) override {
        gui.rowHeight = 40;
        gui.rowSpacing = 0;
        gui.Column({{0, 0}, {200, 200}}, scroll, [&] {
            for (int number = 0; number < 10; ++number)
                if (gui.Button(std::to_string(number))) pressed += std::to_string(number);
        });
        float unscrolled = 0;
        gui.Column({{300, 0}, {124, 200}}, unscrolled, [&] { value = gui.Slider("value", value, 0, 10); });
    }
    std::string pressed;
    float scroll = 0, value = 1;
};

struct DebugGuiTest : testing::Test {
    DebugGuiTest() {
        auto& object = The<Scenes>().Add("tools");
        object.Add<DebugGui>();
        panel = &object.Add<NumberPanel>();
        process.RunFrames(2);
    }
    void Stroke(Vector2 from, std::optional<Vector2> to = {}) {
        The<Touches>().Feed(Touches::mouse, TouchPhase::Began, DebugGui::Flipped(from));
        process.RunFrames(1);
        if (to) The<Touches>().Feed(Touches::mouse, TouchPhase::Moved, DebugGui::Flipped(*to));
        process.RunFrames(1);
        The<Touches>().Feed(Touches::mouse, TouchPhase::Ended, DebugGui::Flipped(to.value_or(from)));
        process.RunFrames(3);
    }

    Process process;
    NumberPanel* panel;
};

TEST_F(DebugGuiTest, AColumnScrollsByFingerAndWheelAndOnlyWhatIsSeenAnswers) {
    Stroke({100, 60});
    Stroke({100, 220});                  // where the sixth is cut off
    Stroke({100, 180}, {{100, 100}});    // a drag presses nothing
    Stroke({100, 60});
    The<Touches>().FeedWheel(-30);
    process.RunFrames(2);
    Stroke({100, 180});
    EXPECT_EQ(panel->pressed, "139");
}

TEST_F(DebugGuiTest, ASliderFollowsItsFingerWithinItsRange) {
    Stroke({362, 10});
    EXPECT_FLOAT_EQ(panel->value, 5);
    Stroke({362, 10}, {{100, 60}});
    EXPECT_EQ(panel->value, 0);
    EXPECT_EQ(panel->pressed, "");
}

TEST_F(DebugGuiTest, ItsTouchesReachNeitherTheInterfaceNorTheGame) {
    int clicks = 0, tapsOnWorld = 0;
    auto& below = AddImage(MakeCanvas(The<Scenes>().Add("canvas")), "all", Colour()).Fill().Host();
    auto clicking = below.Add<Button>().AddListener([&] { ++clicks; });
    auto tapping = The<Gestures>().OnTap.Subscribe([&](const Gesture&) { ++tapsOnWorld; });
    for (Vector2 point : {Vector2{100, 60}, {100, 220}}) Stroke(point);
    below.Active(false);
    process.RunFrames(30);
    for (Vector2 point : {Vector2{100, 60}, {100, 220}}) Stroke(point);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(tapsOnWorld, 1);
}

}    // namespace
}    // namespace engine
