#include "data/AssetReferences.h"

#include "engine/base/Process.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Templates.h"

namespace game {

Template::operator engine::SceneObject*() const {
    if (!built && !path.empty()) built = engine::The<engine::Templates>().Find(path);
    return built;
}

SpriteReference::operator const engine::Sprite*() const {
    return name.empty() ? nullptr : engine::The<engine::Sprites>().Load(name);
}

}    // namespace game

namespace engine {

static Value WriteName(const std::string& name) { return name.empty() ? Value() : Write(name); }

static std::string ReadName(const Value& from, std::string name, Problems& problems, const std::string& place) {
    Read(from, name, problems, place);
    return name;
}

Value Codec<game::Template>::Write(const game::Template& from) { return WriteName(from.Path()); }

void Codec<game::Template>::Read(const Value& from, game::Template& to, Problems& problems, const std::string& place) {
    to = game::Template(ReadName(from, to.Path(), problems, place));
}

Value Codec<game::SpriteReference>::Write(const game::SpriteReference& from) { return WriteName(from.Name()); }

void Codec<game::SpriteReference>::Read(const Value& from, game::SpriteReference& to, Problems& problems,
                                        const std::string& place) {
    to = game::SpriteReference(ReadName(from, to.Name(), problems, place));
}

}    // namespace engine
