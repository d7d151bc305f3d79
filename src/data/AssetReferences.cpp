#include "data/AssetReferences.h"

#include "engine/base/Process.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Templates.h"

namespace game {

Template::operator engine::SceneObject*() const {
    if (!built && !path.empty()) built = engine::The<engine::Templates>().Find(path);
    return built;
}

}    // namespace game

namespace engine {

Value Codec<game::Template>::Write(const game::Template& from) {
    return from.Path().empty() ? Value() : engine::Write(from.Path());
}

void Codec<game::Template>::Read(const Value& from, game::Template& to, Problems& problems, const std::string& place) {
    auto path = to.Path();
    engine::Read(from, path, problems, place);
    to = game::Template(std::move(path));
}

Value Codec<const Sprite*>::Write(const Sprite* from) { return from ? engine::Write(from->name) : Value(); }

void Codec<const Sprite*>::Read(const Value& from, const Sprite*& to, Problems& problems, const std::string& place) {
    if (auto* name = from.As<std::string>()) to = The<Sprites>().Load(*name);
    else NoteMisplaced(from, problems, place);
}

}    // namespace engine
