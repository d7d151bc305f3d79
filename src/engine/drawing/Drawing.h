#pragma once

#include "engine/base/Event.h"
#include "engine/drawing/Pixels.h"

#include <filesystem>
#include <memory>

struct SDL_Window;

namespace engine {

class Surface;
class WindowOutput;

// Draws what the cameras see, and above it what lies on the screen: The<Drawing>().
class Drawing {
public:
    Drawing();
    ~Drawing();

    // From now on every frame appears in the window, until null is set; the window must live as long. Without one
    // nobody sees the frames, so only pictures that are asked for are drawn.
    void Show(SDL_Window* window);
    void ShowAnew();            // the window has lost what it showed: the next frame is sent whole, changed or not
    bool IsDozing() const;      // the window has shown the same for a while
    bool ShowsDepth() const;    // a camera that draws with depth was part of the last frame, and at rest
    // How many seconds a frame is to last: `times` times `wanted`, fitted to the refreshes of the screen.
    double FrameLength(double wanted, int times) const;
    void Wake();    // the player does something: the next frames are not to be late, however long nothing changed

    // What is on the screen now, finely drawn and then averaged, so that all edges are smooth.
    Pixels TakePicture() const;
    bool SavePicture(const std::filesystem::path& png) const { return TakePicture().Save(png); }

    // Draws all of the scenes on a surface of this many pixels.
    void DrawScenes(Surface& surface, Vector2 size, bool exact) const;

private:
    void DrawFrame();

    std::unique_ptr<WindowOutput> output;
    Connections connections;
};

}    // namespace engine
