#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <string>

namespace engine {

// How a game was asked to run.
struct GameOptions {
    std::string title;
    int width = 1280, height = 720;
    bool headless = false;             // no window and no sound device; time goes by frames of 1/60 s
    int frames = 0;                    // ends after so many; 0 runs until it is closed
    std::filesystem::path touches;     // a file with one touch a line: frame, x, y, phase
    std::filesystem::path picture;     // takes what the last frame shows
    std::filesystem::path dataFolder;
    std::optional<unsigned> seed;

    // Fills the options from a command line. Returns the text to print instead of playing, or nothing to play.
    std::optional<std::string> Read(std::span<char*> arguments);
    bool wrong = false;                // that text speaks of a mistake
};

// Runs a game from its first scene to its end, in a process of its own, and returns the program's exit code.
// The first call registers what the game is made of: scenes, templates, services.
int RunGame(const GameOptions& options, void (*prepare)());

// Asked for from inside: the frame in which it is called is the last.
void QuitGame();

} // namespace engine
