#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/SoundSource.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Notes, HaveTheirPitch) {
    EXPECT_FLOAT_EQ(Frequency("A4"), 440);
    EXPECT_NEAR(Frequency("C4"), 261.63, 0.01);
    EXPECT_FLOAT_EQ(Frequency("C#5"), Frequency("Db5"));
    for (auto wrong : {"", "A", "H4", "-", "C#", "C99", " 4"}) EXPECT_EQ(Frequency(wrong), 0) << wrong;
}

TEST(Recipes, MakeATuneThatLoopsAndSayWhatTheyCannotUse) {
    Recipe tune{.beatsPerMinute = 60,
                .voices = {{.name = "lead", .fade = 0.5f}},
                .tracks = {{"lead", "A4 - X9 A4:0 C4+E4:0.5"}}};
    Problems problems;
    auto samples = tune.Render(problems);
    EXPECT_EQ(problems, (Problems{"\"X9\" is no note", "\"A4:0\" is no note"}));
    EXPECT_NEAR(static_cast<double>(samples.size()) / Recipe::sampleRate, 3.5, 0.01);
    // The chord at the end is still heard at the beginning.
    auto loudest = std::ranges::max(std::span(samples).subspan(200, 2000), {}, [](float s) { return std::abs(s); });
    EXPECT_GT(std::abs(loudest), 0.6f);
}

TEST(SoundSources, EndWithTheirClipAlsoWithoutADevice) {
    TemporaryFolder assets;
    WriteFile(assets.path / "sounds/pop.json", R"({"tones": [{"from": 400, "to": 800, "length": 0.5}]})");
    Process process({}, assets.path);
    auto& source = The<Scenes>().Add("sound").Add<SoundSource>();
    source.clip = The<Sounds>().Load("pop");
    source.Mute(true);
    source.Play();
    process.RunFrames(4, 0.1);
    EXPECT_TRUE(source.IsPlaying());
    process.RunFrames(2, 0.1);
    EXPECT_FALSE(source.IsPlaying());
    LogCapture log;
    EXPECT_GT(The<Sounds>().Load("missing")->Length(), 0);
    The<Sounds>().Load("missing");
    EXPECT_EQ(log.lines.size(), 1u);
}

}    // namespace engine
