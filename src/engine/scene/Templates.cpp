#include "Templates.h"

namespace engine {

void Templates::Register(std::string path, Builder build) { entries[std::move(path)] = {std::move(build), nullptr}; }

SceneObject* Templates::Find(std::string_view path) {
    auto found = entries.find(path);
    if (found == entries.end()) return nullptr;
    auto& [build, root] = found->second;
    if (!root) {
        root = std::make_unique<SceneObject>(std::string(path.substr(path.rfind('/') + 1)));
        try {
            build(*root);
        } catch (...) {
            root = nullptr;    // nobody gets half a template; whoever asks next has it built anew
            throw;
        }
    }
    return root.get();
}

}    // namespace engine
