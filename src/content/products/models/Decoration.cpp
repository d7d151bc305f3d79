#include "Models.h"

namespace game::models {
namespace {

ProductModel GardenLantern() {
    constexpr Colour iron = Colour::Hex(0x3f7f7a);
    constexpr Sweep square{4, 45, 405};
    Shape post = Lathe({{0.22f, 0},
                        {0.22f, 0.08f},
                        {0.12f, 0.14f},
                        {0.1f, 0.4f},
                        {0.13f, 0.44f},
                        {0.055f, 0.52f},
                        {0.045f, 1.25f},
                        {0.1f, 1.3f},
                        {0.05f, 1.36f},
                        {0.17f, 1.45f}},
                       iron, {10});
    Shape lamp{
        Lathe({{0.18f, 0}, {0.28f, 0.42f}}, glow, square).Bright().Shaded(gold),
        Rod({0.13f, 0, 0.13f}, {0.2f, 0.42f, 0.2f}, 0.022f, iron, 4).Around(4), Block({0.32f, 0.05f, 0.32f}, iron),
        Lathe({{0, 0.42f}, {0.38f, 0.42f}, {0.36f, 0.47f}, {0.14f, 0.58f}, {0.05f, 0.7f}}, iron, square).Faceted(),
        Ball(0.06f, gold, 6).At({0, 0.73f, 0})};
    Shape ivy;
    for (int i = 0; i < 7; ++i) {
        auto step = static_cast<float>(i);
        ivy += Leaf(0.2f, 0.15f).At({0, 0.35f + step * 0.11f, 0.04f}).Turned({0, step * 115, 0});
    }
    return {.obstacle = {0.45f, 0.45f},
            .body = {post, lamp.At({0, 1.45f, 0}), ivy,
                     Flower({0.08f, 0.24f, 0}, 0.09f, pink).At({0.26f, 0, 0.1f}).Around(3)},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

ProductModel FireHydrant() {
    Shape barrel = Lathe({{0.28f, 0},
                          {0.28f, 0.08f},
                          {0.19f, 0.1f},
                          {0.19f, 0.62f},
                          {0.26f, 0.63f},
                          {0.26f, 0.7f},
                          {0.2f, 0.71f},
                          {0.18f, 0.8f},
                          {0.11f, 0.88f},
                          {0, 0.9f}},
                         Paint::Bands({red, red, red, white, white, white, red, red, red}), {14});
    Shape outlet{Cylinder(0.085f, 0.27f, red, 8), Cylinder(0.115f, 0.07f, white, 10, 0.025f).At({0, 0.24f, 0}),
                 Cylinder(0.045f, 0.06f, gold, 5).At({0, 0.3f, 0})};
    return {
        .obstacle = {0.55f, 0.55f},
        .body = {barrel.Shaded(warmShade), Cylinder(0.055f, 0.09f, gold, 5).At({0, 0.88f, 0}),
                 outlet.Turned({0, 0, 90}).At({0, 0.47f, 0}).Mirrored(),
                 outlet.Scaled({1.2f, 0.9f, 1.2f}).Turned({-90, 0, 0}).At({0, 0.38f, 0}),
                 Cylinder(0.025f, 0.04f, gold, 5).At({0.235f, 0.08f, 0}).Around(6),
                 Pipe(Through({{-0.3f, 0.38f, -0.04f}, {-0.22f, 0.22f, -0.18f}, {-0.06f, 0.27f, -0.27f}}), 0.014f, gold,
                      4),
                 Patch(Rounded({{-0.3f, -0.25f}, {0.1f, -0.1f}, {0.45f, -0.25f}, {0.3f, -0.5f}, {-0.15f, -0.48f}}, 2),
                       water)
                     .At({0, 0.02f, 0})},
        .play = DogPlay::Sniff,
        .approach = Approach::FrontAndBack};
}

ProductModel BoneStatue() {
    Shape plinth{Block({1.4f, 0.16f, 1.4f}, stone, 0.04f).At({0, 0.08f, 0}),
                 Block({0.92f, 0.62f, 0.92f}, paleStone).Shaded(warmShade).At({0, 0.46f, 0}),
                 Block({1.12f, 0.13f, 1.12f}, white, 0.04f).At({0, 0.81f, 0}),
                 Shape{Block({0.5f, 0.36f, 0.04f}, navy, 0), PawPrint(0.28f, gold).At({0, 0.01f, -0.02f})}
                     .At({0, 0.46f, -0.47f})
                     .Around(4)};
    Shape bone{Rod({-0.68f, 0, 0}, {0.68f, 0, 0}, 0.16f, gold, 10),
               Ball(0.22f, gold, 12).At({0.7f, 0.16f, 0}).Mirrored().Mirrored({1, -1, 1})};
    Shape sparkle = Slab(StarContour(4, 0.12f, 0.035f), 0.02f, white).Bright();
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.4f, 1.4f},
            .body = {plinth, Lathe({{0.28f, 0.87f}, {0.1f, 1}, {0.07f, 1.4f}}, gold, {10}),
                     Shape{bone, sparkle.At({0.66f, 0.26f, -0.21f})}.Turned({0, 0, 10}).At({0, 1.52f, 0}),
                     Leaf(0.22f, 0.14f, darkLeaf).At({0, 0.88f, 0.24f}).Around(9)},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

ProductModel Fountain() {
    Shape basin = Lathe(
        {{1.36f, 0}, {1.28f, 0.12f}, {1.28f, 0.3f}, {1.37f, 0.34f}, {1.35f, 0.44f}, {1.12f, 0.44f}, {1.1f, 0.28f}},
        Paint::Stripes({paleStone, Mix(paleStone, stone, 0.35f)}, 2), {20});
    Shape pool = Lathe({{1.12f, 0.32f}, {0.92f, 0.32f}, {0.87f, 0.32f}, {0.45f, 0.32f}, {0.4f, 0.32f}, {0, 0.32f}},
                       Paint::Bands({water, foam}), {20});
    Shape column =
        Lathe({{0.3f, 0.3f},
               {0.15f, 0.5f},
               {0.19f, 0.75f},
               {0.14f, 0.9f},
               {0.48f, 1.03f},
               {0.62f, 1.2f},
               {0.52f, 1.21f},
               {0.5f, 1.17f},
               {0.1f, 1.17f},
               {0.07f, 1.45f}},
              Paint::Bands({paleStone, paleStone, paleStone, paleStone, paleStone, white, white, water, white}), {12});
    Paint running = Paint::Bands({water, foam});
    Shape fall{Pipe({{0, 1.21f, 0.52f}, {0, 1.18f, 0.66f}, {0, 1.02f, 0.76f}, {0, 0.7f, 0.83f}, {0, 0.32f, 0.86f}},
                    0.04f, running, 4, 0.06f),
               Ball(0.11f, white, 6).Scaled({1, 0.5f, 1}).At({0, 0.33f, 0.86f})};
    Shape jet = Pipe({{}, {0, 0.3f, 0.06f}, {0, 0.37f, 0.18f}, {0, 0.2f, 0.3f}}, 0.035f, running, 4, 0.05f);
    Shape duck = Bird(yellow).Scaled(1.35f).Turned({0, 100, 0}).At({-0.45f, 0.29f, -0.62f});
    return {.width = 3,
            .depth = 3,
            .obstacle = {2.4f, 2.4f},
            .body = {basin.Shaded(warmShade), pool, column, fall.Bright().Around(4), duck},
            .parts = {{"Jet", {0, 1.42f, 0}, jet.Bright().Around(5)}},
            .play = DogPlay::Lap,
            .approach = Approach::FrontAndBack,
            .idle = {0.9, {Swelling("Jet", 0.9, {{1, 1, 1}, {1.12f, 1.25f, 1.12f}})}}};
}

}    // namespace

void RegisterDecoration() {
    RegisterProduct("garden-lantern", GardenLantern);
    RegisterProduct("fire-hydrant", FireHydrant);
    RegisterProduct("bone-statue", BoneStatue);
    RegisterProduct("fountain", Fountain);
}

}    // namespace game::models
