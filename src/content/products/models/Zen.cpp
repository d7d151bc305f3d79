#include "Models.h"

namespace game::models {
namespace {

ProductModel StoneGarden() {
    constexpr Colour gravel = Colour::Hex(0xf6ecd9), groove = Colour::Hex(0xd9c8ae);
    auto raked = [&](int rings) {
        std::vector<Vector2> profile;
        for (int i = rings * 2; i >= 0; --i)
            profile.push_back({0.2f + 0.065f * static_cast<float>(i), i % 2 == 0 ? 0 : 0.02f});
        return Lathe(profile, Paint::Bands({groove, gravel}), {16});
    };
    Shape lines = Patch(RectangleContour({2.5f, 0.045f}), groove).Row(11, {0, 0, 0.135f});
    Shape frame{Block({2.76f, 0.18f, 0.12f}, darkWood).At({0, 0.09f, 0.82f}).Around(2),
                Block({0.12f, 0.18f, 1.54f}, darkWood).At({1.32f, 0.09f, 0}).Around(2)};
    auto pebble = [](float radius, Colour colour, float height) {
        return Ball(radius, colour, 8).Scaled({1, 0.5f, 0.9f}).At({0, height, 0});
    };
    Shape cairn{pebble(0.26f, darkStone, 0.08f), pebble(0.19f, stone, 0.28f), pebble(0.13f, darkStone, 0.42f),
                pebble(0.08f, paleStone, 0.52f)};
    Shape cloud = Blob(0.24f, pink, 2, 7).Scaled({1, 0.6f, 1}).Shaded(warmShade);
    Shape cherry{Pipe(Through({{}, {0.1f, 0.3f, 0}, {-0.08f, 0.55f, 0}, {0, 0.85f, 0}}, 2), 0.07f, bark, 5, 0.035f),
                 cloud.Scaled(1.2f).At({0, 0.92f, 0}),
                 cloud.At({-0.27f, 0.66f, -0.05f}),
                 cloud.Scaled(0.8f).At({0.24f, 0.56f, 0}),
                 Rock(0.27f, 5),
                 pebble(0.2f, leaf, 0.02f).At({-0.12f, 0, -0.15f})};
    Shape rake{Rod({}, {1, 0.09f, 0}, 0.022f, wood, 4), Block({0.05f, 0.05f, 0.36f}, wood, 0),
               Block({0.025f, 0.08f, 0.025f}, wood, 0).Row(4, {0, 0, 0.1f}).At({0, -0.05f, 0})};
    return {.width = 3,
            .depth = 2,
            .obstacle = {2.7f, 1.7f},
            .body = {frame, Patch(RectangleContour({2.6f, 1.6f}), gravel).At({0, 0.1f, 0}), lines.At({0, 0.113f, 0}),
                     Shape{raked(3), cairn}.At({-0.6f, 0.126f, -0.08f}),
                     Shape{raked(2), cherry}.At({0.72f, 0.126f, 0.26f}),
                     rake.Turned({0, 14, 0}).At({0.25f, 0.2f, -0.45f})},
            .play = DogPlay::Dig,
            .approach = Approach::FrontAndBack};
}

// The pole stands on the origin, with knots at even distances and an open top.
Shape Bamboo(float length, float radius, Colour colour) {
    int joints = static_cast<int>(length / 0.36f) + 1;
    float joint = length / static_cast<float>(joints);
    Shape piece = Lathe({{radius, 0}, {radius, joint - 0.04f}, {radius * 1.2f, joint}},
                        Paint::Bands({colour, Lighter(colour, 0.5f)}), {6});
    return {piece.Row(joints, {0, joint, 0}).At({0, (length - joint) / 2, 0}),
            Patch(CircleContour(radius, 6), colour).InsideOut(),
            Lathe({{radius * 1.2f, length}, {radius * 0.75f, length}, {0, length - 0.02f}}, Paint::Bands({cream, bark}),
                  {6})};
}

ProductModel BambooFountain() {
    constexpr Colour cane = Colour::Hex(0xa9cf55);
    constexpr Vector3 filling{0, 0, -18}, pouring{0, 0, 22};
    Shape basin = Lathe({{0.36f, 0},
                         {0.48f, 0.14f},
                         {0.46f, 0.3f},
                         {0.35f, 0.32f},
                         {0.33f, 0.25f},
                         {0.16f, 0.25f},
                         {0.13f, 0.25f},
                         {0, 0.25f}},
                        Paint::Bands({darkStone, stone, stone, darkStone, water, foam, water}), {12});
    Shape spout{
        Bamboo(1.45f, 0.075f, cane).At({-0.22f, 0, 0.52f}),
        Bamboo(0.72f, 0.05f, cane).Turned({-98, 0, 0}).At({-0.22f, 1.3f, 0.68f}),
        Pipe({{-0.22f, 1.2f, -0.02f}, {-0.22f, 1.12f, -0.09f}, {-0.22f, 0.8f, -0.1f}}, 0.03f, water, 4).Bright()};
    Shape grove{Bamboo(1.75f, 0.045f, leaf), Leaf(0.34f, 0.11f).Around(3).At({0, 1.7f, 0}),
                Leaf(0.32f, 0.1f).Around(2).Turned({0, 50, 0}).At({0, 1.2f, 0})};
    AnimatorTable::Track tock{
        "Rocker",
        AnimatorTable::Property::Rotation,
        {{3.6, filling}, {4.1, pouring}, {4.5, pouring}, {4.7, filling}, {4.8, filling * 0.75f}, {4.9, filling}}};
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.6f, 1.3f},
            .body = {Pillow({1.85f, 0.1f, 1.75f}, Lighter(darkLeaf, 0.15f), 24).At({0, -0.04f, 0}),
                     basin.At({-0.38f, 0.03f, -0.22f}), spout,
                     Bamboo(0.72f, 0.05f, straw).Row(2, {0, 0, 0.28f}).At({0.26f, 0, -0.1f}),
                     Rod({0.26f, 0.6f, -0.3f}, {0.26f, 0.6f, 0.1f}, 0.02f, bark, 4),
                     Rock(0.24f, 3, darkStone).At({0.66f, 0.05f, -0.1f}), grove.At({0.3f, 0, 0.6f}),
                     grove.Scaled(0.78f).Turned({0, 70, 0}).At({0.58f, 0, 0.48f}),
                     Blossom(0.1f, pink).At({-0.52f, 0.3f, -0.34f}), Rock(0.11f, 6).At({0.2f, 0.03f, -0.62f})},
            .parts = {{"Rocker",
                       {0.26f, 0.6f, -0.1f},
                       Bamboo(1.05f, 0.07f, cane).At({0, -0.48f, 0}).Turned({0, 0, 90}),
                       filling}},
            .play = DogPlay::Lap,
            .aside = -0.75f,
            .idle = {5, {tock}}};
}

}    // namespace

void RegisterZen() {
    RegisterProduct("stone-garden", StoneGarden);
    RegisterProduct("bamboo-fountain", BambooFountain);
}

}    // namespace game::models
