#include "Zones.h"

// A cottage with a mown lawn and a picket fence.
namespace game::yard {

static constexpr Colour plaster = Colour::Hex(0xfffbe0);

static Shape HouseGround() {
    Shape ground = Floor(AreaName::House, lawn, Mix(lawn, darkLeaf, 0.45f));
    for (float x = 0; x < 24; x += 4) ground += Panel({{x, -0.3f}, {2, 15.6f}}, Colour::Hex(0xa6df68), 0.3f);
    ground += Sprinkled(
        Inside(AreaName::House), 2.1f,
        {Blades(Mix(lawn, leaf, 0.7f)), Daisy(), Blades(Mix(lawn, leaf, 0.7f)), Daisy(Lighter(pink)), Daisy()});

    ground += {Panel({{14.8f, 7.8f}, {9.4f, 7.4f}}, Colour::Hex(0xdfb58c), 0.4f),
               Paving({{15, 8}, {9, 7}}, 1, {Colour::Hex(0xfadcb4), Colour::Hex(0xf5cc9f), Colour::Hex(0xfde6c4)})};
    int count = 0;
    auto step = [&](Vector2 place) {
        ground += Edged(Blotch(place, {0.5f, 0.46f}, ++count), Colour::Hex(0xfbecd0), Mix(lawn, darkLeaf, 0.4f), 0.05f);
    };
    for (float z = 0.9f; z < 7.6f; z += 1.25f) step({19.5f + 0.25f * std::sin(z * 2), z});
    for (float x : {21.3f, 22.7f}) step({x, 7});
    return ground;
}

static Shape ShutteredWindow() {
    Shape blooms;
    for (int i = 0; i < 4; ++i)
        blooms += Ball(0.13f, i % 2 ? red : pink, 6).At({-0.36f + 0.24f * static_cast<float>(i), -0.42f, -0.26f});
    return {Window(0.5f, 0.62f, white).Scaled(1.8f),
            Block({0.3f, 0.95f, 0.08f}, teal).At({0.64f, -0.06f, -0.03f}).Mirrored(),
            Block({1.15f, 0.24f, 0.3f}, darkWood).At({0, -0.68f, -0.17f}),
            Pillow({1.1f, 0.22f, 0.32f}, leaf, 8).At({0, -0.6f, -0.18f}), blooms};
}

// A wing with the front door, whose gable looks at the lawn.
static Shape Porch() {
    return {
        Slab(GableContour(2.9f, 2.9f, 4.3f), 3, plaster).At({0, 0, 1.5f}),
        TiledRoof(1.8f, 0.87f, 1.9f, red).Scaled(2).At({0, 2.62f, 1.5f}),
        Slab(ArchContour(1.15f, 2), 0.12f, teal, 0.03f).At({0, 0.2f, 0}),
        DoorFrame(0.72f, 1.25f, white).Scaled(1.6f).At({0, 0.2f, -0.04f}),
        PawPrint(0.5f, white).At({0, 1.6f, -0.065f}),
        Ball(0.07f, gold, 6).At({0.38f, 1.1f, -0.1f}),
        Decal(ArchContour(0.56f, 0.62f), Darker(teal, 0.35f)).At({0, 0.26f, -0.065f}),
        Shape{Ring(0.36f, 0.08f, white, {14}), Cylinder(0.36f, 0.03f, water, 14)}.Turned({-90, 0, 0}).At({0, 3.15f, 0}),
        Block({2.1f, 0.2f, 0.8f}, paleStone).At({0, 0.1f, -0.35f}),
        Block({1.1f, 0.04f, 0.5f}, coral).At({0, 0.22f, -0.4f}),
        Shape{Ball(0.15f, glow, 6), Cone(0.2f, 0.16f, soot, 6).At({0, 0.1f, 0})}.At({1.02f, 1.9f, -0.16f}).Mirrored()};
}

static Shape Cottage() {
    Shape body{Slab(GableContour(4, 2.8f, 4.75f), 7, plaster),
               Block({4.16f, 0.5f, 7.16f}, stone, 0.06f).At({0, 0.22f, 0}),
               Block({0.22f, 2.4f, 0.22f}, wood).At({1.95f, 1.6f, 3.45f}).Mirrored().Mirrored({1, 1, -1}),
               Block({4, 0.18f, 0.12f}, wood).At({0, 2.75f, -3.52f}),
               TiledRoof(2.4f, 1.17f, 1.95f, red).Scaled(2).Row(2, {0, 0, 3.88f}).At({0, 2.45f, 0}),
               ShutteredWindow().At({0, 1.7f, -3.5f}),
               Window(0.5f, 0.6f, white).Scaled(1.4f).At({0, 3.5f, -3.5f})};
    Shape chimney{Block({0.8f, 2, 0.8f}, terracotta, 0.05f), Block({1, 0.24f, 1}, paleStone, 0.05f).At({0, 1, 0}),
                  Block({0.55f, 0.04f, 0.55f}, soot, 0).At({0, 1.13f, 0})};
    return {body.Turned({0, 90, 0}), Porch().At({0, 0, -2.8f}), ShutteredWindow().At({2.5f, 1.7f, -2}).Mirrored(),
            chimney.At({2.3f, 4.6f, 0.4f})};
}

static Shape Mailbox() {
    return {Block({0.12f, 1, 0.12f}, white).At({0, 0.5f, 0}),
            Slab(ArchContour(0.42f, 0.42f), 0.62f, blue, 0.03f).At({0, 1, 0}),
            PawPrint(0.24f, white).At({0, 1.18f, -0.31f}), Flag(0.5f, red).At({0.23f, 1.15f, 0})};
}

static Shape WashingLine() {
    Shape line{Cylinder(0.06f, 1.9f, white, 6).At({1.8f, 0, 0}).Mirrored(),
               Rod({-1.8f, 1.8f, 0}, {1.8f, 1.8f, 0}, 0.018f, cream, 4)};
    for (int i = 0; i < 3; ++i) {
        auto cloth = [i](float across, float along) {
            return Vector3{(across - 0.5f) * 0.85f, 1.8f - along * (i == 1 ? 1.1f : 0.8f),
                           -0.25f * along * along + 0.05f * std::sin(across * 7)};
        };
        line += Sheet(4, 4, cloth, Paint::Bands({Cheerful(i + 1), white}))
                    .TwoSided()
                    .At({1.08f * static_cast<float>(i - 1), 0, 0});
    }
    return line;
}

static Shape Birdbath() {
    return {Lathe({{0.34f, 0}, {0.12f, 0.2f}, {0.12f, 0.65f}, {0.55f, 0.85f}, {0.55f, 0.94f}, {0.46f, 0.9f}}, paleStone,
                  {12}),
            Cylinder(0.48f, 0.02f, water).At({0, 0.89f, 0}),
            Bird(red).Scaled(1.5f).Turned({0, 70, 0}).At({0.4f, 0.93f, 0.25f})};
}

void FurnishHouse(Site& site) {
    site.Lay(HouseGround);
    Enclose(site, AreaName::House, PicketFence, FlowerBorder);
    site.Put(Cottage, {19.5f, 12.7f});
    site.Put(RoseBush, {16.6f, 9.8f}, 0, 0.85f);
    site.Put(Hydrangea, {22.6f, 9.8f}, 0, 0.85f);
    site.Put(Bench, {15.4f, 12.9f}, 90);
    site.Put(Barrel, {15.45f, 14.45f});
    site.Put(Mailbox, {21.4f, 0.45f});
    site.Put(WashingLine, {11.9f, 14.5f});
    site.Put(AppleTree, {0.5f, 14.5f});
    site.Put(Tulips, {1.5f, 14.5f});
    site.Put(Birdbath, {23.45f, 4.5f}, 0, 0.9f);
}

}    // namespace game::yard
