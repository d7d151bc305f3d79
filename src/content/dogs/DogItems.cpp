#include "Breeds.h"

#include "content/products/Palette.h"
#include "data/Engine.h"
#include "engine/base/Process.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/shapes/Solids.h"
#include "engine/scene/Templates.h"

// Each is modelled around a head or neck of radius 1 that looks along z.
namespace game {
namespace {

Shape PartyHat() {
    using namespace palette;
    Shape cone =
        Lathe({{0.52f, 0}, {0.4f, 0.3f}, {0.27f, 0.6f}, {0.14f, 0.9f}, {0, 1.2f}}, Paint::Bands({purple, yellow}));
    return Shape{cone, Ring(0.52f, 0.09f, white), Ball(0.17f, coral).At({0, 1.2f, 0})}
        .At({0, 0.85f, 0})
        .Turned({8, 0, 10});
}

Shape PeakedCap() {
    using namespace palette;
    Shape crown =
        Lathe(ArcPoints({}, 0.95f, 0, 90, 6), Paint::Stripes({blue, white}, 3), {18}).Scaled({1.08f, 0.72f, 1});
    Shape peak = Cylinder(0.62f, 0.07f, red, 16).Scaled({1.1f, 1, 1}).At({0, 0, 0.85f});
    return Shape{crown, peak, Ball(0.1f, red).At({0, 0.7f, 0})}.At({0, 0.5f, 0}).Turned({-10, 0, 0});
}

Shape Sunglasses() {
    using namespace palette;
    Shape glass =
        Shape{Cylinder(0.35f, 0.04f, navy, 16), Ring(0.36f, 0.06f, coral)}.Turned({90, 16, 0}).At({0.46f, 0.1f, 1.2f});
    Shape arm = Pipe({{0.8f, 0.15f, 1.1f}, {1.08f, 0.2f, 0.4f}, {1.1f, 0.25f, -0.1f}}, 0.05f, coral);
    return {Shape{glass, arm}.Mirrored(), Rod({-0.13f, 0.2f, 1.3f}, {0.13f, 0.2f, 1.3f}, 0.05f, coral)};
}

Shape BowTie() {
    using namespace palette;
    Shape wing = Slab(Rounded({{0, 0}, {0.85f, -0.45f}, {0.85f, 0.45f}}), 0.22f, red, 0.06f);
    return {Ring(1, 0.12f, white).Turned({19, 0, 0}), Shape{wing.Mirrored(), Ball(0.2f, red)}.At({0, -0.45f, 1.18f})};
}

// Glitter around a dog that does its special trick.
void BuildSparkles(SceneObject& root) {
    root.Add<Particles>(Emitter{.rate = 12,
                                .lifetime = {0.6f, 1},
                                .area = {1.2f, 1},
                                .speed = {0.3f, 0.9f},
                                .spin = {-180, 180},
                                .size = {0.18f, 0.32f},
                                .sizes = {0, 1, 0},
                                .startColours = {palette::gold, palette::white, palette::pink},
                                .shape = ParticleShape::Star});
}

}    // namespace

void RegisterDogItems() {
    for (auto [name, describe] :
         {std::pair{"party-hat", &PartyHat}, {"cap", &PeakedCap}, {"sunglasses", &Sunglasses}, {"bow-tie", &BowTie}})
        The<Templates>().Register(std::string("dogs/items/") + name, [describe](SceneObject& root) {
            auto& renderer = root.Add<MeshRenderer>();
            renderer.mesh = describe().ToMesh();
            renderer.outline = 0.05f;
        });
    The<Templates>().Register("dogs/items/sparkles", BuildSparkles);
}

}    // namespace game
