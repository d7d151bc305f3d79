#include "Zones.h"

// A quarry before a mountain, with rails that lead into it, and crystals.
namespace game::yard {

static constexpr Colour ore = Colour::Hex(0xdba27a);

static Shape QuarryGround() {
    constexpr Colour dust = Colour::Hex(0xcdbfc0);
    Shape ground{Floor(AreaName::Mine, dust, Darker(dust)), Patch(Blotch({4, 4}, {3.4f, 2.6f}, 1), Lighter(dust, 0.2f)),
                 Patch(Blotch({9, 11.5f}, {5, 2.5f}, 2), Mix(dust, ore, 0.5f)),
                 Sprinkled(Inside(AreaName::Mine), 1.3f,
                           {Pebble(stone), Spot({}, 0.25f, Darker(dust, 0.08f), 5), Pebble(darkStone),
                            Pebble(paleStone), Pebble(gold)})};
    Way rails = ArcPoints({14, 9}, 7, 180, 270, 14);
    rails.insert(rails.begin(), {{7, 14.2f}, {7, 13.4f}, {7, 12.7f}, {7, 12}, {7, 11.2f}, {7, 10.5f}, {7, 9.8f}});
    Way left, right;
    for (std::size_t i = 1; i < rails.size(); ++i) {
        Vector2 along = (rails[i] - rails[i - 1]).Unit(), aside{along.y, -along.x};
        ground += Ribbon({rails[i] - aside * 0.7f, rails[i] + aside * 0.7f}, 0.28f, darkWood);
        left.push_back(rails[i] - aside * 0.42f);
        right.push_back(rails[i] + aside * 0.42f);
    }
    for (auto& rail : {left, right}) ground += {Ribbon(rail, 0.17f, darkStone), Ribbon(rail, 0.08f, white)};
    return ground;
}

static Shape Crystals(Colour colour) {
    Shape crystal =
        Lathe({{0.14f, 0}, {0.22f, 0.85f}, {0, 1.2f}}, colour, {5}).Faceted().Shaded(Mix(colour, white, 0.4f));
    return {crystal, crystal.Scaled(0.62f).Turned({28, 0, 0}).At({0, 0, 0.12f}).Around(4), Rock(0.3f, 2, darkStone)};
}

static Shape Mountain() {
    Shape portal{
        Block({2.2f, 2.4f, 2.6f}, Colour::Hex(0x3a2a35), 0).At({0, 1.2f, 1.25f}),
        Block({0.4f, 2.5f, 2.6f}, darkWood, 0.05f).At({1.25f, 1.25f, 1.1f}).Mirrored(),
        Block({3.4f, 0.42f, 2.7f}, wood, 0.05f).At({0, 2.62f, 1.05f}),
        Beam({1.15f, 1.8f, -0.1f}, {0.55f, 2.45f, -0.1f}, {0.2f, 0.2f}, wood).Mirrored(),
        Slab(BoneContour(1.5f), 0.12f, gold, 0.03f).At({0, 3.1f, -0.25f}),
        Shape{Ball(0.19f, glow, 6), Cone(0.24f, 0.2f, soot, 6).At({0, 0.12f, 0})}.At({1.25f, 2, -0.4f}).Mirrored()};
    return {portal.Scaled(1.2f),
            Crag({9, 5, 7}, 6, ore, lawn).At({0.4f, 0, 5.8f}),
            Crag({6, 7, 5.5f}, 7, ore, lawn).At({1.9f, 0, 7.2f}),
            Crag({5, 3.4f, 4.6f}, 8, ore, lawn).At({-4.9f, 0, 4.2f}),
            Crag({5.5f, 4, 5}, 9, ore, lawn).At({4.7f, 0, 3.2f}),
            Crag({5, 2.8f, 5}, 10, ore, lawn).At({10.4f, 0, 1.2f}),
            Crag({5, 5.2f, 5}, 11, ore, lawn).At({8.4f, 0, 5}),
            Pine().Scaled(0.6f).At({5, 3.9f, 3.4f}),
            Crystals(purple).Scaled(1.3f).At({-4.9f, 3.3f, 3.8f}),
            Crystals(teal).Scaled(1.2f).At({-1.4f, 4.9f, 4.4f})};
}

static Shape OreCart() {
    Shape cart{
        Lathe({{0, 0.3f}, {0.62f, 0.3f}, {0.8f, 1}, {0.86f, 1.02f}, {0.72f, 1.04f}, {0, 0.85f}},
              Paint::Bands({navy, navy, steel, steel, soot}), {4, 45, 405})
            .Faceted()
            .Scaled({0.8f, 1, 1.2f}),
        Cylinder(0.22f, 0.1f, soot, 10).Turned({0, 0, 90}).At({-0.38f, 0.22f, 0.38f}).Mirrored().Mirrored({1, 1, -1})};
    for (int i = 0; i < 8; ++i)
        cart +=
            Rock(0.22f, i, i % 3 ? gold : Cheerful(i)).At(OnDome(i, 8) * Vector3{0.28f, 0.25f, 0.45f}).At({0, 0.9f, 0});
    return cart;
}

void FurnishMine(Site& site) {
    site.Lay(QuarryGround);
    Enclose(site, AreaName::Mine, nullptr, StoneWall);
    site.Line(StoneWall, piece, {14.5f, -0.5f}, {14.5f, 11.5f});
    site.Put(Mountain, {7, 13.9f});
    site.Put(OreCart, {7, 12.1f});
    site.Put([] { return Crystals(purple); }, {13, 12}, 0, 1.7f);
    site.Put([] { return Crystals(blue); }, {1, 12}, 0, 1.5f);
    site.Put([] { return Crystals(pink); }, {13.5f, 0.5f});
    site.Put(Barrel, {9.5f, 12.5f});
    site.Put(Crate, {10.5f, 12.5f});
}

}    // namespace game::yard
