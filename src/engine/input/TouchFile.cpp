#include "TouchFile.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"

#include <sstream>

namespace engine {

TouchFile::TouchFile(std::string_view text) {
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::string words = line, phase;
        std::ranges::replace(words, ',', ' ');
        std::istringstream parts(words);
        Step step{};
        parts >> step.frame >> step.position.x >> step.position.y >> phase;
        static const std::unordered_map<std::string_view, TouchPhase> phases{
            {"down", TouchPhase::Began}, {"move", TouchPhase::Moved}, {"up", TouchPhase::Ended}};
        if (auto known = phases.find(phase); parts && known != phases.end()) {
            step.phase = known->second;
            steps.push_back(step);
        } else LogError("[TouchFile] Not a touch: " + line);
    }
    Feed();
    connections += Process::Current().On(Phase::Drawing).Subscribe(this, &TouchFile::Feed);
}

void TouchFile::Feed() {
    auto next = The<Clock>().Frame() + 1;
    std::erase_if(steps, [&](const Step& step) {
        if (step.frame > next) return false;
        The<Touches>().Feed(Touches::mouse, step.phase, step.position);
        return true;
    });
}

}    // namespace engine
