#include "Zones.h"

// A clearing in the pines with a caravan and tents.
namespace game::yard {

static Shape ClearingGround() {
    constexpr Colour moss = Colour::Hex(0x5fb66a), earth = Colour::Hex(0xd9ae78);
    const Way trail{{7, 13.5f}, {7.3f, 12}, {8.3f, 10.5f}, {10, 9.3f}};
    return {
        Floor(AreaName::Camping, moss, Mix(moss, darkLeaf, 0.8f)),
        Patch(Blotch({4, 4}, {3.4f, 2.8f}, 1), Lighter(moss, 0.1f)),
        Patch(Blotch({12, 2.5f}, {3, 1.8f}, 2), Lighter(moss, 0.1f)),
        Sprinkled(Inside(AreaName::Camping), 1.5f,
                  {Blades(darkLeaf), Spot({}, 0.13f, orange, 4), Blades(paleLeaf), Blades(darkLeaf), Daisy()}),
        Ribbon(trail, 1.6f, earth),
        Patch(Blotch(campfirePlace, {4.3f, 3.8f}, 5), earth),
        Patch(Blotch(campfirePlace, {2.2f, 2.2f}, 6), Darker(earth, 0.12f)),
        Sprinkled(Rect::Around(campfirePlace, {6, 5}), 1.4f, {Pebble(stone), Spot({}, 0.18f, Lighter(earth, 0.25f))})};
}

static Shape Caravan() {
    const Contour side =
        Rounded({{-2.2f, 0.4f}, {-2.4f, 1.2f}, {-2, 2.7f}, {1.7f, 2.7f}, {2.4f, 1.4f}, {2.2f, 0.4f}}, 2);
    auto awning = [](float across, float along) {
        return Vector3{across * 2.6f - 1.4f, 2.05f + 0.35f * along, -1.9f + along * 0.95f};
    };
    Shape pane{Slab(RectangleContour({1.1f, 0.7f}, 0.2f), 0.08f, white),
               Decal(RectangleContour({0.92f, 0.54f}, 0.15f), water).At({0, 0, -0.04f})};
    Shape wheel{Cylinder(0.42f, 0.22f, soot, 12, 0.06f), Cylinder(0.22f, 0.26f, white)};
    return {Slab(side, 1.9f, cream, 0.1f),
            Slab(RectangleContour({4.72f, 0.85f}, 0.3f), 1.98f, teal, 0.08f).At({0, 0.82f, 0}),
            Slab(ArchContour(0.8f, 1.5f), 0.1f, coral).At({0.6f, 0.45f, -1}),
            Decal(CircleContour(0.2f), water).At({0.6f, 1.5f, -1.05f}),
            pane.At({-0.85f, 1.65f, -0.96f}),
            pane.Turned({12, 90, 0}).At({-2.22f, 1.8f, 0}),
            Sheet(8, 1, awning, Paint::Stripes({coral, white})).TwoSided(),
            wheel.Turned({-90, 0, 0}).At({-0.7f, 0.42f, -0.85f}),
            Block({0.9f, 0.3f, 0.8f}, darkWood, 0.06f).At({-0.3f, 2.83f, 0}),
            Block({0.6f, 0.24f, 0.6f}, red, 0.06f).At({0.6f, 2.78f, 0}),
            Rod({1.9f, 0, -0.6f}, {1.9f, 0.5f, -0.6f}, 0.07f, darkStone)};
}

static Shape RidgeTent(Colour colour) {
    const Contour gable{{-1.3f, 0}, {0, 1.9f}, {1.3f, 0}};
    return {Slab(gable, 2.3f, Lighter(colour, 0.35f)),
            Decal({{-0.55f, 0}, {0, 1.45f}, {0.55f, 0}}, Darker(bark, 0.4f)).At({0, 0, -1.15f}),
            Beam({1.38f, 0.02f, 0}, {0, 2, 0}, {2.55f, 0.06f}, colour).Mirrored(),
            Rod({0, 2, -1.4f}, {0, 2, 1.4f}, 0.06f, darkWood), Flag(0.6f, red).At({0, 2, -1.2f})};
}

static Shape LogSeat() { return Log(1.8f, 0.26f).At({0, 0.24f, 0}); }

static Shape Woodpile() {
    Shape log = Log(0.9f, 0.2f).Turned({0, 90, 0});
    return {log.Row(4, {0.41f, 0, 0}).At({0, 0.2f, 0}), log.Row(3, {0.41f, 0, 0}).At({0, 0.54f, 0}),
            log.Row(2, {0.41f, 0, 0}).At({0, 0.88f, 0})};
}

static Shape LogBorder() {
    return {Log(1.5f, 0.18f).Turned({0, 5, 0}).At({0, 0.16f, 0}), Tuft(0.4f).At({0.95f, 0, 0})};
}

void FurnishCamping(Site& site) {
    site.Lay(ClearingGround);
    Enclose(site, AreaName::Camping, RailFence, LogBorder);
    site.Put(Caravan, {17, 8.5f}, 90);
    site.Put([] { return RidgeTent(orange); }, {2.5f, 12.65f});
    site.Put([] { return RidgeTent(blue); }, {16.65f, 2.5f}, 90);
    site.Put(LogSeat, {12, 12.5f});
    site.Put(Woodpile, {15, 13.5f});
    site.Put(Pine, {18, 13.6f}, 0, 0.85f);
    site.Put(Stump, {0.5f, 0.5f});
    site.Put(Toadstools, {4.4f, 13.5f});
}

}    // namespace game::yard
