#include "Models.h"

namespace game::models {
namespace {

ProductModel FlowerPot() {
    Shape pot = Lathe({{0.19f, 0},
                       {0.24f, 0.14f},
                       {0.26f, 0.21f},
                       {0.28f, 0.33f},
                       {0.33f, 0.33f},
                       {0.33f, 0.44f},
                       {0.27f, 0.44f},
                       {0.27f, 0.39f},
                       {0, 0.41f}},
                      Paint::Bands({terracotta, cream, terracotta, terracotta, coral, coral, terracotta, soil}), {14});
    Shape plant{Leaf(0.42f, 0.22f).Turned({-15, 0, 0}).Around(6)};
    const std::array petals{red, pink, white, yellow, purple, pink, coral};
    for (int i = 0; i < 7; ++i) plant += Flower(OnDome(i, 11) * Vector3{0.32f, 0.6f, 0.32f}, 0.14f, petals[i]);
    return {.obstacle = {0.6f, 0.6f},
            .body = {pot.Shaded(warmShade), plant.At({0, 0.4f, 0})},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

ProductModel RoundBush() {
    constexpr Vector3 middle{0, 0.58f, 0};
    Shape bush{Ball(0.62f, leaf, 14).At(middle), Blob(0.3f, leaf, 2, 8).At({0.52f, 0.24f, 0.12f}).Around(6)};
    Shape blossoms;
    for (int i = 0; i < 12; ++i)
        blossoms += Blossom(0.11f, i % 3 == 0 ? white : pink).Aimed(OnDome(i, 13)).At(middle + OnDome(i, 13) * 0.615f);
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.4f, 1.4f},
            .body = {bush.Shaded(leafShade), blossoms,
                     Blob(0.2f, soil, 3, 7).Scaled({1, 0.45f, 1}).At({-0.62f, 0.03f, -0.66f}),
                     Bone(0.42f).Turned({0, 30, -55}).At({-0.66f, 0.15f, -0.68f})},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

Shape Sunflower(float height, float yaw) {
    Shape petal = Facet({{0, 0, 0.1f}, {0.06f, 0.02f, 0.2f}, {0, 0.045f, 0.32f}, {-0.06f, 0.02f, 0.2f}}, yellow);
    Shape head{petal.Bright().Around(11), petal.Painted(gold).Turned({0, 16, 0}).At({0, -0.015f, 0}).Around(11),
               Lathe({{0, -0.09f}, {0.16f, -0.02f}, {0.15f, 0.04f}, {0.09f, 0.075f}, {0, 0.08f}},
                     Paint::Bands({darkLeaf, darkWood, bark, Darker(bark, 0.4f)}), {10})};
    Vector3 neck{0, height, -0.08f};
    return Shape{
        Pipe(Through({{}, {0.03f, height * 0.5f, 0.03f}, {0, height - 0.12f, 0.03f}, neck}, 2), 0.035f, darkLeaf, 5),
        head.Turned({-38, 0, 0}).At(neck + Vector3{0, 0.03f, -0.04f}),
        Leaf(0.36f, 0.26f).Turned({0, 110, 0}).At({0, height * 0.35f, 0}),
        Leaf(0.33f, 0.24f).Turned({0, -100, 0}).At({0, height * 0.55f, 0.02f})}
        .Turned({0, yaw, 0});
}

ProductModel Sunflowers() {
    Shape picket = Slab({{-0.06f, 0}, {-0.06f, 0.26f}, {0, 0.34f}, {0.06f, 0.26f}, {0.06f, 0}}, 0.03f, white);
    Shape fence{picket.Row(7, {0.25f, 0, 0}), Block({1.7f, 0.05f, 0.03f}, white, 0).At({0, 0.17f, 0.03f})};
    return {.width = 2,
            .obstacle = {1.7f, 0.7f},
            .body = {Block({1.76f, 0.1f, 0.74f}, soil, 0.05f).At({0, 0.03f, 0}), fence.At({0, 0, -0.4f}),
                     Sunflower(1.15f, 25).At({-0.55f, 0, 0}), Sunflower(1.65f, 5).At({0, 0, 0.1f}),
                     Sunflower(1.3f, -12).At({0.56f, 0, 0}), Sunflower(1.05f, 180).Scaled(0.75f).At({0.1f, 0, 0.17f}),
                     Butterfly(blue).Turned({-20, 40, 0}).At({0.75f, 0.38f, -0.38f})},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

ProductModel AppleTree() {
    constexpr Vector3 middle{0, 2.15f, 0};
    Shape trunk{
        Lathe({{0.36f, 0}, {0.22f, 0.18f}, {0.17f, 0.7f}, {0.2f, 1.5f}}, Paint::Stripes({bark, darkWood, bark}), {9}),
        Pipe({{0, 0.95f, 0}, {0.3f, 1.2f, 0}, {0.5f, 1.6f, 0}}, 0.09f, bark, 5).Around(3)};
    Shape crown{Ball(0.88f, leaf, 12).Scaled({1, 0.85f, 1}).At(middle + Vector3{0, 0.2f, 0}),
                Blob(0.58f, leaf, 7, 9).At({0.7f, 1.85f, 0}).Around(5)};
    Shape apple{Ball(0.135f, red, 7), Cone(0.03f, 0.09f, darkLeaf, 3).Turned({25, 0, 0}).At({0, 0.1f, 0})};
    Shape apples{apple.At({1.18f, 1.98f, 0.14f}).Around(5), apple.At({0.64f, 2.58f, 0.48f}).Around(5),
                 apple.Turned({40, 0, 0}).At({-0.55f, 0.11f, -0.45f}), apple.At({0.5f, 0.11f, -0.7f})};
    auto sunlit = [](Vector3 at, Colour colour) { return Mix(colour, paleLeaf, std::clamp(at.y - 2.2f, 0.0f, 0.7f)); };
    return {.width = 3,
            .depth = 3,
            .obstacle = {0.8f, 0.8f},
            .body = {trunk.Shaded(warmShade), crown.Shaded(leafShade).Painted(sunlit), apples,
                     Tuft(0.26f).At({0.42f, 0, 0.1f}).Around(3),
                     Bird(blue).Turned({0, 70, 0}).At({-0.1f, 3.06f, -0.1f}),
                     Decal(HeartContour(0.15f), paleWood).At({0, 0.6f, -0.185f})},
            .play = DogPlay::Sniff,
            .approach = Approach::FrontAndBack};
}

}    // namespace

void RegisterPlants() {
    RegisterProduct("flower-pot", FlowerPot);
    RegisterProduct("round-bush", RoundBush);
    RegisterProduct("sunflowers", Sunflowers);
    RegisterProduct("apple-tree", AppleTree);
}

}    // namespace game::models
