#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace engine {

// The game's templates by their paths, as catalogues and code name them: The<Templates>(). Each is built when it is
// first asked for and stays, so what is written into its fields reaches all later copies.
class Templates {
public:
    using Builder = std::function<void(SceneObject& root)>;

    // The root is named after the last part of the path.
    void Register(std::string path, Builder build);

    SceneObject* Find(std::string_view path);    // null when there is none
    template<class T> T* Find(std::string_view path) {
        auto* root = Find(path);
        return root ? root->Find<T>() : nullptr;
    }

private:
    struct Entry {
        Builder build;
        std::unique_ptr<SceneObject> root;
    };
    std::map<std::string, Entry, std::less<>> entries;
};

}    // namespace engine
