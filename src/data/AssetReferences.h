#pragma once

#include "engine/base/Record.h"

namespace engine {
class SceneObject;
class Sprite;
}    // namespace engine

namespace game {

// A template that a catalogue names by its path. It is built when it is first used, and null when there is none:
//
//     if (element->popupPrefab) Copy(*element->popupPrefab);
class Template {
public:
    Template() = default;
    explicit Template(std::string path) : path(std::move(path)) {}
    const std::string& Path() const { return path; }
    operator engine::SceneObject*() const;

private:
    std::string path;
    mutable engine::SceneObject* built = nullptr;
};

// A picture that a catalogue names. It is loaded when it is first asked for, and null without a name.
class SpriteReference {
public:
    SpriteReference() = default;
    explicit SpriteReference(std::string name) : name(std::move(name)) {}
    const std::string& Name() const { return name; }
    operator const engine::Sprite*() const;

private:
    std::string name;
};

}    // namespace game

namespace engine {

template<> struct Codec<game::Template> {
    static Value Write(const game::Template& from);
    static void Read(const Value& from, game::Template& to, Problems& problems, const std::string& place);
};

template<> struct Codec<game::SpriteReference> {
    static Value Write(const game::SpriteReference& from);
    static void Read(const Value& from, game::SpriteReference& to, Problems& problems, const std::string& place);
};

}    // namespace engine
