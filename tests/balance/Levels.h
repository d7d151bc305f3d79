#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <sys/mman.h>
#include <vector>

namespace game {

struct LevelFile {
    std::string name;
    int number = 1;    // the adaptive difficulty goes by it
    std::string text;
};

// Runs each job in a child process of its own, so many at a time. A crash ends that job alone.
void RunSideBySide(std::size_t jobs, int cores, const std::function<void(std::size_t job)>& run);

// Memory, all zero, in which child processes leave their results. It stays until the program ends.
template<class T> std::span<T> SharedWithChildren(std::size_t count) {
    void* memory = mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    return {static_cast<T*>(memory), count};
}

// Pictures of the real level scene, side by side. They tell whether all went well.
bool DrawBoards(const std::vector<LevelFile>& levels, int cores, const std::filesystem::path& png);
bool DrawGame(const LevelFile& level, int seed, const std::filesystem::path& png);    // before each move of the bot

}    // namespace game
