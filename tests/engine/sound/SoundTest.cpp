#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/SoundSource.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <SDL.h>

#include <fstream>
#include <list>
#include <thread>

namespace engine {

TEST(Notes, HaveTheirPitch) {
    EXPECT_FLOAT_EQ(Frequency("A4"), 440);
    EXPECT_NEAR(Frequency("C4"), 261.63, 0.01);
    EXPECT_FLOAT_EQ(Frequency("C#5"), Frequency("Db5"));
    for (auto wrong : {"", "A", "H4", "-", "C#", "C99", "C-1", " 4"}) EXPECT_EQ(Frequency(wrong), 0) << wrong;
}

TEST(Recipes, AreReadAsNotesAndSayWhatTheyCannotUse) {
    Recipe tune{.beatsPerMinute = 60,
                .repeats = true,
                .phrases = {{"up", "C4 E4:0.5"}},
                .tracks = {{.instrument = "flute", .notes = "up*2 - X9 A4:0 up:x A4*0 C4+E4:0.5 A4>A5"},
                           {.instrument = "kazoo"}}};
    Problems problems;
    auto score = tune.Compose(problems);
    EXPECT_EQ(problems, (Problems{"\"X9\" is no note", "\"A4:0\" is no note", "\"up:x\" is no note",
                                  "\"A4*0\" is no note", "there is no instrument \"kazoo\""}));
    EXPECT_EQ(score.length, 5.5);
    std::vector<float> starts;
    for (auto& note : score.notes) starts.push_back(note.start);
    EXPECT_THAT(starts, testing::Pointwise(testing::FloatNear(0.01f), {0.0f, 1.0f, 1.5f, 2.5f, 4.0f, 4.0f, 4.5f}));
    EXPECT_FLOAT_EQ(score.notes.back().to, 880);
}

// What the mixer makes of a recipe, fetched in pieces of that many samples.
static std::vector<std::int16_t> Heard(const Recipe& recipe, double seconds, std::size_t piece = 2048) {
    Problems problems;
    SoundClip clip("", recipe.Compose(problems));
    EXPECT_EQ(problems, Problems());
    Mixer mixer;
    mixer.Start(clip, recipe.repeats, 1);
    clip.Gain().wait();
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * Score::sampleRate) * 2);
    for (std::size_t first = 0; first < samples.size(); first += piece)
        mixer.Fill(std::span(samples).subspan(first, std::min(piece, samples.size() - first)));
    return samples;
}

// The loudest moment between two times.
static int Peak(const std::vector<std::int16_t>& samples, double from, double to) {
    int peak = 0;
    auto at = [](double seconds) { return static_cast<std::size_t>(seconds * Score::sampleRate) * 2; };
    for (auto i = at(from); i < std::min(at(to), samples.size()); ++i) peak = std::max(peak, std::abs(samples[i]));
    return peak;
}

TEST(Scores, AreEquallyLoudEndInSilenceOrRingOnIntoTheirBeginning) {
    Recipe recipe{.tracks = {{.instrument = "flute", .volume = 0.1f, .notes = "A4:5"}}};    // lasts 1.02 s
    auto quiet = Heard(recipe, 2);
    recipe.tracks[0].volume = 9;
    auto loud = Heard(recipe, 2);
    EXPECT_GT(Peak(quiet, 0, 1), 5000);
    EXPECT_NEAR(Peak(quiet, 0, 1), Peak(loud, 0, 1), 5);
    recipe.tracks[0] = {.instrument = "drum", .notes = "C2+E2+G2"};    // hardly heard, but not cut either
    EXPECT_LT(Peak(Heard(recipe, 1), 0, 1), 30000);
    EXPECT_LT(Peak(quiet, 0, 0.001), 300);
    EXPECT_LT(Peak(quiet, 1.01, 2), 30);

    auto rounds = Heard({.repeats = true, .tracks = {{.instrument = "bell", .notes = "-:15 A4:1"}}}, 3.2);
    EXPECT_GT(Peak(rounds, 1.6, 1.7), 3000);
    EXPECT_LT(Peak(rounds, 2.9, 3.05), 300);
    EXPECT_GT(Peak(rounds, 3.1, 3.2), 3000);
}

