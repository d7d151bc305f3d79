// A graphics card gets the same frames as our own loops, so both have to show the same. The card is an imitated one.

#include "engine/drawing/Drawing.h"
#include "engine/drawing/Recording.h"
#include "tests/home/flow/PlayedHome.h"

#include <SDL.h>

#if __has_feature(thread_sanitizer)
// The imitated card's own threads look as if they raced.
extern "C" const char* __tsan_default_suppressions() { return "race:swrast_dri.so"; }
#endif

namespace game {
namespace {

struct CardTest : PlayedHome {
    CardTest() {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // The card's libraries stay: once they are gone, the leak check finds what they have kept.
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0)
            window = SDL_CreateWindow("", 0, 0, ours.width, ours.height, SDL_WINDOW_OPENGL);
        if (window) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        if (!renderer) throw std::runtime_error(std::string("No card can be imitated: ") + SDL_GetError());
        card.emplace(*renderer);
    }
    ~CardTest() override {
        card.reset();
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }

    // Draws the next frame both ways.
    void Compare(const std::string& name) {
        game->process.RunFrames(1);
        const engine::Box all{0, 0, ours.width, ours.height};
        frame.Begin(all);
        The<Drawing>().DrawScenes(frame, The<Screen>().Size(), false);
        engine::SoftwareSurface loops(ours);
        frame.Replay(loops, all);
        frame.Replay(*card, all);
        SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, theirs.colours.data(), theirs.width * 4);
        card->Show();
        The<engine::Sprites>().Tidy();
        settings::SavePicture(name + "-loops", ours);
        settings::SavePicture(name + "-card", theirs);

        auto differs = [](std::uint32_t a, std::uint32_t b) {
            auto part = [](std::uint32_t colour, int shift) { return static_cast<int>(colour >> shift & 255); };
            return a != b && std::ranges::any_of(std::array{0, 8, 16}, [&](int shift) {
                       return std::abs(part(a, shift) - part(b, shift)) > 12;
                   });
        };
        int different = 0;
        for (std::size_t i = 0; i < ours.colours.size(); ++i) different += differs(ours.colours[i], theirs.colours[i]);
        // An edge that lies just between two rows may fall to either.
        EXPECT_LT(different, 3000) << "pixels, in " << name;
    }

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::optional<engine::RendererSurface> card;
    engine::Recording frame;
    Pixels ours{1280, 720}, theirs = ours;
};

TEST_F(CardTest, ShowsTheYardThatThePlayerZoomsAndAPopupDarkens) {
    GoHome();
    for (int step = 0; step < 12; ++step) {
        The<Touches>().FeedWheel(step < 6 ? -3.0f : 3.0f);
        Compare("zoom-" + std::to_string(step));
    }
    Tap("settings");
    for (int step = 0; step < 6; ++step) {
        Compare("popup-" + std::to_string(step));
        Wait(0.05);
    }
}

TEST_F(CardTest, ShowsACascadeWithSpecials) {
    auto rows = DrawnLevel::Calm(7);
    rows[3] = "R*-aoYR";
    DrawnLevel level;
    level.AddRows(rows);
    level.RefillFromTop();
    Begin(6, level.Text());
    Drag(3, 1, TileMoveDirection::Right);
    for (int step = 0; step < 12; ++step) {
        Wait(0.15);
        Compare("cascade-" + std::to_string(step));
    }
}

}    // namespace
}    // namespace game
