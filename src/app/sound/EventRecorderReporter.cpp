#include "app/sound/EventRecorderReporter.h"

#include "app/sound/SoundEventManager.h"
#include "engine/scene/Scenes.h"

#include <fstream>

namespace game {

bool EventRecorderReporter::PostEvent(std::string_view key, const SoundParameters& parameters) {
    bool isResolved = soundManager.PostEvent(key, parameters);
    auto* scene = The<Scenes>().Active();
    ++(isResolved ? resolved : unresolved)[std::string(key)][scene ? scene->name : ""];
    return isResolved;
}

void EventRecorderReporter::Configure(const SoundParameters& parameters) { soundManager.Configure(parameters); }

void EventRecorderReporter::SaveReport() const {
    constexpr auto name = "UnresolvedEventsReport.txt";
    auto folder = Process::Current().dataFolder / reportFolder;
    try {
        std::filesystem::create_directories(folder);
        std::ofstream file;
        file.exceptions(std::ios::failbit | std::ios::badbit);
        file.open(folder / name);
        file << "Name of the event.\tIs Resolved?\tTimes the event has been called\n" << std::string(65, '-') << "\n\n";
        auto write = [&](const Record& record, std::string_view mark) {
            for (auto& [key, scenes] : record) {
                file << key << "\t\t<" << mark << ">\t\t\t";
                for (auto& [scene, count] : scenes) file << scene << '(' << count << ")  ";
                file << '\n';
            }
        };
        write(unresolved, "NO");
        write(resolved, "YES");
        file.close();
    } catch (const std::exception& problem) { return LogError(std::string("Exception: ") + problem.what()); }
    LogWarning(std::string("[EventRecorderReporter] Informer '") + name + "'created.");
}

}    // namespace game
