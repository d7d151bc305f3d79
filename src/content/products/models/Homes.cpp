#include "Models.h"

namespace game::models {
namespace {

constexpr float doorWidth = 0.92f, doorHeight = 1.3f;
constexpr Colour indoors = Colour::Hex(0x70432f);

ProductModel DogHouse() {
    Contour gable = GableContour(1.5f, 1.2f, 1.98f);
    Shape board = Block({0.06f, 0.31f, 1.46f}, Lighter(wood, 0.15f), 0).Shaded(warmShade).Turned({0, 0, 7});
    Shape boards = board.Row(4, {0, 0.29f, 0}).At({0.73f, 0.62f, 0});
    Shape walls{Slab(WithDoorway(gable, doorWidth, doorHeight), 0.08f, paleWood).At({0, 0, -0.72f}),
                Slab(gable, 0.08f, paleWood).At({0, 0, 0.72f}), boards.Mirrored()};
    Shape windowBox{Window(0.42f, 0.46f, white).At({0, 0.26f, 0}),
                    Block({0.56f, 0.13f, 0.15f}, teal).At({0, 0, -0.07f}),
                    Blossom(0.1f, pink).Turned({-35, 0, 0}).Row(3, {0.17f, 0, 0}).At({0, 0.12f, -0.1f})};
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.6f, 1.6f},
            .body = {Block({1.7f, 0.07f, 1.8f}, darkWood).At({0, 0.035f, -0.03f}), walls.Shaded(warmShade),
                     Slab(gable, 1.36f, indoors).Scaled({0.88f, 0.92f, 1}).InsideOut().At({0, 0.085f, 0}),
                     Pillow({0.95f, 0.09f, 1.1f}, blue, 8).At({0, 0.07f, -0.1f}),
                     DoorFrame(doorWidth, doorHeight, white).At({0, 0, -0.76f}),
                     Slab(BoneContour(0.48f), 0.06f, yellow).Bright().Turned({0, 0, 8}).At({0, 1.55f, -0.81f}),
                     TiledRoof(1.72f, 0.9f, 1.78f, red).At({0, 1.13f, 0}),
                     windowBox.Turned({0, 90, 0}).At({-0.77f, 0.42f, 0}).Mirrored(),
                     Decal(HeartContour(0.4f), indoors).Turned({0, 180, 0}).At({0, 1.25f, 0.76f})},
            .play = DogPlay::Shelter,
            .seat = {0, 0.14f, -0.36f}};
}

Shape VillaGroundFloor(Colour plaster) {
    Contour wall{{-1.2f, 0}, {-1.2f, 1.55f}, {1.2f, 1.55f}, {1.2f, 0}};
    Shape window = Window(0.5f, 0.7f, white).At({0, 0.85f, 0});
    Shape walls{Slab(WithDoorway(wall, doorWidth, doorHeight), 0.1f, plaster).At({0, 0, -0.85f}),
                Slab(wall, 0.1f, plaster).At({0, 0, 1.15f}),
                Block({0.1f, 1.55f, 1.9f}, plaster, 0).At({1.15f, 0.775f, 0.15f}).Mirrored()};
    Shape boxTree{Lathe({{0.1f, 0}, {0.15f, 0.22f}, {0, 0.22f}}, terracotta, {8}),
                  Ball(0.2f, leaf, 8).Shaded(leafShade).At({0, 0.4f, 0})};
    return {walls.Shaded(warmShade),
            Block({2.18f, 1.44f, 1.88f}, indoors, 0).InsideOut().At({0, 0.81f, 0.15f}),
            Pillow({1.7f, 0.16f, 1.5f}, purple, 8).At({0, 0.07f, 0.05f}),
            DoorFrame(doorWidth, doorHeight, white).At({0, 0, -0.91f}),
            Cylinder(0.08f, 1.5f, white, 8).At({1.17f, 0, -0.88f}).Mirrored(),
            window.Row(2, {0.9f, 0, 0}).Turned({0, 90, 0}).At({-1.2f, 0, 0.15f}).Mirrored(),
            window.Turned({0, 180, 0}).At({0, 0, 1.2f}),
            boxTree.At({0.82f, 0.07f, -1.15f}).Mirrored()};
}

Shape VillaBalcony() {
    Shape baluster = Lathe({{0.025f, 0}, {0.05f, 0.1f}, {0.022f, 0.3f}}, white, {5});
    Shape rail = Pipe({{-1.2f, 0.32f, 0}, {-1.2f, 0.32f, -0.95f}}, 0.04f, white, 4);
    return {Block({2.62f, 0.12f, 2.34f}, white).At({0, -0.04f, 0.13f}),
            Patch(RectangleContour({2.3f, 2.05f}), paleWood).At({0, 0.034f, 0.13f}),
            baluster.Row(9, {0.3f, 0, 0}).At({0, 0, -0.95f}),
            Shape{baluster.Row(3, {0, 0, 0.3f}).At({1.2f, 0, -0.33f}), rail}.Mirrored(),
            Rod({-1.24f, 0.32f, -0.95f}, {1.24f, 0.32f, -0.95f}, 0.04f, white, 4),
            Slab(BoneContour(0.55f), 0.05f, gold).At({0, 0.14f, -1.03f})};
}

ProductModel PuppyVilla() {
    constexpr Colour plaster = Colour::Hex(0xffc9c4);
    Shape upstairs{Slab(GableContour(1.7f, 0.85f, 1.5f), 1.25f, cream).Shaded(warmShade),
                   Window(0.6f, 0.85f, white).At({0, 0.47f, -0.63f}).Mirrored({1, 1, -1}),
                   Decal(HeartContour(0.28f), red).At({0, 1.12f, -0.63f}),
                   TiledRoof(2.1f, 0.8f, 1.55f, teal).At({0, 0.74f, 0}), Flag(0.55f, red).At({0, 1.65f, -0.55f})};
    return {.width = 3,
            .depth = 3,
            .obstacle = {2.5f, 2.5f},
            .body = {Block({2.7f, 0.07f, 2.8f}, paleStone).At({0, 0.035f, 0}),
                     Patch(RectangleContour({0.8f, 0.6f}), red).At({0, 0.085f, -1.08f}), VillaGroundFloor(plaster),
                     VillaBalcony().At({0, 1.62f, 0}), upstairs.At({0, 1.63f, 0.55f})},
            .play = DogPlay::Shelter,
            .seat = {0, 0.2f, -0.5f}};
}

}    // namespace

void RegisterHomes() {
    RegisterProduct("dog-house", DogHouse);
    RegisterProduct("puppy-villa", PuppyVilla);
}

}    // namespace game::models
