#pragma once

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

namespace engine {

// An empty folder that goes with its test. It lies in memory, if possible: the game waits for the disk at each of its
// thousands of saves.
struct TemporaryFolder {
    TemporaryFolder() {
        const std::filesystem::path memory = "/dev/shm";
        bool isThere = access(memory.c_str(), W_OK) == 0;
        auto pattern = ((isThere ? memory : std::filesystem::temp_directory_path()) / "happyyard-XXXXXX").string();
        path = mkdtemp(pattern.data());
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};

}    // namespace engine
