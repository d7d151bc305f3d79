#include "engine/drawing/Text.h"

#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/drawing/Lines.h"
#include "engine/drawing/ScreenPainter.h"

#include <gmock/gmock.h>

namespace engine {

struct TextTest : testing::Test {
    // Lines are parted by "/", runs by "|".
    static std::string Told(const Lines& lines) {
        std::string told;
        for (auto& line : lines.lines) {
            if (&line != &lines.lines.front()) told += "/";
            for (auto& run : line.runs) told += (&run == &line.runs.front() ? "" : "|") + run.text;
        }
        return told;
    }

    // What a text leaves on a black picture of 300 x 100: the box of its pixels, from the upper left corner.
    Box Drawn(const Text& text, Rect area) {
        Pixels pixels(300, 100);
        SoftwareSurface surface(pixels);
        ScreenPainter painter(surface, {}, 100, {0, 0, 300, 100});
        text.Draw(painter, {}, area);
        Box box{300, 100, 0, 0};
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 300; ++x)
                if (pixels.Row(y)[x])
                    box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1),
                           std::max(box.bottom, y + 1)};
        return box;
    }

    Process process;
};

TEST_F(TextTest, TagsChangeTheLettersAndOthersStay) {
    TextStyle style{.size = 20};
    for (auto& [content, told] : std::vector<std::pair<std::string, std::string>>{
             {"", ""},
             {"one\ntwo<br>three", "one/two/three"},
             {"a <b>bold</b> word", "a |bold| word"},
             {"<size=48>12</size>/20", "12|/20"},
             {"1 < 2 <x> </b> <size=big>", "1 < 2 <x> </b> <size=big>"},
             {"<b>never closed", "never closed"},
             {"<b><i>both</b> none", "both| none"},
         })
        EXPECT_EQ(Told(Lines::Set(content, style, 0)), told) << content;

    auto lines = Lines::Set("<size=48>A</size><color=#ff0000>b", style, 0);
    EXPECT_EQ(lines.lines[0].height, 48);
    EXPECT_EQ(lines.lines[0].runs[1].lettering.size, 20);
    EXPECT_EQ(lines.lines[0].runs[1].colour, Colour::Hex(0xff0000));
}

TEST_F(TextTest, LinesBreakBetweenWordsAndShrinkToTheirArea) {
    TextStyle style{.size = 20};
    float width = Lines::Set("drei Bäume", style, 0).size.x;
    EXPECT_EQ(Told(Lines::Set("drei Bäume blühen", style, width)), "drei Bäume /blühen");
    EXPECT_EQ(Told(Lines::Set("drei Bäume blühen", style, 1)), "drei /Bäume /blühen");
    EXPECT_EQ(Told(Lines::Set("drei B<b>äume</b>", style, width * 0.9f)), "drei B|äume");
    EXPECT_EQ(Told(Lines::Set("", style, 1)), "");

    style.shrinks = true;
    auto fitted = Lines::Fit("a long text that needs several lines", style, {100, 30});
    EXPECT_LE(fitted.size.x, 100.1f);
    EXPECT_LE(fitted.size.y, 30.1f);
    EXPECT_GT(fitted.size.y, 20);
    style.wraps = false;
    EXPECT_EQ(Lines::Fit("a long text in one line", style, {100, 30}).lines.size(), 1u);
}

TEST_F(TextTest, NoCentredLineIsLeftWithOneShortWord) {
    TextStyle style{.size = 20};
    std::string content = "A home with room for <b>one</b> more.";
    Vector2 area{Lines::Set("A home with room for <b>one</b>", style, 0).size.x + 5, 100};
    EXPECT_EQ(Told(Lines::Fit(content, style, area)), "A home with room /for |one| more.");
    EXPECT_EQ(Told(Lines::Fit("A home<br>with room for one", style, area)), "A home/with room for one");
    style.align = {0, 1};
    EXPECT_EQ(Told(Lines::Fit(content, style, area)), "A home with room for |one| /more.");
}

TEST_F(TextTest, AlignedInItsAreaAlsoWhenThatIsTooSmall) {
    Text text;
    text.content = "HHH";
    text.style = {.size = 30, .align = {0, 1}};
    auto upperLeft = Drawn(text, {{10, 10}, {280, 80}});
    EXPECT_NEAR(upperLeft.left, 12, 2);
    EXPECT_NEAR(upperLeft.top, 16, 6);
    text.style.align = {1, 0};
    auto lowerRight = Drawn(text, {{10, 10}, {280, 80}});
    EXPECT_NEAR(lowerRight.right, 288, 2);
    EXPECT_NEAR(lowerRight.bottom, 84, 6);
    text.style.align = {0.5f, 0.5f};
    auto centred = Drawn(text, {{150, 50}, {0, 0}});
    EXPECT_NEAR(centred.left + centred.right, 300, 2);
    text.content = "";
    EXPECT_TRUE(Drawn(text, {{0, 0}, {100, 100}}).IsEmpty());
}

TEST_F(TextTest, AnUnknownFontIsReplacedWithOneLineInTheLog) {
    LogCapture log;
    Text text;
    text.content = "still there";
    text.style.font = "Nobody's";
    EXPECT_GT(text.Measure().x, 10);
    EXPECT_FALSE(Drawn(text, {{0, 0}, {300, 100}}).IsEmpty());
    EXPECT_EQ(log.lines.size(), 1u);
}

}    // namespace engine
