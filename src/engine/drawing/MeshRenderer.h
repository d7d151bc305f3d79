#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Visual.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// How the viewer's axes are turned in the world: what keeps this turn lies flat on the picture. Viewers are taken to
// look along the world's z axis rather than against it.
Rotation ViewOf(const Painter& painter);

// The named values of one renderer. It has those that were set once; others read as 0.
class Material : public Object {
public:
    bool Has(std::string_view name) const { return values.contains(name); }
    float Float(std::string_view name) const;
    void Float(std::string_view name, float value);
    int Int(std::string_view name) const { return static_cast<int>(Float(name)); }
    void Int(std::string_view name, int value) { Float(name, static_cast<float>(value)); }

private:
    std::map<std::string, float, std::less<>> values;
};

// Shows a mesh with one light from the upper left and a dark outline. Renderers below another on the tree are parts
// of its body: it draws them all, each piece of surface where it belongs.
//
// Of its material's values "_alpha" makes it fade, "_Selected" light up and "_Locked" lose its colours. They hold for
// the whole body, apart from parts that have values of their own.
class MeshRenderer : public Visual {
public:
    void Draw(Painter& painter) const override;

    std::shared_ptr<const Mesh> mesh;
    std::vector<Ref<SceneObject>> joints;    // in the order of the mesh's joints
    Material material;
    float outline = 0.018f;    // its width in units of the object
    float lift = 0;            // how much nearer to the viewer it counts than it is, to lie on what it sticks in
};

}    // namespace engine
