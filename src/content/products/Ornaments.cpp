#include "Ornaments.h"

namespace game::ornaments {

using namespace palette;

// ---- Signs

Contour BoneContour(float length) {
    Contour bone;
    float knob = length * 0.14f;
    for (float side : {1.0f, -1.0f}) {
        for (Vector2 point : ArcPoints({length / 2 - knob, -knob * 0.85f}, knob, -170, 45, 5))
            bone.push_back(point * side);
        for (Vector2 point : ArcPoints({length / 2 - knob, knob * 0.85f}, knob, -45, 170, 5))
            bone.push_back(point * side);
    }
    return bone;
}

Contour HeartContour(float width) {
    Contour heart{{0, -0.48f * width}};
    for (Vector2 point : ArcPoints({0.24f, 0.16f}, 0.26f, -40, 157, 5)) heart.push_back(point * width);
    for (Vector2 point : ArcPoints({-0.24f, 0.16f}, 0.26f, 62, 220, 4)) heart.push_back(point * width);
    return heart;
}

Shape Decal(const Contour& contour, Colour colour) {
    return Patch(contour, colour).Turned({-90, 0, 0}).At({0, 0, -0.012f});
}

Shape PawPrint(float width, Colour colour) {
    Shape toe = Decal(CircleContour(0.125f, 8), colour).Scaled({1, 1.25f, 1});
    return Shape{Decal(Rounded({{-0.42f, -0.42f}, {0.42f, -0.42f}, {0, 0.26f}}, 2), colour),
                 toe.At({0.15f, 0.28f, 0}).Mirrored(), toe.Turned({0, 0, -25}).At({0.39f, 0.05f, 0}).Mirrored()}
        .Scaled({width, width, 1});
}

Shape Window(float width, float height, Colour frame) {
    return Shape{Slab(ArchContour(width, height), 0.07f, frame),
                 Decal(ArchContour(width - 0.1f, height - 0.1f), water).Shaded(steel).Bright().At({0, 0.05f, -0.035f}),
                 Block({0.035f, height - 0.06f, 0.03f}, frame, 0).At({0, height / 2, -0.055f}),
                 Block({width - 0.04f, 0.035f, 0.03f}, frame, 0).At({0, height * 0.48f, -0.055f})}
        .At({0, -height / 2, 0});
}

// ---- Bones, pillows, logs and other things

Shape Bone(float length, Colour colour) {
    return Shape{Rod({-0.36f, 0, 0}, {0.36f, 0, 0}, 0.1f, colour),
                 Ball(0.14f, colour, 6).At({0.36f, 0, 0.1f}).Mirrored().Mirrored({1, 1, -1})}
        .Scaled(length);
}

// A ball, pushed out towards the corners of its box.
Shape Pillow(Vector3 size, const Paint& paint, int sides) {
    auto squared = [](Vector3 point) {
        Vector3 squares = point * point;
        return point * (point.Length() / std::pow(squares.SquaredLength(), 0.25f));
    };
    auto profile = ArcPoints({}, 0.5f, -90, 90, 6);
    return Lathe(profile, paint, {sides}).Bent(squared).At({0, 0.5f, 0}).Scaled(size);
}

Shape Log(float length, float radius) {
    float end = length / 2;
    Shape cut = Lathe({{radius, end - 0.02f},
                       {radius * 0.84f, end},
                       {radius * 0.56f, end},
                       {radius * 0.46f, end},
                       {radius * 0.16f, end},
                       {0, end}},
                      Paint::Bands({bark, paleWood, wood, paleWood, wood}), {10});
    Shape trunk = Lathe({{radius, 0.02f - end}, {radius, end - 0.02f}},
                        Paint::Stripes({darkWood, bark, darkWood, Mix(bark, darkWood, 0.5f), bark}), {10});
    return Shape{trunk, cut.Mirrored({1, -1, 1})}.Turned({0, 0, 90});
}

Shape Rock(float radius, int seed, Colour colour) {
    return Blob(radius, colour, seed, 7).Scaled({1, 0.7f, 0.9f}).Faceted().At({0, radius * 0.45f, 0});
}

Shape Flag(float height, Colour colour) {
    auto cloth = [](float across, float along) {
        return Vector3{across * 0.6f, 0.78f + (along - 0.5f) * 0.36f * (1 - across), 0.05f * std::sin(across * 6)};
    };
    return Shape{Rod({}, {0, 1, 0}, 0.03f, white, 5), Ball(0.06f, gold, 6).At({0, 1.03f, 0}),
                 Sheet(4, 1, cloth, colour).TwoSided().Bright()}
        .Scaled(height);
}

Shape Bunting(Vector3 from, Vector3 to, int pennants) {
    auto at = [&](float step) {
        float part = step / static_cast<float>(pennants);
        return Mix(from, to, part) - Vector3{0, 0.45f * part * (1 - part), 0};
    };
    Shape bunting;
    std::vector<Vector3> cord{from};
    for (int i = 0; i < pennants; ++i) {
        auto step = static_cast<float>(i);
        bunting += Facet({at(step + 0.08f), at(step + 0.92f), at(step + 0.5f) - Vector3{0, 0.2f, 0}}, Cheerful(i));
        cord.push_back(at(step + 1));
    }
    return {bunting.Bright(), Pipe(cord, 0.012f, white, 3)};
}

Shape Bird(Colour colour) {
    return {Ball(0.085f, colour, 8).Scaled({1, 1, 1.2f}).At({0, 0.08f, 0}),
            Ball(0.065f, colour, 8).At({0, 0.18f, -0.05f}),
            Cone(0.028f, 0.07f, orange, 4).Aimed({0, 0, -1}).At({0, 0.175f, -0.105f}),
            Cone(0.05f, 0.13f, Darker(colour), 4).Aimed({0, 0.8f, 1}).At({0, 0.09f, 0.07f}),
            Ball(0.014f, soot, 4).At({0.04f, 0.2f, -0.095f}).Mirrored()};
}

Shape Butterfly(Colour colour) {
    Shape wing{Patch(CircleContour(0.055f, 7), colour).At({0.06f, 0, -0.03f}),
               Patch(CircleContour(0.038f, 6), Lighter(colour, 0.5f)).At({0.045f, 0, 0.05f})};
    return {wing.TwoSided().Turned({0, 0, 30}).Mirrored(), Rod({0, 0, -0.06f}, {0, 0, 0.06f}, 0.012f, soot, 4)};
}

// ---- Plants

Shape Blossom(float radius, Colour petals, Colour heart) {
    Shape petal =
        Facet({{}, {0.46f, 0.14f, 0.66f}, {0.22f, 0.21f, 1}, {-0.22f, 0.21f, 1}, {-0.46f, 0.14f, 0.66f}}, petals);
    return Shape{petal.Bright().Around(5), Lathe({{0.34f, 0.08f}, {0.22f, 0.26f}, {0, 0.3f}}, heart, {6})}.Scaled(
        radius);
}

Shape Flower(Vector3 head, float radius, Colour petals) {
    Vector3 bend{head.x * 0.3f, head.y * 0.6f, head.z * 0.3f};
    return {Pipe({{}, bend, head}, radius * 0.13f, darkLeaf, 4),
            Blossom(radius, petals, petals == yellow ? orange : yellow).Aimed(head - bend).At(head)};
}

Shape Leaf(float length, float width, Colour colour) {
    auto blade = [&](float across, float along) {
        float x = (across - 0.5f) * width * std::sin(pi * std::pow(along, 0.8f));
        return Vector3{x, length * along * (0.75f - 0.6f * along) + std::abs(x) * 0.4f, length * along};
    };
    return Sheet(2, 3, blade, Paint::Stripes({colour, Mix(colour, paleLeaf, 0.35f)})).TwoSided();
}

Shape Tuft(float height) {
    return Cone(height * 0.16f, height, leaf, 3).Turned({22, 0, 0}).At({0, 0, height * 0.1f}).Around(3);
}

// ---- Buildings

Contour GableContour(float width, float eaves, float ridge) {
    return {{-width / 2, 0}, {-width / 2, eaves}, {0, ridge}, {width / 2, eaves}, {width / 2, 0}};
}

Contour WithDoorway(Contour wall, float width, float height) {
    for (Vector2 point : ArchContour(width, height)) wall.push_back(point);
    return wall;
}

Shape DoorFrame(float width, float height, Colour colour) {
    Contour arch = ArchContour(width + 0.09f, height + 0.045f);
    return Pipe({arch.begin(), arch.end()}, 0.06f, colour, 5);
}

Shape TiledRoof(float width, float rise, float depth, Colour colour) {
    constexpr int rows = 3, tiles = 5;
    Vector3 slope{-width / 2, rise, 0}, up = slope.Unit();
    float row = slope.Length() / rows, tile = depth / tiles;

    Contour scallops{{depth / 2, row * 1.12f}, {-depth / 2, row * 1.12f}, {-depth / 2, row * 0.25f}};
    for (int i = 0; i < tiles; ++i)
        for (Vector2 point : {Vector2{0.2f, 0.04f}, {0.5f, -0.04f}, {0.8f, 0.04f}, {1, 0.25f}})
            scallops.push_back({(static_cast<float>(i) + point.x) * tile - depth / 2, point.y * row});

    Shape side;
    for (int i = 0; i < rows; ++i) {
        auto step = static_cast<float>(i);
        side += Slab(scallops, 0.06f, Mix(Darker(colour, 0.1f), Lighter(colour, 0.12f), step / 2))
                    .Turned({-7, 0, 0})
                    .At({0, (step - 0.1f) * row, 0.1f});
    }
    Shape rafters = Beam({width / 2, 0, 0}, {0, rise, 0}, {depth - 0.08f, 0.08f}, white);
    return {Shape{side.Placed({{0, 0, 1}, up, {up.y, -up.x, 0}, {width / 2, 0, 0}}), rafters}.Mirrored(),
            Rod({0, rise + 0.07f, -depth / 2}, {0, rise + 0.07f, depth / 2}, 0.085f, Darker(colour, 0.15f), 8)};
}

// ---- Spreading things evenly, without rows

Vector3 OnDisc(int index, int count) {
    constexpr float goldenAngle = 137.5f;
    auto step = static_cast<float>(index);
    return Rotation::Yaw(step * goldenAngle) * Vector3{0, 0, std::sqrt((step + 0.5f) / static_cast<float>(count))};
}

Vector3 OnDome(int index, int count) {
    Vector3 below = OnDisc(index, count);
    float height = 1 - below.SquaredLength();
    return below.Unit() * std::sqrt(1 - height * height) + Vector3{0, height, 0};
}

Colour Cheerful(int index) {
    static constexpr std::array colours{red, yellow, blue, pink, paleLeaf, orange, purple};
    return colours[static_cast<std::size_t>(index) % colours.size()];
}

}    // namespace game::ornaments
