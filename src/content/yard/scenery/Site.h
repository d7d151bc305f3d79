#pragma once

#include "content/products/Ornaments.h"
#include "content/yard/YardPlan.h"

namespace engine {
class MeshRenderer;
class SceneObject;
}    // namespace engine

namespace game::yard {

using namespace ornaments;
using namespace palette;

// Describes a piece of the scenery, which stands on the origin with its front to -z. It is asked only once: all that
// show it share one mesh, also over visits to the yard.
using Model = Shape (*)();

MeshRenderer& Show(SceneObject& object, Model model);

// The layers of what lies on the ground: later ones cover earlier ones. Within a layer, what is laid later covers what
// was laid before.
enum class Coat { Grass, Fields, Zones, Water, Lanes, Decks, Shadow };
void Lay(SceneObject& object, std::shared_ptr<const Mesh> mesh, Coat coat);

// A part of the yard while it is furnished. Places count from its object.
class Site {
public:
    // The ground that this site's things take is added to `taken`, in the world's coordinates.
    Site(SceneObject& root, std::vector<Rect>& taken) : root(root), taken(taken) {}

    Site Part(std::string name, Vector2 origin) { return {Add(std::move(name), OnGround(origin)), taken}; }

    void Lay(Model model, Coat coat = Coat::Zones);
    SceneObject& Put(Model model, Vector2 place, float yaw = 0, float scale = 1);
    SceneObject& Add(std::string name, Vector3 place, float yaw = 0);    // takes no ground
    void Take(Rect area);

    // Puts copies of the model side by side along a line, each with its x along that line. Lanes are left free.
    void Line(Model model, float length, Vector2 from, Vector2 to);

    SceneObject& root;

private:
    std::vector<Rect>& taken;
};

}    // namespace game::yard
