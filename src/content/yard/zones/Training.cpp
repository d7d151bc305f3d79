#include "Zones.h"

// A running track with a grandstand, and a trophy to run for.
namespace game::yard {

static Contour Oval(float radius) {
    Contour oval = ArcPoints({12, 6}, radius, -90, 90, 14);
    for (Vector2 point : ArcPoints({6, 6}, radius, 90, 270, 14)) oval.push_back(point);
    return oval;
}

static Shape TrainingGround() {
    constexpr Colour turf = Colour::Hex(0x6fcf72), track = Colour::Hex(0xf08c62);
    return {Floor(AreaName::Training, turf, Mix(turf, darkLeaf, 0.6f)),
            Loop(Oval(4.7f), 2.3f, track),
            Loop(Oval(3.55f), 0.11f, white),
            Loop(Oval(4.7f), 0.08f, cream),
            Loop(Oval(5.85f), 0.11f, white),
            Patch(Oval(3.1f), Lighter(turf, 0.12f)),
            Paw(Lighter(turf, 0.55f)).Scaled(3.6f).Turned({0, 45, 0}).At({9, 0, 6}),
            Panel({{8, 9.55f}, {1.14f, 2.28f}}, soot),
            Paving({{8, 9.55f}, {1.14f, 2.28f}}, 0.38f, {white, soot})};
}

static Shape Grandstand() {
    Shape stand;
    for (int i = 0; i < 3; ++i) {
        auto row = static_cast<float>(i);
        stand += {Block({6.4f, 0.4f + 0.4f * row, 0.6f}, paleStone).At({0, 0.2f + 0.2f * row, 0.6f * row - 0.6f}),
                  Block({0.75f, 0.1f, 0.45f}, std::array{blue, yellow, red}[i])
                      .Row(7, {0.88f, 0, 0})
                      .At({0, 0.45f + 0.4f * row, 0.6f * row - 0.62f})};
    }
    auto awning = [](float across, float along) {
        return Vector3{(across - 0.5f) * 6.8f, 2.65f + 0.75f * std::sqrt(along), along * 1.6f - 0.55f};
    };
    return {stand, Sheet(12, 4, awning, Paint::Stripes({blue, white})).TwoSided(),
            Cylinder(0.07f, 3.35f, white, 6).Row(3, {3.15f, 0, 0}).At({0, 0, 0.85f}),
            Rod({3.15f, 0, -0.5f}, {3.15f, 2.75f, -0.5f}, 0.06f, white).Mirrored(),
            Flag(0.9f, red).Row(3, {3.15f, 0, 0}).At({0, 3.35f, 0.85f})};
}

static Shape Podium() {
    Shape cup{Lathe({{0.42f, 0},
                     {0.38f, 0.14f},
                     {0.1f, 0.26f},
                     {0.1f, 0.55f},
                     {0.5f, 0.85f},
                     {0.62f, 1.55f},
                     {0.52f, 1.52f},
                     {0, 0.9f}},
                    gold),
              Ring(0.3f, 0.06f, gold, {12}).Turned({90, 0, 0}).At({0.68f, 1.15f, 0}).Mirrored(),
              Bone(0.9f, white).Turned({0, 0, 55}).At({0, 1.7f, 0})};
    return {Block({1.2f, 1, 1.2f}, white, 0.06f).At({0, 0.5f, 0}),
            Block({1.1f, 0.68f, 1.2f}, blue, 0.06f).At({-1.15f, 0.34f, 0}),
            Block({1.1f, 0.44f, 1.2f}, red, 0.06f).At({1.15f, 0.22f, 0}),
            Decal(StarContour(5, 0.36f, 0.16f), gold).At({0, 0.52f, -0.6f}), cup.Turned({0, 35, 0}).At({0, 1, 0})};
}

static Shape Marker() {
    return {Block({0.5f, 0.06f, 0.5f}, orange).At({0, 0.03f, 0}),
            Lathe({{0.2f, 0.05f}, {0.15f, 0.25f}, {0.11f, 0.42f}, {0.05f, 0.66f}, {0, 0.68f}},
                  Paint::Bands({orange, white, orange, orange}), {8})};
}

static Shape Hoarding() {
    return {Block({piece - 0.16f, 0.55f, 0.08f}, blue).At({0, 0.45f, 0}),
            Block({0.14f, 0.85f, 0.14f}, white).At({piece / 2 - 0.04f, 0.42f, 0}).Mirrored(),
            Decal(BoneContour(0.7f), white).At({0, 0.45f, -0.04f}).Mirrored({1, 1, -1})};
}

static Shape PennantLine() {
    return {Cylinder(0.05f, 0.85f, white, 5).At({piece / 2, 0, 0}).Mirrored(),
            Bunting({-0.67f, 0, 0}, {0.67f, 0, 0}, 5).Scaled(1.5f).At({0, 0.82f, 0})};
}

void FurnishTraining(Site& site) {
    site.Lay(TrainingGround);
    Enclose(site, AreaName::Training, Hoarding, PennantLine);
    site.Put(Grandstand, {6.5f, 13});
    site.Put(Podium, {15, 13.2f});
    for (Vector2 place : {Vector2{0.5f, 0.5f}, {17.5f, 0.5f}, {0.5f, 13.5f}, {11.5f, 13.5f}}) site.Put(Marker, place);
}

}    // namespace game::yard
