#include "Zones.h"

// Furrows, raised beds and a greenhouse, watched by a scarecrow.
namespace game::yard {

static Shape FurrowedGround() {
    constexpr Colour loam = Colour::Hex(0xc48f5e);
    Shape ground = Floor(AreaName::VegetablePatch, loam, Darker(loam));
    Shape seedling{Spot({-0.07f, 0.07f}, 0.11f, leaf, 5), Spot({0.09f, -0.05f}, 0.11f, paleLeaf, 5)};
    for (float z = 0.5f; z < 15; ++z) {
        if (std::abs(z - 7.5f) < 1.5f) continue;
        for (float x : {0.4f, 9.6f}) {
            ground += {Ribbon({{x, z - 0.1f}, {x + 7, z - 0.1f}}, 0.6f, Darker(loam, 0.14f)),
                       Ribbon({{x, z}, {x + 7, z}}, 0.45f, Lighter(loam, 0.12f))};
            if (std::fmod(z, 2) < 1) ground += seedling.Row(7, {1, 0, 0}).At({x + 3.5f, 0, z});
        }
    }
    constexpr Colour mulch = Colour::Hex(0xf0d596);
    return {ground, Ribbon({{0.8f, 7.5f}, {17, 7.5f}}, 2, mulch), Ribbon({{8.5f, 0.4f}, {8.5f, 14.6f}}, 1.2f, mulch),
            Sprinkled({{0.5f, 6.8f}, {16, 1.4f}}, 1.3f, {Pebble(paleStone), Blades(straw)})};
}

static Shape Greenhouse() {
    constexpr Colour glass = Colour::Hex(0xb8ecec);
    const Contour gable = GableContour(2.7f, 1.8f, 2.9f);
    Shape rib = Pipe({gable.begin(), gable.end()}, 0.065f, white, 4);
    Shape house{Slab(gable, 4.4f, glass).Shaded(Colour::Hex(0x8fd8a0)),
                rib.Row(6, {0, 0, 0.88f}),
                Block({2.85f, 0.45f, 4.55f}, terracotta).At({0, 0.22f, 0}),
                Rod({1.35f, 1.8f, -2.2f}, {1.35f, 1.8f, 2.2f}, 0.06f, white, 4).Mirrored(),
                Rod({0, 2.9f, -2.3f}, {0, 2.9f, 2.3f}, 0.09f, white),
                Slab(ArchContour(0.95f, 1.7f), 0.2f, teal).At({0, 0, -2.24f}),
                DoorFrame(0.95f, 1.7f, white).At({0, 0, -2.34f})};
    Shape tomato{Decal(Blotch({0, 0.85f}, {0.32f, 0.5f}, 1), leaf),
                 Ball(0.09f, red, 5).Row(2, {0.2f, 0.3f, 0}).At({0, 0.9f, 0})};
    return {house.Turned({0, 90, 0}), tomato.Row(5, {0.88f, 0, 0}).At({0, 0, -1.35f})};
}

static Shape RaisedBed(const Shape& crop, int count) {
    return {Block({2.8f, 0.3f, 0.9f}, wood).At({0, 0.15f, 0}), Block({2.6f, 0.06f, 0.7f}, soil, 0).At({0, 0.3f, 0}),
            crop.Row(count, {2.6f / static_cast<float>(count), 0, 0}).At({0, 0.32f, 0})};
}

static Shape CabbageBed() {
    return RaisedBed({Ball(0.22f, Lighter(paleLeaf), 7).At({0, 0.16f, 0}), Leaf(0.36f, 0.36f).Around(5)}, 4);
}

static Shape CarrotBed() {
    return RaisedBed(
        {Cylinder(0.12f, 0.2f, orange, 7, 0.04f), Leaf(0.4f, 0.16f).Turned({-45, 0, 0}).Around(4).At({0, 0.18f, 0})},
        6);
}

static Shape Pumpkin() {
    return {Ball(0.5f, orange, 8).Scaled({0.7f, 1.05f, 1}).At({0, 0.5f, 0.36f}).Around(8).Shaded(Colour::Hex(0xf0b8a0)),
            Pipe({{0, 0.9f, 0}, {0, 1.2f, 0}, {0.15f, 1.35f, 0}}, 0.09f, darkLeaf), Leaf(0.7f, 0.55f).At({0, 1, 0})};
}

static Shape Scarecrow() {
    Shape arm{Rod({0, 1.62f, 0}, {0.75f, 1.66f, 0}, 0.13f, red),
              Cone(0.13f, 0.3f, straw, 5).Aimed({-1, 0, 0}).At({1, 1.66f, 0})};
    return {Cylinder(0.06f, 1.2f, darkWood, 5),
            Lathe({{0, 0.8f}, {0.36f, 0.8f}, {0.27f, 1.35f}, {0.26f, 1.72f}, {0, 1.8f}},
                  Paint::Bands({navy, navy, red, red}), {8}),
            arm.Mirrored(),
            Ball(0.3f, cream).At({0, 2.03f, 0}),
            Ball(0.04f, soot, 4).At({0.11f, 2.06f, -0.28f}).Mirrored(),
            Cone(0.055f, 0.25f, orange, 5).Aimed({0, 0, -1}).At({0, 1.98f, -0.27f}),
            Lathe({{0, 0}, {0.52f, 0}, {0.26f, 0.08f}, {0.24f, 0.16f}, {0.18f, 0.36f}, {0, 0.4f}},
                  Paint::Bands({straw, straw, red, straw, straw}), {10})
                .Turned({18, 0, 0})
                .At({0, 2.22f, 0.06f}),
            Bird(soot).Scaled(1.6f).At({0.6f, 1.76f, 0})};
}

static Shape WattleFence() {
    return {Cylinder(0.06f, 0.62f, bark, 5).Row(3, {piece / 3, 0, 0}),
            Pipe({{-1, 0, 0}, {-0.67f, 0, 0.08f}, {0, 0, -0.08f}, {0.67f, 0, 0.08f}, {1, 0, 0}}, 0.06f, wood, 4)
                .Row(3, {0, 0.15f, 0})
                .At({0, 0.28f, 0})};
}

void FurnishVegetablePatch(Site& site) {
    site.Lay(FurrowedGround);
    Enclose(site, AreaName::VegetablePatch, WattleFence, WattleFence);
    site.Put(Greenhouse, {14.55f, 13.5f});
    site.Put(CabbageBed, {1.5f, 14.5f});
    site.Put(CarrotBed, {4.5f, 14.5f});
    site.Put(CabbageBed, {16.5f, 4.5f}, 90);
    site.Put(CarrotBed, {16.5f, 1.5f}, 90);
    site.Put(Scarecrow, {7.5f, 14.5f}, 30);
    site.Put(Pumpkin, {10, 14}, 0, 1.15f);
    site.Put(Pumpkin, {11.5f, 14.5f}, 90, 0.55f);
    site.Put(Pumpkin, {0.5f, 0.5f}, 40, 0.5f);
    site.Put(Sunflowers, {16.6f, 11}, 70);
}

}    // namespace game::yard
