#include "Zones.h"

// Raked gravel, a pagoda and cherry trees around the hot spring.
namespace game::yard {

static constexpr Colour lacquer = Colour::Hex(0xe8503f), slate = Colour::Hex(0x4f8f9c);

static Shape RakedGround() {
    constexpr Colour gravel = Colour::Hex(0xf1ebe0), furrow = Colour::Hex(0xdcd3c8);
    Shape ground = Floor(AreaName::Zen, gravel, stone);
    for (float z = 0.2f; z < 14; z += 0.55f) {
        Way line;
        for (float x = 0; x <= 16; x += 0.5f) line.push_back({x, z + 0.14f * std::sin(x * 1.2f)});
        ground += Ribbon(line, 0.14f, furrow);
    }
    for (auto [centre, radius] : {std::pair{hotSpringPlace, 3.2f}, {{2, 3}, 2.4f}, {{6, 7}, 2}}) {
        ground += Spot(centre, radius, gravel, 32);
        for (float ring = radius; ring > 0.3f; ring -= 0.5f)
            ground += Loop(CircleContour(ring, 32), 0.14f, furrow).At(OnGround(centre));
    }
    constexpr Colour moss = Colour::Hex(0x8cc96a);
    return {ground, Edged(Blotch({5, 12.6f}, {5, 1.8f}, 2), moss, Darker(moss, 0.12f), 0.08f),
            Patch(Blotch({2, 3}, {1.1f, 1.1f}, 3), moss), Patch(Blotch({14.5f, 13}, {2, 1.6f}, 4), moss),
            Sprinkled(Inside(AreaName::Zen), 1.7f, {Spot({}, 0.1f, pink, 5)})};
}

// A square roof with corners that curl up.
static Shape CurvedRoof(float half, float rise) {
    auto slope = [=](float across, float along) {
        float x = 2 * across - 1, wide = half * (1 - 0.85f * along);
        return Vector3{x * wide, rise * along * (0.35f + 0.65f * along) + 0.2f * half * x * x * x * x * (1 - along),
                       -wide};
    };
    std::vector<Vector3> eaves, hip;
    for (float part = 0; part <= 1; part += 0.125f) {
        eaves.push_back(slope(part, 0));
        hip.push_back(slope(0, part));
    }
    return Shape{Sheet(10, 3, slope, Paint::Stripes({slate, Lighter(slate, 0.15f)})).TwoSided(),
                 Pipe(eaves, 0.06f, cream, 4), Pipe(hip, 0.07f, Darker(slate), 4)}
        .Around(4);
}

static Shape Pagoda() {
    Shape pagoda = Block({3.7f, 0.35f, 3.7f}, stone, 0.06f).At({0, 0.17f, 0});
    float level = 0.35f;
    for (auto [half, height] : {std::pair{1.3f, 1.8f}, {1.0f, 1.5f}, {0.72f, 1.35f}}) {
        Shape side{Cylinder(0.11f, height, lacquer, 6).At({half, 0, -half}),
                   Block({half * 2, 0.14f, 0.1f}, lacquer, 0).At({0, height - 0.3f, -half}),
                   Slab(ArchContour(half * 0.7f, height * 0.68f), 0.08f, gold).At({0, 0, -half})};
        pagoda += Shape{Block({half * 2, height, half * 2}, cream, 0).At({0, height / 2, 0}), side.Around(4),
                        CurvedRoof(half + 0.85f, 1).At({0, height - 0.15f, 0})}
                      .At({0, level, 0});
        level += height + 0.2f;
    }
    return {pagoda,
            Lathe({{0.36f, 0}, {0.1f, 0.25f}, {0.22f, 0.45f}, {0.06f, 0.65f}, {0.14f, 0.8f}, {0, 1.3f}}, gold, {8})
                .At({0, level + 0.55f, 0})};
}

static Shape GardenArch() {
    std::vector<Vector3> lintel = Through({{-2.1f, 3.05f, 0}, {-1, 2.82f, 0}, {1, 2.82f, 0}, {2.1f, 3.05f, 0}});
    return {Shape{Cylinder(0.15f, 2.8f, lacquer, 8), Cylinder(0.2f, 0.35f, soot, 8)}.At({1.35f, 0, 0}).Mirrored(),
            Block({3.4f, 0.2f, 0.14f}, lacquer).At({0, 2.2f, 0}), Pipe(lintel, 0.15f, lacquer),
            Pipe(lintel, 0.14f, soot).At({0, 0.16f, 0}), Block({0.36f, 0.5f, 0.18f}, gold).At({0, 2.5f, 0})};
}

static Shape StoneLantern() {
    return {Lathe({{0.34f, 0}, {0.14f, 0.2f}, {0.13f, 0.6f}, {0.34f, 0.75f}, {0, 0.76f}}, stone, {6}),
            Cylinder(0.22f, 0.32f, glow, 6).At({0, 0.75f, 0}),
            Lathe({{0, 1.05f}, {0.48f, 1.05f}, {0.18f, 1.25f}, {0.05f, 1.36f}, {0.09f, 1.45f}, {0, 1.54f}}, darkStone,
                  {6})};
}

static Shape BambooFence() {
    return {Cylinder(0.085f, 1, straw, 5).Row(10, {0.2f, 0, 0}),
            Block({piece, 0.07f, 0.22f}, bark, 0).Row(2, {0, 0.45f, 0}).At({0, 0.52f, 0})};
}

void FurnishZen(Site& site) {
    site.Lay(RakedGround);
    Enclose(site, AreaName::Zen, BambooFence, StoneWall);
    site.Put(Pagoda, {7, 12});
    Show(site.Add("Arch", {7, 0, -0.45f}), GardenArch);
    site.Put(CherryTree, {1.5f, 13.5f});
    site.Put(CherryTree, {15.5f, 13.5f}, 80, 1.1f);
    site.Put(StoneLantern, {4.5f, 13.5f});
    site.Put(StoneLantern, {9.5f, 13.5f});
    site.Put(Boulders, {1.85f, 3.1f}, 0, 0.9f);
}

}    // namespace game::yard
