#include "Zones.h"

// Sand down to the lake, with a lighthouse, bathing huts and a pier.
namespace game::yard {

static constexpr Rect pierDeck{{8.8f, 13.6f}, {2, 6.3f}};

static Shape BeachGround() {
    Shape ripple = Ribbon(ArcPoints({0, -0.7f}, 0.8f, 55, 125, 4), 0.09f, Darker(sand, 0.1f)).Turned({0, 45, 0});
    Shape ground{Floor(AreaName::LakeBeach, sand, Darker(sand, 0.1f)),
                 Patch(Rounded({{-1, 9}, {-2.5f, 18}, {18.5f, 20}, {19, 9}}, 2), sand),
                 Patch(Blotch({6, 5}, {4.5f, 3}, 1), Lighter(sand, 0.25f)),
                 Patch(Blotch({12, 11}, {4, 2.2f}, 2), Lighter(sand, 0.25f)),
                 Sprinkled({{}, {18, 15}}, 1.7f,
                           {ripple, Patch(StarContour(5, 0.25f, 0.11f), coral), ripple, Pebble(white), ripple,
                            Pebble(pink), ripple})};
    for (float i = 0; i < 11; ++i)
        ground += Paw(Darker(sand, 0.13f))
                      .Scaled(0.42f)
                      .At({7 + 0.2f * i + (std::fmod(i, 2.0f) - 0.5f) * 0.4f + std::sin(i * 0.6f), 0, 2 + i});
    return ground;
}

static Shape PierDeck() {
    return Planks(Rect::Around({}, {pierDeck.size.y, pierDeck.size.x}))
        .Turned({0, 90, 0})
        .At(OnGround(pierDeck.Centre()));
}

static Shape Lifebuoy() { return Ring(0.3f, 0.1f, Paint::Stripes({red, white}, 2)).Turned({90, 0, 0}); }

static Shape PierPosts() {
    return {Cylinder(0.13f, 0.65f, darkWood, 7, 0.04f).Row(4, {0, 0, 1.9f}).At({1, 0, 0}).Mirrored(),
            Lifebuoy().At({1, 0.45f, 2.6f})};
}

static Shape Lighthouse() {
    return {Cylinder(1.35f, 0.4f, stone, 12, 0.08f),
            Lathe({{1.1f, 0.4f}, {1.02f, 1.3f}, {0.94f, 2.2f}, {0.86f, 3.1f}, {0.78f, 4}, {0.72f, 4.7f}},
                  Paint::Bands({red, white})),
            Cylinder(1.1f, 0.16f, white, 16).At({0, 4.65f, 0}),
            Shape{Ring(1.03f, 0.04f, navy, {16}, 4).At({0, 0.42f, 0}),
                  Cylinder(0.03f, 0.42f, navy, 4).At({1.03f, 0, 0}).Around(12)}
                .At({0, 4.8f, 0}),
            Shape{Cylinder(0.52f, 0.85f, glow, 8), Cylinder(0.04f, 0.85f, navy, 4).At({0, 0, 0.53f}).Around(8)}.At(
                {0, 4.8f, 0}),
            Lathe({{0, 0}, {0.78f, 0}, {0.45f, 0.45f}, {0.08f, 0.7f}, {0, 1}}, red).At({0, 5.65f, 0}),
            Shape{Slab(ArchContour(0.62f, 1), 0.3f, navy).At({0, 0.4f, -0.98f}),
                  Window(0.36f, 0.5f, white).At({0, 2.65f, -0.91f})}
                .Turned({0, 45, 0})};
}

static Shape BathingHut(Colour colour) {
    Shape walls{Slab(GableContour(1.5f, 1.7f, 2.3f), 1.5f, white),
                Block({0.19f, 1.7f, 1.54f}, colour, 0).Row(4, {0.38f, 0, 0}).At({0, 0.85f, 0}),
                Block({1.54f, 1.7f, 0.19f}, colour, 0).Row(4, {0, 0, 0.38f}).At({0, 0.85f, 0})};
    return {walls, TiledRoof(1.8f, 0.72f, 1.8f, colour).At({0, 1.65f, 0}),
            Slab(ArchContour(0.7f, 1.35f), 0.1f, cream).At({0, 0.05f, -0.78f}),
            Lifebuoy().Scaled(0.6f).At({0, 0.95f, -0.87f})};
}

static Shape Parasol() {
    return {
        Rod({}, {0.2f, 2.1f, 0}, 0.04f, white),
        Lathe({{0, 0.1f}, {1.25f, -0.1f}, {1.2f, 0.05f}, {0.7f, 0.38f}, {0, 0.52f}}, Paint::Stripes({coral, white}),
              {12})
            .Turned({0, 0, -7})
            .At({0.2f, 1.8f, 0}),
        Block({0.8f, 0.04f, 0.26f}, blue, 0).Row(3, {0, 0, 0.52f}).At({-0.8f, 0.02f, 0}),
        Block({0.8f, 0.04f, 0.26f}, white, 0).Row(2, {0, 0, 0.52f}).At({-0.8f, 0.02f, 0}),
        Ball(0.24f, Paint::Stripes({red, white, yellow, white}, 2), 12).Turned({30, 0, 30}).At({0.2f, 0.24f, -0.5f})};
}

static Shape RopeFence() {
    return {Cylinder(0.11f, 0.7f, darkWood, 6, 0.03f).At({piece / 2, 0, 0}).Mirrored(),
            Pipe(Through({{-1, 0.58f, 0}, {0, 0.36f, 0}, {1, 0.58f, 0}}), 0.04f, cream, 4)};
}

void FurnishLakeBeach(Site& site) {
    site.Lay(BeachGround);
    site.Lay(PierDeck, Coat::Decks);
    Enclose(site, AreaName::LakeBeach, nullptr, RopeFence);
    site.Line(RopeFence, piece, {18.5f, -0.5f}, {18.5f, 13.5f});
    site.Take({{-1, 13}, {19, 4}});
    site.Put(PierPosts, pierDeck.Centre());
    site.Put(Lighthouse, {1, 14.4f});
    site.Put([] { return BathingHut(blue); }, {17, 6}, 90);
    site.Put([] { return BathingHut(pink); }, {17, 8}, 90);
    site.Put([] { return BathingHut(yellow); }, {17, 10}, 90);
    site.Put(Parasol, {13.4f, 13.9f});
    site.Put(Palm, {15.5f, 14.5f}, 200);
    site.Put(Palm, {17.5f, 0.5f}, 40);
    site.Put(Palm, {16.8f, 14}, 320, 0.8f);
}

}    // namespace game::yard
