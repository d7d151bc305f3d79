#include "engine/drawing/MeshRenderer.h"
#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"
#include "Zones.h"

// A mown hay meadow below the mill.
namespace game::yard {

namespace {

class TurningSails : public Component {
public:
    void OnStart() override { RotateBy(Host(), {0, 0, 360}, 16).Ease(Ease::Linear).Loops(); }
};

}    // namespace

static Shape MeadowGround() {
    constexpr Colour stubble = Colour::Hex(0xe9dc72);
    Shape ground = Floor(AreaName::WindMill, stubble, Colour::Hex(0xc9bd52));
    for (float z = 1; z < 15; z += 2.2f) {
        Way swath;
        for (float x = 0.8f; x < 17.5f; x += 0.82f) swath.push_back({x, z + 0.3f * std::sin(x * 0.6f + z)});
        ground += Ribbon(swath, 1.1f, Colour::Hex(0xf5e88a));
    }
    return {ground,
            Sprinkled(Inside(AreaName::WindMill), 1.5f,
                      {Blades(Darker(stubble, 0.14f)), Blades(Darker(straw, 0.1f)), Daisy(red),
                       Blades(Darker(stubble, 0.14f)), Daisy()}),
            Edged(Blotch({6, 12}, {3.2f, 3}, 3), sand, Darker(sand, 0.12f), 0.08f)};
}

static Shape MillTower() {
    Shape gallery{Cylinder(2.15f, 0.14f, darkWood, 16), Ring(2.08f, 0.05f, white, {16}, 4).At({0, 0.55f, 0}),
                  Cylinder(0.04f, 0.55f, white, 4).At({2.08f, 0, 0}).Around(16)};
    return {Lathe({{1.85f, 0}, {1.7f, 2.3f}}, Paint::Stripes({stone, Lighter(stone)}), {16}).Shaded(warmShade),
            Lathe({{1.6f, 2.3f}, {1.12f, 6}}, cream, {16}),
            Lathe({{1.1f, 5.9f}, {1.45f, 5.85f}, {1.3f, 6.6f}, {0.8f, 7.35f}, {0, 7.8f}},
                  Paint::Stripes({red, Darker(red, 0.1f)}), {16}),
            Flag(0.8f, blue).At({0, 7.7f, 0}),
            gallery.At({0, 2.25f, 0}),
            Slab(ArchContour(1, 1.6f), 0.4f, navy, 0.03f).At({0, 0, -1.68f}),
            DoorFrame(1, 1.6f, white).At({0, 0, -1.86f}),
            Window(0.55f, 0.75f, white).Turned({7, 0, 0}).At({0, 4, -1.41f}).Around(5)};
}

static Shape Sails() {
    Shape sail{Block({0.13f, 3.4f, 0.1f}, darkWood, 0).At({0, 1.7f, 0}),
               Block({0.9f, 2.5f, 0.03f}, white, 0).At({0.48f, 2.1f, 0.04f}),
               Block({0.98f, 0.06f, 0.05f}, wood, 0).Row(5, {0, 0.62f, 0}).At({0.48f, 2.1f, 0}),
               Block({0.06f, 2.54f, 0.05f}, wood, 0).At({0.95f, 2.1f, 0})};
    return {sail.Turned({90, 0, 0}).Around(4).Turned({-90, 0, 0}), Ball(0.3f, red, 8),
            Rod({}, {0, 0, 1.2f}, 0.16f, bark)};
}

static Shape RoundBale() {
    return Lathe(
               {{0.6f, 0}, {0.6f, 0.42f}, {0.52f, 0.48f}, {0.38f, 0.48f}, {0.3f, 0.48f}, {0.16f, 0.48f}, {0, 0.48f}},
               Paint::Bands({straw, straw, Lighter(straw), Darker(straw, 0.15f), Lighter(straw), Darker(straw, 0.15f)}),
               {12})
        .Mirrored({1, -1, 1})
        .Turned({90, 0, 0})
        .At({0, 0.58f, 0});
}

static Shape HayCart() {
    return {Block({2.2f, 0.14f, 1.2f}, darkWood).At({0, 0.6f, 0}),
            Shape{Block({2.2f, 0.16f, 0.07f}, blue).Row(2, {0, 0.24f, 0}).At({0, 0.9f, 0.6f}),
                  Wheel(0.5f, red).Row(2, {1.3f, 0, 0}).At({0, 0.5f, 0.72f})}
                .Mirrored({1, 1, -1}),
            Blob(0.7f, straw, 4).Scaled({1.55f, 0.95f, 0.85f}).At({0, 1.2f, 0})};
}

static Shape FlourSacks() {
    Shape sack = Lathe({{0.22f, 0}, {0.33f, 0.2f}, {0.28f, 0.5f}, {0.09f, 0.66f}, {0.17f, 0.8f}, {0, 0.76f}},
                       Paint::Bands({cream, blue, cream, cream, cream}), {8});
    return {sack, sack.Scaled(0.85f).Turned({0, 0, -14}).At({0.52f, 0, -0.1f})};
}

void FurnishWindMill(Site& site) {
    site.Lay(MeadowGround);
    Enclose(site, AreaName::WindMill, RailFence, RailFence);
    auto& mill = site.Put(MillTower, {6, 13});
    auto& hub = site.Add("Hub", mill.LocalPosition(), 60).AddChild("Sails");
    hub.LocalPosition({0, 6.4f, -2.2f});
    Show(hub, Sails).standsStill = false;
    hub.Add<TurningSails>();

    site.Put(FlourSacks, {8.4f, 14.4f});
    site.Put(HayCart, {13.5f, 14.1f});
    site.Put(RoundBale, {17, 14.3f});
    site.Put(RoundBale, {17.3f, 13}, 90);
    site.Put(RoundBale, {1, 0.55f});
    for (Vector2 place : {Vector2{1, 14.5f}, {2.7f, 14.6f}, {10.8f, 14.6f}}) site.Put(Sunflowers, place, 25);
}

}    // namespace game::yard
