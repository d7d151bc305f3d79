#include "Models.h"

namespace game::models {
namespace {

Shape DogBowl(Colour colour) {
    return Lathe(
        {{0.37f, 0}, {0.36f, 0.04f}, {0.31f, 0.2f}, {0.29f, 0.23f}, {0.255f, 0.22f}, {0.22f, 0.06f}, {0, 0.05f}},
        Paint::Bands({Darker(colour), colour, white, white, Lighter(colour), Lighter(colour)}), {18});
}

// Puts the sign on the bowl's sloping side, four times around.
Shape OnDogBowl(const Shape& sign) {
    return sign.Turned({17, 0, 0}).At({0, 0.115f, -0.337f}).Turned({0, 45, 0}).Around(4);
}

ProductModel::Motion Rattling(const std::string& part) {
    return {0.6, {Turning(part, 0.6, {{}, {3, 2, 0}, {}, {-1, -2, 2}})}};
}

ProductModel WaterBowl() {
    Shape ripples =
        Lathe({{0.25f, 0}, {0.16f, 0}, {0.135f, 0}, {0.06f, 0}, {0.04f, 0}, {0, 0}}, Paint::Bands({water, foam}), {14});
    Shape puddle = Patch(
        Rounded({{-0.5f, -0.1f}, {-0.1f, 0.2f}, {0.35f, -0.3f}, {0, -0.5f}, {-0.2f, -0.35f}, {-0.45f, -0.45f}}, 2),
        water);
    return {.obstacle = {0.4f, 0.4f},
            .body = Shape{puddle, Patch(CircleContour(0.05f, 8), water).At({0.36f, 0, -0.4f})}.At({0, 0.02f, 0}),
            .parts = {{"Bowl", {}, {DogBowl(navy), ripples.At({0, 0.18f, 0}), OnDogBowl(PawPrint(0.14f, white))}}},
            .play = DogPlay::Drink,
            .approach = Approach::FrontAndBack,
            .action = Rattling("Bowl")};
}

ProductModel FoodBowl() {
    auto kibble = [](int i) { return Ball(0.05f, i % 3 == 0 ? orange : i % 3 == 1 ? darkWood : bark, 5); };
    Shape food = Cone(0.25f, 0.1f, Darker(bark), 8);
    for (int i = 0; i < 20; ++i) food += kibble(i).At(OnDome(i, 22) * Vector3{0.2f, 0.12f, 0.2f});
    return {.obstacle = {0.4f, 0.4f},
            .body = {kibble(0).At({-0.4f, 0.04f, -0.24f}), kibble(1).At({0.2f, 0.04f, -0.42f})},
            .parts = {{"Bowl", {}, {DogBowl(red), OnDogBowl(Decal(BoneContour(0.19f), white))}},
                      {"Food", {0, 0.18f, 0}, {food, Bone(0.3f).Turned({0, 20, 35}).At({0.04f, 0.2f, 0.03f})}}},
            .play = DogPlay::Eat,
            .approach = Approach::FrontAndBack,
            .action = Rattling("Bowl")};
}

ProductModel TreatMachine() {
    constexpr Vector3 globe{0, 1.35f, 0.2f};
    Shape stand =
        Lathe({{0.6f, 0}, {0.6f, 0.1f}, {0.5f, 0.14f}, {0.42f, 0.78f}, {0.48f, 0.82f}, {0.48f, 0.92f}, {0, 0.92f}},
              Paint::Bands({white, white, red, gold, gold, gold}));
    // Of the glass only the far side is there, so that the treats show.
    Shape glass{Ball(0.56f, foam, 14).InsideOut().Bright(),
                Lathe({{0.33f, 0.44f}, {0.3f, 0.53f}, {0.16f, 0.62f}, {0, 0.64f}}, red, {14}),
                Slab(BoneContour(0.42f), 0.08f, gold).At({0, 0.73f, 0})};
    Shape treats;
    for (int i = 0; i < 13; ++i)
        treats += Ball(0.145f, Cheerful(i), 7).At(OnDome(i, 13) * Vector3{0.33f, 0.44f, 0.33f} + Vector3{0, -0.29f, 0});
    Shape outlet{Slab(ArchContour(0.4f, 0.42f), 0.16f, white),
                 Decal(ArchContour(0.28f, 0.32f), soot).At({0, 0.04f, -0.08f})};
    Shape pedal{Cylinder(0.22f, 0.1f, yellow, 12, 0.04f), PawPrint(0.27f, red).Turned({90, 0, 0}).At({0, 0.1f, 0})};
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.2f, 1.1f},
            .body = {stand.Shaded(warmShade).At({0, 0, globe.z}), glass.At(globe), outlet.At({0, 0.24f, -0.25f}),
                     DogBowl(teal).Scaled(0.75f).At({0, 0, -0.6f}),
                     Bone(0.26f).Turned({0, 30, 0}).At({0, 0.15f, -0.6f}),
                     Cylinder(0.26f, 0.04f, steel).At({-0.58f, 0, -0.6f})},
            .parts = {{"Treats", globe, treats}, {"Pedal", {-0.58f, 0.04f, -0.6f}, pedal}},
            .play = DogPlay::Press,
            .action = {1.2,
                       {Swelling("Pedal", 1.2, {{1, 1, 1}, {1.08f, 0.4f, 1.08f}, {1, 1, 1}, {1, 1, 1}}),
                        Turning("Treats", 1.2, {{}, {}, {8, 60, 0}, {0, -25, 8}})}}};
}

}    // namespace

void RegisterFood() {
    RegisterProduct("water-bowl", WaterBowl);
    RegisterProduct("food-bowl", FoodBowl);
    RegisterProduct("treat-machine", TreatMachine);
}

}    // namespace game::models