TEST(Scores, SoundTheSameInWhateverPiecesTheyAreFetched) {
    Recipe tune{.repeats = true,
                .tracks = {{.instrument = "bell", .side = -1, .notes = "-:4 E5 G5"},
                           {.instrument = "bass", .side = 1, .notes = "C3:3 G2:3"}}};
    auto samples = Heard(tune, 1.5);
    EXPECT_GT(Peak(samples, 0, 0.1), 3000);    // the second track doesn't wait for the first
    EXPECT_TRUE(samples == Heard(tune, 1.5, 74));
}

TEST(Mixers, FollowTheirControlsAndFreeTheChannelsOfWhatHasEnded) {
    Problems problems;
    SoundClip clip("", Recipe{.tracks = {{.instrument = "pop", .notes = "A4"}}}.Compose(problems));
    clip.Gain().wait();
    Mixer mixer;
    auto next = [&](double seconds) {
        std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * Score::sampleRate) * 2);
        mixer.Fill(samples);
        return Peak(samples, 0, seconds);
    };
    for (int i = 0; i < 40; ++i) mixer.Start(clip, false, 0);
    EXPECT_EQ(next(1), 0);
    auto controls = mixer.Start(clip, true, 1);
    int full = next(clip.Length());
    EXPECT_GT(full, 5000);
    controls->volume = 0.5f;
    EXPECT_NEAR(next(clip.Length()), full / 2, 50);
    controls->isStopped = true;
    EXPECT_EQ(next(1), 0);
}

// Sounds of their own that are all the same.
static std::list<SoundClip> Pops(std::size_t count) {
    Problems problems;
    auto score = Recipe{.tracks = {{.instrument = "pop", .notes = "A4"}}}.Compose(problems);
    std::list<SoundClip> clips;
    while (clips.size() < count) clips.emplace_back("", score).Gain().wait();
    return clips;
}

static int NextPeak(Mixer& mixer) {
    std::vector<std::int16_t> samples(2 * Score::sampleRate);
    mixer.Fill(samples);
    return Peak(samples, 0, 1);
}

TEST(Mixers, RoundOffWhatIsTooLoudInPlaceOfCuttingIt) {
    int quieter = 0;
    for (std::size_t count : {1, 4, 8, 16}) {
        Mixer mixer;
        auto clips = Pops(count);
        for (auto& clip : clips) mixer.Start(clip, false, 1);
        int peak = NextPeak(mixer);
        EXPECT_GT(peak, std::exchange(quieter, peak)) << count;
        EXPECT_LT(peak, 32767) << count;
    }
}

TEST(Mixers, PlayASoundOnceHoweverOftenItIsStartedAtOneMoment) {
    auto clips = Pops(1);
    Mixer mixer;
    mixer.Start(clips.front(), false, 1);
    int once = NextPeak(mixer);
    for (float volume : {0.5f, 1.0f, 0.2f}) mixer.Start(clips.front(), false, volume);
    EXPECT_EQ(NextPeak(mixer), once);

    mixer.Start(clips.front(), false, 1)->isStopped = true;
    mixer.Start(clips.front(), false, 1);
    EXPECT_EQ(NextPeak(mixer), once) << "begun anew";
}

TEST(Mixers, LeaveOutTheOldestOfTooManySoundsButNoTune) {
    auto clips = Pops(150);
    Mixer mixer;
    mixer.Start(clips.front(), true, 0.5f);
    for (auto& clip : clips) mixer.Start(clip, false, &clip == &clips.back() ? 0.5f : 0);
    int both = NextPeak(mixer), alone = NextPeak(mixer);
    EXPECT_GT(alone, 3000);
    EXPECT_GT(both, alone * 3 / 2);
}

