#include "Fittings.h"

#include "content/yard/scenery/Flats.h"

namespace game::yard {

// ---- Borders

Shape PicketFence() {
    return {Slab(GableContour(0.24f, 0.72f, 0.9f), 0.06f, white).Row(5, {piece / 5, 0, 0}),
            Block({piece, 0.1f, 0.05f}, cream, 0).Row(2, {0, 0.34f, 0}).At({0, 0.42f, 0.05f})};
}

Shape RailFence() {
    return {Block({0.17f, 0.9f, 0.17f}, darkWood).At({piece / 2 - 0.05f, 0.45f, 0}).Mirrored(),
            Block({piece, 0.14f, 0.07f}, wood).Row(2, {0, 0.34f, 0}).At({0, 0.5f, 0})};
}

Shape Hedge() { return Pillow({piece * 1.08f, 1, 0.7f}, darkLeaf, 12).At({0, -0.15f, 0}).Shaded(leafShade); }

Shape FlowerBorder() {
    Shape border =
        Blob(0.3f, leaf, 4, 6).Scaled({1.25f, 0.9f, 1}).Row(4, {0.48f, 0, 0}).At({0, 0.1f, 0}).Shaded(leafShade);
    for (int i = 0; i < 6; ++i)
        border += Blossom(0.17f, std::array{pink, white, red, yellow, white, purple}[i])
                      .At({-0.8f + 0.32f * static_cast<float>(i), 0.37f, i % 2 ? 0.1f : -0.1f});
    return border;
}

Shape StoneWall() {
    return {Rock(0.36f, 1).At({-0.65f, 0, 0}), Rock(0.4f, 2, paleStone), Rock(0.34f, 3, darkStone).At({0.66f, 0, 0})};
}

// ---- Along the lanes

Shape Bench() {
    Shape side{Block({0.1f, 0.45f, 0.55f}, white).At({0, 0.22f, 0}),
               Block({0.1f, 1, 0.09f}, white).At({0, 0.5f, 0.28f})};
    return {side.At({0.7f, 0, 0}).Mirrored(),
            Block({1.8f, 0.07f, 0.18f}, wood).Row(3, {0, 0, 0.2f}).At({0, 0.48f, -0.03f}),
            Block({1.8f, 0.17f, 0.06f}, wood).Row(2, {0, 0.22f, 0}).At({0, 0.82f, 0.21f})};
}

Shape LampPost() {
    Colour iron = Colour::Hex(0x3f7f78);
    return {Lathe({{0.17f, 0}, {0.13f, 0.3f}, {0.055f, 0.42f}, {0.05f, 1.8f}, {0.16f, 1.9f}}, iron, {8}),
            Lathe({{0.14f, 1.9f}, {0.22f, 2.3f}}, glow, {6}), Cone(0.32f, 0.24f, iron, 6).At({0, 2.3f, 0}),
            Ball(0.06f, gold, 5).At({0, 2.57f, 0})};
}

Shape Signpost() {
    const Contour arrow{{-0.4f, -0.13f}, {0.4f, -0.13f}, {0.58f, 0}, {0.4f, 0.13f}, {-0.4f, 0.13f}};
    return {Cylinder(0.07f, 1.7f, darkWood, 6), Slab(arrow, 0.06f, coral).Turned({0, 0, 6}).At({0.1f, 1.45f, -0.08f}),
            Slab(arrow, 0.06f, teal).Turned({0, 0, 175}).At({-0.1f, 1.13f, -0.08f}),
            Slab(arrow, 0.06f, yellow).At({0.08f, 0.81f, -0.08f})};
}

Shape Barrel() {
    return {Lathe({{0.32f, 0}, {0.41f, 0.3f}, {0.41f, 0.6f}, {0.32f, 0.9f}, {0, 0.88f}},
                  Paint::Stripes({wood, Darker(wood, 0.1f)})),
            Ring(0.39f, 0.035f, darkStone, {12}, 4).Row(2, {0, 0.46f, 0}).At({0, 0.45f, 0})};
}

Shape Crate() {
    Shape side{Block({0.84f, 0.12f, 0.06f}, wood, 0).Row(2, {0, 0.68f, 0}),
               Block({0.95f, 0.11f, 0.05f}, wood, 0).Turned({0, 0, 43})};
    return Shape{Block({0.78f, 0.78f, 0.78f}, paleWood), side.At({0, 0, -0.4f}).Around(4)}.At({0, 0.4f, 0});
}

Shape Bridge() {
    auto height = [](float x) { return 1.05f - 0.055f * x * x; };
    Shape side = Block({5.4f, 0.16f, 0.2f}, darkWood).At({0, 0.06f, 0});
    std::vector<Vector3> rail;
    for (float x = -2.5f; x < 2.6f; x += 0.625f) {
        rail.push_back({x, height(x), 0});
        side += Rod({x, 0, 0}, rail.back(), 0.05f, white, 5);
    }
    Shape post{Block({0.24f, 0.9f, 0.24f}, white).At({0, 0.45f, 0}), Ball(0.16f, red, 8).At({0, 1.02f, 0})};
    return Shape{side, Pipe(rail, 0.085f, red), post.At({2.6f, 0, 0}).Mirrored()}.At({0, 0, 1.3f}).Mirrored({1, 1, -1});
}

Shape GardenGate() {
    Contour arch = ArchContour(2.9f, 3.2f);
    Shape gate{Pipe({arch.begin(), arch.end()}, 0.12f, white),
               Slab(GableContour(0.24f, 0.95f, 1.12f), 0.06f, teal).Row(8, {0.33f, 0, 0}),
               Block({2.7f, 0.1f, 0.05f}, white, 0).Row(2, {0, 0.45f, 0}).At({0, 0.52f, -0.05f}),
               Slab(BoneContour(1.5f), 0.14f, cream, 0.03f).At({0, 3.25f, -0.35f}),
               PawPrint(0.36f, coral).At({0, 3.25f, -0.425f})};
    int count = 0;
    for (Vector2 point : ArcPoints({0, 1.75f}, 1.48f, -25, 205, 12)) {
        gate += Blob(0.32f, leaf, ++count, 6).At(point);
        gate += Ball(0.13f, count % 2 ? pink : red, 5).At(point).At({0, count % 3 ? 0.12f : -0.1f, -0.28f});
    }
    return gate;
}

// ---- Planks and wheels

Shape Planks(Rect area) {
    Shape deck = Panel(area, darkWood);
    int count = 0;
    for (float x = area.Min().x; x + 0.4f < area.Max().x; x += 0.45f)
        deck += Panel({{x + 0.03f, area.Min().y}, {0.39f, area.size.y}},
                      ++count % 3 ? paleWood : Mix(wood, paleWood, 0.5f));
    return deck;
}

Shape Wheel(float radius, Colour colour) {
    return Shape{Ring(radius * 0.9f, radius * 0.12f, colour, {12}, 4),
                 Rod({-radius * 0.9f, 0, 0}, {radius * 0.9f, 0, 0}, radius * 0.07f, colour, 4).Around(3, 180),
                 Ball(radius * 0.22f, colour, 6)}
        .Turned({90, 0, 0});
}

}    // namespace game::yard
