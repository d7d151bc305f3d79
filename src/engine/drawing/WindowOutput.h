#pragma once

#include "engine/drawing/Recording.h"

#include <functional>
#include <memory>

struct SDL_Renderer;
struct SDL_Window;

namespace engine {

// Brings frames into a window, through its graphics card or in software. Each is recorded first and compared with the
// last: an equal one is neither drawn nor sent, and in software only the areas that differ are. While nothing
// changes and nobody touches it, the window dozes: frames may then come seldom.
class WindowOutput {
public:
    using DrawFrame = std::function<void(Surface& surface, Vector2 size)>;

    static SDL_Renderer* OpenCard(SDL_Window& window);    // which its output takes over; null without a card

    explicit WindowOutput(SDL_Window& window);
    ~WindowOutput();
    WindowOutput(const WindowOutput&) = delete;
    WindowOutput& operator=(const WindowOutput&) = delete;

    void Show(const DrawFrame& draw);    // which isn't called while the window is hidden
    bool IsDozing() const { return equalFrames > 20; }
    void Wake() { equalFrames = 0; }
    void Forget();    // the window has lost what it showed

    // How many seconds a frame is to last: `times` times `wanted`. With a card, `wanted` is first rounded to whole
    // refreshes of the screen, which the card then waits for.
    double FrameLength(double wanted, int times);

private:
    Box Whole() const;
    SoftwareSurface Frame();
    void Send(std::span<const Box> areas);

    SDL_Window& window;
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<RendererSurface> card;    // none where the window is drawn in software
    Pixels frame;                             // the frame drawn in software, if the window's format isn't ours
    Recording shown, next;
    std::uint64_t equalFrames = 0;    // in a row
    int refreshes = 1;                // of the screen, in a frame
};

}    // namespace engine
