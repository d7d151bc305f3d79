#include "Models.h"

namespace game::models {
namespace {

ProductModel DanceFloor() {
    Shape tiles;
    for (int i = 0; i < 16; ++i) {
        int column = i % 4, row = i / 4;
        bool isLit = (column + row) % 2 == 0;
        tiles += Patch(RectangleContour({0.55f, 0.55f}, 0.07f), isLit ? Cheerful(i / 2 + row) : white)
                     .At(Vector3{static_cast<float>(column) - 1.5f, 0, static_cast<float>(row) - 1.5f} * 0.6f);
    }
    Shape cone{Decal(CircleContour(0.15f, 10), steel), Decal(CircleContour(0.08f, 8), pink).At({0, 0, -0.012f})};
    Shape speaker{Block({0.44f, 0.7f, 0.36f}, soot, 0.04f).At({0, 0.35f, 0}), cone.At({0, 0.22f, -0.18f}),
                  cone.Scaled({0.65f, 0.65f, 1}).At({0, 0.53f, -0.18f})};
    Shape arch = Pipe(
        Through({{-1.3f, 0, 1.3f}, {-1.25f, 1.5f, 1.3f}, {0, 2.3f, 1.3f}, {1.25f, 1.5f, 1.3f}, {1.3f, 0, 1.3f}}, 4),
        0.05f, Paint::Bands({gold, white}));
    Shape mirrorBall{
        Ball(0.26f, Paint::Checks({white, steel, foam, Lighter(purple, 0.5f)}), 12).Faceted().At({0, -0.45f, 0}),
        Rod({}, {0, -0.2f, 0}, 0.015f, steel, 4)};
    return {
        .width = 3,
        .depth = 3,
        .obstacle = {2.6f, 2.6f},
        .body = {Block({2.75f, 0.16f, 2.75f}, Darker(purple, 0.35f), 0.05f).At({0, 0.08f, 0}), tiles.At({0, 0.175f, 0}),
                 Decal(CircleContour(0.035f, 6), glow).Bright().Row(7, {0.36f, 0, 0}).At({0, 0.08f, -1.375f}).Around(4),
                 arch, Bunting({-1.25f, 1.45f, 1.3f}, {1.25f, 1.45f, 1.3f}, 9)},
        .parts = {{"MirrorBall", {0, 2.28f, 1.2f}, mirrorBall},
                  {"SpeakerLeft", {-0.95f, 0.16f, 1.1f}, speaker},
                  {"SpeakerRight", {0.95f, 0.16f, 1.1f}, speaker}},
        .play = DogPlay::Dance,
        .seat = {0, 0.18f, -0.1f},
        .action = {1,
                   {Turning("MirrorBall", 1, {{0, -40, 6}, {0, 40, -6}}),
                    Swelling("SpeakerLeft", 1, {{1, 1, 1}, {1.1f, 1.14f, 1.1f}, {1, 1, 1}, {1.05f, 1.07f, 1.05f}}),
                    Swelling("SpeakerRight", 1, {{1, 1, 1}, {1.05f, 1.07f, 1.05f}, {1, 1, 1}, {1.1f, 1.14f, 1.1f}})}}};
}

// A lamp on a tripod, and a small round stage in its light.
ProductModel Spotlight() {
    constexpr Vector3 stage{-0.22f, 0, -0.22f}, tripod{0.58f, 0, 0.58f}, aim{22, 0, 0};
    Shape can = Lathe(
        {{0, -0.3f}, {0.15f, -0.27f}, {0.23f, -0.12f}, {0.26f, 0.18f}, {0.3f, 0.19f}, {0.3f, 0.26f}, {0.24f, 0.26f}},
        Paint::Bands({red, red, red, gold, gold, gold}), {14});
    Shape lens =
        Lathe({{0.25f, 0.26f}, {0.22f, 0.37f}, {0.13f, 0.45f}, {0, 0.48f}}, Paint::Bands({glow, glow, white}), {14});
    Shape star = Slab(StarContour(5, 0.11f, 0.05f), 0.04f, white).Turned({0, 90, 0}).At({0.25f, 0.04f, 0});
    Shape stand{Rod({0, 0.65f, 0}, {0, 0.02f, 0.36f}, 0.04f, navy).Turned({0, 45, 0}).Around(3),
                Rod({0, 0.5f, 0}, {0, 1.45f, 0}, 0.04f, steel), Ball(0.075f, gold, 6).At({0, 0.65f, 0}),
                Ring(0.3f, 0.03f, navy, {8, -90, 90}, 4).Turned({90, 45, 0}).At({0, 1.75f, 0})};
    Shape podium{
        Lathe({{0.72f, 0}, {0.7f, 0.18f}}, Paint::Stripes({red, white}), {20}),
        Lathe({{0.73f, 0.17f}, {0.73f, 0.23f}, {0.62f, 0.24f}, {0, 0.24f}}, Paint::Bands({gold, gold, glow}), {20}),
        Patch(StarContour(5, 0.48f, 0.22f), orange).Turned({0, 45, 0}).At({0, 0.255f, 0})};
    constexpr Vector3 down = Vector3{0, 45, 0} - aim;
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.7f, 1.7f},
            .body = {stand.At(tripod), podium.At(stage)},
            .parts = {{"Lamp",
                       tripod + Vector3{0, 1.75f, 0},
                       {Shape{can, star.Around(2)}.Turned({-90, 0, 0}), lens.Turned({-90, 0, 0}).Bright()},
                       down}},
            .play = DogPlay::Dance,
            .seat = stage + Vector3{0, 0.25f, 0},
            .action = {2, {Turning("Lamp", 2, {down + Vector3{-12, 14, 0}, down + Vector3{-12, -14, 0}})}}};
}

}    // namespace

void RegisterStage() {
    RegisterProduct("dance-floor", DanceFloor);
    RegisterProduct("spotlight", Spotlight);
}

}    // namespace game::models