TEST(SoundSources, EndWithTheirClipAlsoWithoutADevice) {
    TemporaryFolder assets;
    WriteFile(assets.path / "sounds/pop.json", R"({"tracks": [{"instrument": "pop", "notes": "C4>C5"}]})");
    Process process({}, assets.path);
    auto& source = The<Scenes>().Add("sound").Add<SoundSource>();
    source.clip = The<Sounds>().Load("pop");
    ASSERT_NEAR(source.clip->Length(), 0.55, 0.001);
    source.Mute(true);
    source.Play();
    process.RunFrames(5, 0.1);
    EXPECT_TRUE(source.IsPlaying());
    process.RunFrames(1, 0.1);
    EXPECT_FALSE(source.IsPlaying());
    LogCapture log;
    EXPECT_GT(The<Sounds>().Load("missing")->Length(), 0);
    The<Sounds>().Load("missing");
    EXPECT_EQ(log.lines.size(), 1u);
}

// Measuring them at each start would be a third of its work.
TEST(Tunes, HaveTheirGainWrittenDown) {
    Process process;
    std::vector<std::pair<const SoundClip*, std::future<float>>> tunes;
    for (auto& file : std::filesystem::directory_iterator(process.assetFolder / "sounds/music")) {
        auto* tune = The<Sounds>().Load("music/" + file.path().stem().string());
        tunes.emplace_back(tune, std::async(std::launch::async, &Score::MeasureGain, &tune->score));
    }
    for (auto& [tune, measuring] : tunes) {
        float gain = measuring.get();
        EXPECT_NEAR(tune->score.gain.value_or(0), gain, 0.01f * gain) << "\"gain\" of " << tune->name;
    }
}

// The mixer plays on a thread of its own, and gains are measured on others.
TEST(Sounds, PlayOnADeviceWhileOthersAreMeasured) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    TemporaryFolder assets;
    for (auto name : {"a", "b", "c"})
        WriteFile(assets.path / "sounds" / (std::string(name) + ".json"),
                  R"({"repeats": true, "tracks": [{"instrument": "bell", "notes": "C4*50"}]})");
    Process process({}, assets.path);
    The<Sounds>().OpenDevice();
    auto& source = The<Scenes>().Add("sound").Add<SoundSource>();
    source.clip = The<Sounds>().Load("a");
    source.Play();
    source.clip->Gain().wait();
    for (auto name : {"b", "c"}) source.PlayOnce(*The<Sounds>().Load(name));
    source.Volume(0.5f);
    process.RunFrames(5);
    EXPECT_TRUE(source.IsPlaying());
}

// The device writes what it plays into a file. The first one is lost at once.
TEST(Sounds, ComeBackAfterALostDeviceWithoutThoseOfATimeInTheBackground) {
    TemporaryFolder folder;
    auto recording = folder.path / "heard.raw";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", recording.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "1", 1);    // milliseconds for each piece
    WriteFile(folder.path / "sounds/pop.json", R"({"tracks": [{"instrument": "pop", "notes": "A4"}]})");
    Process process({}, folder.path);
    auto& sounds = The<Sounds>();
    sounds.OpenDevice();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    sounds.Pause(true);
    sounds.Pause(false);
    auto& source = The<Scenes>().Add("sound").Add<SoundSource>();
    auto* pop = sounds.Load("pop");
    pop->Gain().wait();
    auto isHeard = [&] {
        auto before = std::filesystem::file_size(recording);
        source.PlayOnce(*pop);
        sounds.Pause(false);
        std::string heard(100'000, 0);
        for (int looks = 0; looks < 500 && std::filesystem::file_size(recording) < before + heard.size(); ++looks)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        // No more than that: the device may write faster than this reads.
        std::ifstream file(recording, std::ios::binary);
        file.seekg(static_cast<std::streamoff>(before));
        file.read(heard.data(), static_cast<std::streamsize>(heard.size()));
        return std::ranges::any_of(heard, [](char byte) { return byte != 0; });
    };
    EXPECT_TRUE(isHeard());
    sounds.Pause(true);
    EXPECT_FALSE(isHeard());
}

}    // namespace engine
