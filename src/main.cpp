#include "content/Content.h"
#include "engine/game/Game.h"

#include <cstdio>
#include <cstdlib>

static std::filesystem::path DefaultDataFolder() {
    if (auto* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "happyyard";
    if (auto* home = std::getenv("HOME"); home && *home) return std::filesystem::path(home) / ".local/share/happyyard";
    return {};
}

int main(int count, char** arguments) {
    engine::GameOptions options{.title = "Happy Yard", .dataFolder = DefaultDataFolder()};
    auto answer = engine::ReadCommandLine({arguments, static_cast<std::size_t>(count)}, options);
    if (!answer.empty()) {
        bool asked = answer.starts_with("Usage");
        std::fputs(answer.c_str(), asked ? stdout : stderr);
        return asked ? 0 : 2;
    }
    return engine::RunGame(options, game::PrepareContent);
}
