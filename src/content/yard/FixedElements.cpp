#include "FixedElements.h"

#include "content/products/ProductTemplate.h"
#include "content/yard/zones/Zones.h"
#include "engine/drawing/Particles.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/elements/BuilderElement3D.h"

namespace game::yard {

static ProductModel Campfire() {
    Shape flame = Lathe({{0, 0}, {0.24f, 0.16f}, {0.2f, 0.4f}, {0.07f, 0.68f}, {0, 0.9f}},
                        Paint::Bands({yellow, yellow, orange, coral}), {7});
    return {.width = 2,
            .depth = 2,
            .obstacle = {1.7f, 1.7f},
            .body = {Cylinder(0.7f, 0.04f, soot),
                     Shape{Rock(0.2f, 1).At({0, 0, 0.72f}), Rock(0.19f, 2, darkStone).At({0.42f, 0, 0.58f})}.Around(5),
                     Log(0.7f, 0.09f).Turned({0, 0, -28}).At({0.28f, 0.2f, 0}).Around(5), flame.At({0, 0.25f, 0}),
                     flame.Scaled(0.55f).Turned({15, 0, 0}).At({0, 0.25f, 0.16f}).Around(3)},
            .play = DogPlay::Campfire,
            .approach = ProductModel::Approach::FrontAndBack};
}

static ProductModel HotSpring() {
    Shape rim{Rock(0.4f, 1).At({0, 0, 1.55f}), Rock(0.34f, 2, darkStone).At({0, 0, 1.55f}).Turned({0, 23, 0})};
    Shape spout{Cylinder(0.1f, 1.2f, paleLeaf, 6), Rod({0, 1, 0.15f}, {0, 0.9f, -0.7f}, 0.08f, straw),
                Rod({0, 0.88f, -0.7f}, {0, 0.1f, -0.78f}, 0.04f, foam)};
    return {
        .width = 4,
        .depth = 4,
        .obstacle = {3.7f, 3.7f},
        .body = {Lathe({{1.6f, 0}, {1.55f, 0.16f}, {1.1f, 0.16f}, {0.6f, 0.16f}, {0.52f, 0.16f}, {0, 0.16f}},
                       Paint::Bands({stone, Lighter(teal, 0.6f), Lighter(teal, 0.35f), foam, Lighter(teal, 0.25f)})),
                 rim.Around(7, 322).Turned({0, 208, 0}), Block({0.9f, 0.2f, 0.5f}, paleWood).At({0, 0.1f, -1.6f}),
                 spout.At({0, 0, 1.6f}).Turned({0, 45, 0}), Blossom(0.22f, pink).At({-0.7f, 0.17f, 0.5f})},
        .play = DogPlay::Bathe,
        .seat = {0, -0.05f, -0.5f}};
}

static Emitter Flames() {
    return {.rate = 24,
            .lifetime = {0.5f, 0.9f},
            .area = {0.4f, 0.1f},
            .direction = {80, 100},
            .speed = {1, 1.9f},
            .size = {0.35f, 0.65f},
            .sizes = {1, 0.8f, 0.1f},
            .colours = {glow, orange, red.WithAlpha(0)}};
}

static Emitter Splash(int drops) {
    return {.loops = false,
            .rate = 0,
            .bursts = {{0, drops}},
            .lifetime = {0.5f, 0.8f},
            .area = {0.7f, 0.2f},
            .direction = {45, 135},
            .speed = {2, 4},
            .gravity = 9,
            .size = {0.15f, 0.3f},
            .startColours = {foam, water}};
}

static Emitter Steam() {
    return {.rate = 2,
            .lifetime = {2.5f, 3.5f},
            .area = {1.8f, 0.6f},
            .direction = {80, 100},
            .speed = {0.3f, 0.5f},
            .size = {0.8f, 1.3f},
            .sizes = {0.5f, 1},
            .colours = {white.WithAlpha(0), white.WithAlpha(0.7f), white.WithAlpha(0)}};
}

static BuilderElement3D& AddFixed(Site& site, std::string name, Vector2 place, const ProductModel& model) {
    auto& object = site.Add(std::move(name), OnGround(place));
    BuildProduct(object, model);
    object.Add<InitializeMaterialForFixedBuilder>();
    site.Take(Rect::Around(place, model.obstacle));
    auto& element = object.Need<BuilderElement3D>();
    element.isFixedInScenery = true;
    return element;
}

static Particles& AddEffect(BuilderElement3D& element, Emitter emitter, bool waitsForDog = true) {
    auto& object = element.Host().AddChild("Effect");
    object.LocalPosition({0, 0.4f, 0});
    object.LocalRotation(Rotation::Of(viewAngles));
    auto& particles = object.Add<Particles>(std::move(emitter));
    particles.playsWhenEnabled = !waitsForDog;
    return particles;
}

void AddFixedElements(Site& site, BuilderController& builder) {
    auto& fire = AddFixed(site, "Campfire", CellsOf(AreaName::Camping).Min() + campfirePlace, Campfire());
    fire.isCampfire = true;
    builder.firecampPS = &AddEffect(fire, Flames());

    auto& spring = AddFixed(site, "Thermal waters", CellsOf(AreaName::Zen).Min() + hotSpringPlace, HotSpring());
    spring.isThermalWaters = true;
    builder.waterInPS = &AddEffect(spring, Splash(26));
    builder.waterOutPS = &AddEffect(spring, Splash(12));
    AddEffect(spring, Steam(), false);

    builder.fixedBuilderElements = {&fire, &spring};
}

}    // namespace game::yard
