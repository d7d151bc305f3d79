#include "ZoneLocks.h"

#include "app/sound/ISoundEventListener.h"
#include "content/yard/scenery/Flats.h"
#include "content/yard/scenery/Greenery.h"
#include "content/yard/YardLogic.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "home/builder/zones/GridZoneController.h"
#include "home/builder/zones/ZoneResortView.h"

namespace game::yard {
namespace {

// Sounds when its object is activated, and puts it away again after the last particle, ready for another time.
class Celebration : public Component {
public:
    explicit Celebration(std::string soundKey) : soundKey(std::move(soundKey)) {}

    void OnEnable() override { PostSound(soundKey); }
    void OnLateFrame() override {
        if (!Host().Need<Particles>().IsPlaying()) Host().Active(false);
    }

private:
    std::string soundKey;
};

constexpr Colour dusk = Colour::Hex(0x2c2f66);

Shape Padlock() {
    Contour shackle = ArchContour(1.2f, 1.25f);
    Shape keyhole{Decal(CircleContour(0.2f, 12), Darker(bark, 0.5f)).At({0, 0.1f, 0}),
                  Decal({{-0.16f, -0.42f}, {0.16f, -0.42f}, {0, 0.15f}}, Darker(bark, 0.5f))};
    return {
        Slab(RectangleContour({2.1f, 1.7f}, 0.4f), 0.8f, gold, 0.12f).Shaded(Colour::Hex(0xffd0a0)).At({0, 0.85f, 0}),
        Decal(RectangleContour({1.6f, 1.22f}, 0.26f), Lighter(yellow, 0.35f)).At({0, 0.85f, -0.4f}),
        keyhole.At({0, 0.92f, -0.42f}), Pipe({shackle.begin(), shackle.end()}, 0.19f, steel, 8).At({0, 1.55f, 0})};
}

Shape Barrier() {
    Shape boom = Pipe(Through({{-1.2f, 0, 0}, {0, 0, 0}, {1.2f, 0, 0}}), 0.1f, Paint::Bands({red, white}));
    return {Block({0.22f, 1, 0.22f}, darkWood).At({1.15f, 0.5f, 0}).Mirrored(),
            boom.Row(2, {0, 0.42f, 0}).At({0, 0.58f, 0})};
}

Shape ChainsAndWeeds() {
    Shape link = Ring(0.17f, 0.055f, steel, {8}, 4).Scaled({1, 1, 1.45f});
    Shape chain{Shape{link, link.Turned({0, 0, 90}).At({0, 0, 0.36f})}
                    .Row(5, {0, 0, 0.72f})
                    .Turned({5, 0, 0})
                    .At({0, 0.42f, 2.2f}),
                Cylinder(0.17f, 0.6f, darkWood, 7, 0.05f).At({0, 0, 4.15f})};
    return {chain.Around(4), Sprinkled(Rect::Around({}, {13, 11}), 2.15f, {TallGrass(), TallGrass().Scaled(0.65f)})};
}

Emitter Stars() {
    return {.duration = 0.4,
            .loops = false,
            .rate = 0,
            .bursts = {{0, 50}, {0.2, 30}},
            .lifetime = {0.9f, 1.6f},
            .speed = {5, 15},
            .gravity = 3,
            .drag = 2,
            .spin = {-240, 240},
            .size = {0.45f, 1},
            .sizes = {0.6f, 1, 0.9f, 0},
            .startColours = {gold, glow, white, orange},
            .shape = ParticleShape::Star};
}

Emitter Confetti() {
    return {.duration = 1.2,
            .loops = false,
            .rate = 120,
            .lifetime = {2.4f, 3.2f},
            .area = {40, 6},
            .direction = {240, 300},
            .speed = {4, 9},
            .gravity = 4,
            .drag = 0.7f,
            .turn = {0, 360},
            .spin = {-300, 300},
            .size = {0.35f, 0.55f},
            .sizes = {1, 1, 1, 1, 0},
            .startColours = {red, yellow, blue, pink, teal, white},
            .shape = ParticleShape::Paper};
}

SceneObject& AddCelebration(SceneObject& parent, Emitter emitter, std::string soundKey) {
    auto& object = parent.AddChild("Celebration");
    object.Active(false);
    object.Add<Particles>(std::move(emitter));
    object.Add<Celebration>(std::move(soundKey));
    return object;
}

}    // namespace

void AddLocks(ZoneResortView& zone, const ZonePlan& plan) {
    const Vector3 middle = OnGround(plan.cells.Centre());
    auto& shadow = zone.Host().AddChild("Shadow");
    shadow.Position(OnGround(plan.cells.Min()));
    Lay(shadow, Patch(Widened(Plot(plan.cells.size, 1), 0.22f), Colour::Hex(0x2f4590, 0.34f)).ToMesh(), Coat::Shadow);
    auto& chains = shadow.AddChild("Chains");
    chains.Position(middle);
    Show(chains, ChainsAndWeeds);
    zone.zoneShadowLock = &shadow;

    auto& padlock = AddLocker(zone, middle, {2.6f, 3.2f, 2});
    padlock.Parent()->LocalRotation(Rotation::Yaw(viewAngles.y - 14));
    Show(padlock, Padlock);
    zone.centerCameraPosition = padlock.Parent();
    for (auto [place, yaw] : EntrancesOf(plan)) {
        auto& barrier = AddLocker(zone, OnGround(place), {2.5f, 1, 0.5f});
        barrier.Parent()->LocalRotation(Rotation::Yaw(yaw));
        Show(barrier, Barrier);
    }

    zone.lockerFX = &AddCelebration(zone.Host(), Stars(), "UiLockerBurst");
    zone.lockerFX->Position(middle + Vector3{0, 1.3f, 0});
    zone.lockerFX->WorldRotation(Rotation::Of(viewAngles));
}

void AddOpeningEffects(GridZoneController& zones, SceneObject& camera) {
    zones.unlockedZoneConfetti = &AddCelebration(camera, Confetti(), "UiZoneOpened");
    zones.unlockedZoneConfetti->LocalPosition({0, 11, 10});

    auto& overlay = camera.AddChild("Dusk");
    overlay.Active(false);
    overlay.LocalPosition({0, 0, 10});
    auto& shade = overlay.Add<SpriteRenderer>(The<Sprites>().Load("yard/shade"), SortingLayer(), -1);
    shade.size = confines.size;
    shade.colour = dusk;
    zones.unlockedZoneFakeOverlay = &overlay;
}

}    // namespace game::yard
