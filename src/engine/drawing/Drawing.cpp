#include "Drawing.h"

#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/drawing/DrawnSprite.h"
#include "engine/drawing/ScreenPainter.h"
#include "engine/drawing/Visual.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"

#include <SDL.h>

namespace engine {

Drawing::Drawing() {
    auto& process = Process::Current();
    connections += process.On(Phase::Drawing).Subscribe(this, &Drawing::DrawFrame);
    connections += process.OnEnding.Subscribe([this] { Show(nullptr); });
}

Drawing::~Drawing() { Show(nullptr); }

// ---- The window

// Where the system shows no card, asking for one only loads its imitation: half a second for nothing.
static bool MayHaveCard() {
#ifdef __linux__
    std::error_code error;
    auto exists = [&](const char* path) { return std::filesystem::exists(path, error); };
    return exists("/dev/dri") || exists("/dev/nvidia0") || exists("/dev/dxg");
#else
    return true;
#endif
}

void Drawing::Show(SDL_Window* newWindow) {
    card.reset();
    if (renderer) SDL_DestroyRenderer(renderer);
    renderer = nullptr;
    window = newWindow;
    if (!window) return;

    for (int samples : {4, 0}) {    // several for each pixel make smooth edges, where the card can do it
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
        if (!MayHaveCard()) break;
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
        if (renderer) break;
    }
    if (renderer && RendererSurface::CanDraw(*renderer)) {
        card = std::make_unique<RendererSurface>(*renderer);
        return;
    }
    if (renderer) SDL_DestroyRenderer(renderer);
    renderer = nullptr;
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");    // or the finished frame goes through that card after all
    LogInfo("[Drawing] No graphics card can be used: drawing in software");
}

void Drawing::DrawFrame() {
    if (!window) return;
    if (card) {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        DrawScenes(*card, {static_cast<float>(width), static_cast<float>(height)}, false);
        card->Show();
    } else if (auto* shown = SDL_GetWindowSurface(window)) {
        if (frame.width != shown->w || frame.height != shown->h) frame.Resize(shown->w, shown->h);
        SoftwareSurface surface(frame);
        DrawScenes(surface, {static_cast<float>(shown->w), static_cast<float>(shown->h)}, false);
        SDL_ConvertPixels(frame.width, frame.height, SDL_PIXELFORMAT_ARGB8888, frame.colours.data(), frame.width * 4,
                          shown->format->format, shown->pixels, shown->pitch);
        SDL_UpdateWindowSurface(window);
    }
    The<Sprites>().Tidy();
}

Pixels Drawing::TakePicture() const {
    auto size = The<Screen>().Size();
    int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    Pixels fine(width * 2, height * 2);
    SoftwareSurface surface(fine);
    DrawScenes(surface, size * 2, true);
    The<Sprites>().Tidy();
    return fine.Resized(width, height);
}

// ---- The scenes

namespace {

// One pass over the scenes.
class Pass {
public:
    Pass(Surface& screen, Vector2 size, bool exact)
        : screen(screen),
          size(size),
          scale(size.y / The<Screen>().Size().y),
          exact(exact) {}

    void DrawCameras() {
        for (auto* camera : Camera::InOrder()) Draw(*camera);
    }

    void DrawOnScreen() {
        std::vector<Seen> seen;
        for (auto* visual : visuals)
            if (visual->OnScreen()) Add(seen, *visual, 0);
        ScreenPainter painter(screen, Scaled({}), size.y, BoxOf({{0, 0}, size}, size));
        Draw(seen, painter);
    }

private:
    // In the order of drawing.
    struct Seen {
        int layer, order;
        float nearness;
        std::size_t index;
        const Visual* visual;
        auto operator<=>(const Seen&) const = default;
    };
    static void Add(std::vector<Seen>& seen, const Visual& visual, float distance) {
        seen.push_back({visual.sortingLayer.Index(), visual.sortingOrder, -distance, seen.size(), &visual});
    }

    void Draw(const Camera& camera) {
        auto* picture = dynamic_cast<const DrawnSprite*>(camera.target);
        if (!picture) return Draw(camera, screen, size);

        auto pictureSize = picture->size * scale;
        auto& pixels = picture->pixels;
        if (std::ranges::find(begun, picture) == begun.end()) {
            begun.push_back(picture);
            pixels.Resize(std::max(static_cast<int>(pictureSize.x), 1), std::max(static_cast<int>(pictureSize.y), 1));
        }
        SoftwareSurface surface(pixels);
        Draw(camera, surface, pictureSize);
        ++pixels.revision;
    }

    void Draw(const Camera& camera, Surface& surface, Vector2 surfaceSize) {
        auto area = BoxOf({surfaceSize * camera.area.position, surfaceSize * camera.area.size}, surfaceSize);
        if (camera.clears) {
            surface.Clip(area);
            auto [r, g, b, a] = camera.background;
            surface.Fill(area, {r * a, g * a, b * a, a});
        }
        auto toScreen = camera.WorldToScreen();
        std::vector<Seen> seen;
        for (auto* visual : visuals)
            if (visual->IsSeenBy(camera)) Add(seen, *visual, toScreen.Point(visual->Host().Position()).z);

        // While the camera glides, all that rests in the world moves by the same whole pixels.
        auto toPixels = Scaled(toScreen);
        toPixels.origin.x = std::round(toPixels.origin.x);
        toPixels.origin.y = std::round(toPixels.origin.y);
        ScreenPainter painter(surface, toPixels, surfaceSize.y, area);
        painter.view = camera.Host().WorldRotation();
        Draw(seen, painter);
    }

    void Draw(std::vector<Seen>& seen, ScreenPainter& painter) const {
        std::ranges::sort(seen);
        painter.exact = exact;
        for (auto& one : seen) {
            Guarded([&] { one.visual->Draw(painter); });
            painter.Reset();
        }
    }

    Matrix Scaled(const Matrix& toScreen) const {
        return Matrix{{scale, 0, 0}, {0, scale, 0}, {0, 0, 1}, {}} * toScreen;
    }
    static Box BoxOf(Rect area, Vector2 surfaceSize) {
        auto whole = [](float value) { return static_cast<int>(std::round(value)); };
        return {whole(area.Min().x), whole(surfaceSize.y - area.Max().y), whole(area.Max().x),
                whole(surfaceSize.y - area.Min().y)};
    }

    Surface& screen;
    Vector2 size;
    float scale;    // pixels drawn for one of the screen's own
    bool exact;
    std::vector<Visual*> visuals = WorkingVisuals();
    std::vector<const DrawnSprite*> begun;    // pictures that hold something of this pass

    static std::vector<Visual*> WorkingVisuals() {
        auto all = The<Scenes>().FindAll<Visual>();
        std::erase_if(all, [](auto* visual) { return !visual->IsWorking(); });
        return all;
    }
};

}    // namespace

void Drawing::DrawScenes(Surface& surface, Vector2 size, bool exact) const {
    Box all{0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
    surface.Clip(all);
    surface.Fill(all, Colour::Hex(0x000000));
    Pass pass(surface, size, exact);
    pass.DrawCameras();
    pass.DrawOnScreen();
}

}    // namespace engine
