#include "content/yard/scenery/Fittings.h"
#include "content/yard/scenery/Flats.h"
#include "content/yard/scenery/Greenery.h"
#include "content/yard/scenery/Landscape.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game::yard {

static constexpr Colour meadow = Colour::Hex(0x7fc852), gravel = Colour::Hex(0xf6dfae);
static constexpr Rect wheatField{{-33, 30}, {13, 7}}, tulipField{{-27, 39}, {14, 9}},
    lavenderField{{-21, -29}, {10, 12}};

// The grass is made row by row as the viewer sees it, so that neighbours in the mesh are neighbours on the screen.
static Shape Grass() {
    Rect seen = Grown(confines, 4);
    Shape grass = Patch(
        {GroundAt(seen.At({0, 0})), GroundAt(seen.At({1, 0})), GroundAt(seen.At({1, 1})), GroundAt(seen.At({0, 1}))},
        meadow);
    Random random(3);
    auto everywhere = [&](float spacing, auto make) {
        for (float up = confines.Min().y; up < confines.Max().y; up += spacing / 2)
            for (float right = confines.Min().x; right < confines.Max().x; right += spacing)
                grass += make(GroundAt({right + random.Value() * spacing, up + random.Value() * spacing / 2}));
    };
    everywhere(11, [&](Vector2 place) {
        Colour colour = random.Range(0, 2) ? Mix(meadow, paleLeaf, 0.35f) : Mix(meadow, darkLeaf, 0.14f);
        return Patch(Blotch(place, {random.Range(2.5f, 5.0f), random.Range(2.5f, 5.0f)}, random.Range(0, 999)), colour);
    });
    const Shape dark = Blades(Mix(meadow, darkLeaf, 0.45f)), pale = Blades(Lighter(paleLeaf, 0.15f));
    const std::array marks{dark, pale, dark, dark, pale, dark, Daisy(), Daisy(yellow)};
    everywhere(2.6f, [&](Vector2 place) { return marks[random.Range(0, 8)].At(OnGround(place)); });
    return grass;
}

// Gravel doesn't spill onto a zone's cells.
static void EndAtZone(Way& way) {
    constexpr float shortening = 1.5f;
    const Vector2 end = way.back();
    if (std::ranges::none_of(zonePlans, [&](auto& zone) { return zone.cells.Contains(end); })) return;
    while ((way.back() - end).Length() < shortening + 0.1f) way.pop_back();
    way.push_back(end + (way.back() - end).Unit() * shortening);
}

static Shape Gravel() {
    auto ways = Lanes();
    for (auto& way : ways) {
        EndAtZone(way);
        std::ranges::reverse(way);
        EndAtZone(way);
    }
    ways.push_back(Driveway());
    Shape all;
    for (auto& way : ways) all += Ribbon(way, laneWidth + 0.3f, Colour::Hex(0xd9bc82));
    for (auto& way : ways) all += Ribbon(way, laneWidth, gravel);
    Random random(5);
    const std::array marks{Pebble(paleStone), Spot({}, 0.2f, Darker(gravel, 0.07f)),
                           Spot({}, 0.26f, Lighter(gravel, 0.4f))};
    for (auto& way : ways)
        for (Vector2 point : way)
            for (int i = 0; i < 2; ++i)
                all += marks[random.Range(0, 3)].At(
                    OnGround(point + Vector2{random.Range(-0.6f, 0.6f), random.Range(-0.6f, 0.6f)}));
    constexpr Vector2 square{-16.5f, -9.5f};
    return {all, Spot(square, 2.2f, Colour::Hex(0xd9bc82), 28), Spot(square, 2.05f, cream, 28),
            Paw(Colour::Hex(0xf3bd8a)).Scaled(2.8f).Turned({0, 45, 0}).At(OnGround(square))};
}

// ---- Fields

static Shape Tilth() {
    Shape all;
    for (Rect field : {tulipField, lavenderField})
        all += {Panel(Grown(field, 0.7f), Mix(soil, meadow, 0.55f), 1),
                Panel(Grown(field, 0.45f), Lighter(soil, 0.25f), 0.8f)};
    return {all, Panel(Grown(wheatField, 0.6f), Darker(straw, 0.15f), 0.8f)};
}

static Shape WheatRow() {
    Shape ear = Lathe({{0.02f, 0}, {0.025f, 0.55f}, {0.11f, 0.72f}, {0, 1.15f}}, Lighter(straw, 0.2f), {4})
                    .Shaded(Colour::Hex(0xf0c878));
    return Shape{ear.Turned({6, 0, 8}).At({0, 0, 0.2f}), ear.Turned({-8, 0, -5}).At({0.16f, 0, -0.2f})}.Row(
        6, {0.33f, 0, 0});
}

static Shape BloomRow(Colour colour) {
    Shape bloom = Lathe({{0, 0}, {0.16f, 0.1f}, {0.12f, 0.3f}, {0, 0.26f}}, colour, {5}).At({0, 0.28f, 0});
    return {Pillow({2.1f, 0.45f, 0.8f}, leaf, 8).At({0, -0.1f, 0}),
            Shape{bloom.At({-0.1f, 0, 0.18f}), bloom.At({0.1f, 0, -0.18f})}.Row(5, {0.4f, 0, 0})};
}

static Shape LavenderRow() {
    Shape spikes =
        Lathe({{0.02f, 0.2f}, {0.09f, 0.5f}, {0, 0.85f}}, Colour::Hex(0xc9a6ff), {4}).Turned({24, 0, 0}).Around(5);
    return Shape{Blob(0.38f, purple, 2, 6).At({0, 0.12f, 0}), spikes}.Row(3, {0.67f, 0, 0});
}

static void Sow(Site& land, Rect field, float spacing, std::vector<Model> rows) {
    Site site = land.Part("Field", {});
    site.Take(Grown(field, 0.5f));
    std::size_t row = 0;
    for (float z = field.Min().y + spacing / 2; z < field.Max().y; z += spacing)
        site.Line(rows[row++ % rows.size()], piece, {field.Min().x, z}, {field.Max().x, z});
    // Outlines would blacken so many stalks.
    for (auto* renderer : site.root.FindAllBelow<MeshRenderer>()) renderer->outline = 0;
}

void AddLand(Site& site) {
    site.Lay(Grass, Coat::Grass);
    site.Lay(Tilth, Coat::Fields);
    site.Lay(Gravel, Coat::Lanes);

    Sow(site, wheatField, 0.85f, {WheatRow});
    Sow(site, tulipField, 1.3f,
        {[] { return BloomRow(red); }, [] { return BloomRow(yellow); }, [] { return BloomRow(pink); },
         [] { return BloomRow(white); }});
    Sow(site, lavenderField, 2, {LavenderRow});

    site.Put(GardenGate, {-19.5f, -12.5f}, 45);
    site.Line(PicketFence, piece, {-28, -11.2f}, {-20.7f, -11.3f});
    site.Line(PicketFence, piece, {-18.3f, -13.7f}, {-10.5f, -13.7f});
    for (Vector2 place : {Vector2{-18.3f, -5},
                          {-15, 10},
                          {-18.6f, 25},
                          {-9, -11.6f},
                          {10.8f, -7.2f},
                          {18.2f, -7.2f},
                          {-10.5f, 30.4f},
                          {38.4f, -2}})
        site.Put(LampPost, place);
    site.Put(Signpost, {-14.6f, -11.8f}, 45);
    site.Put(Signpost, {44.8f, 7}, 45);
    site.Put(Bench, {-11.5f, 10.3f});
    site.Put(Bench, {6.3f, 23}, -90);
}

}    // namespace game::yard
