#include "Repertoire.h"

// What a dog shows the player.
namespace game::animations {

Clip Cheering() {
    const DogPose high = flying * 0.6f + Lifted(0.36f) + DogPose{.turn = {-14}, .tongue = 0.4f};
    return Clip()
        .To(0.2, crouching)
        .Between(2, 0.22, high, crouching + panting)
        .To(0.25, bowing + panting)
        .Shake(3, 0.12, bowing + panting, {.trunk = {0, 0, 5}, .head = {0, 0, -8}})
        .To(0.3, standing);
}

// One bar of a dance on the hind legs. It can be played again and again.
Clip Dancing() {
    const DogPose up = upright + panting + airborne;
    const DogPose swing{.frontLeft = {0, 0, 0.45f},
                        .frontRight = {0, 0, -0.45f},
                        .place = {0.06f},
                        .turn = {0, 22, -7},
                        .head = {0, 0, -10}};
    Clip clip(up + swing * -1);
    for (float side : {1.0f, -1.0f, 1.0f, -1.0f}) clip.To(0.25, up + Lifted(0.1f)).To(0.25, up + swing * side);
    return clip;
}

void AddTricks(Repertoire& dog) {
    using namespace params;
    const ReactionStateMachine happy(DogReactionType::Happy);
    const DogPose offering = sitting + pawUp + curious * 0.7f + panting, up = upright + panting + airborne;
    const DogPose tucked{.hips = 0.6f, .chest = 0.6f, .ears = 50, .tongue = 1, .carried = 1};
    auto add = [&](const Clip& clip, std::string name, Conditions when, std::vector<BehaviourPattern> behaviours) {
        dog.AddAct(clip.State(std::move(name)), std::move(when), std::move(behaviours)).machine = "Tricks";
    };

    dog.layer.machines.push_back({.name = "Tricks", .behaviours = {DogStateMachine()}});
    add(Cheering(), "Cheer", {{newObject}, Is(newObjectRandom, 1)}, {happy});
    add(Clip()
            .To(0.3, curious)
            .Hold(0.4)
            .To(0.9, panting + Turned(360))
            .To(0.25, bowing + panting + Turned(360))
            .Hold(0.4)
            .To(0.3, Turned(360)),
        "Twirl", {{newObject}}, {happy});
    add(Clip()
            .To(0.4, sitting)
            .To(0.3, offering)
            .Shake(3, 0.2, offering, {.frontRight = {0, 0.14f, 0}})
            .To(0.3, sitting)
            .To(0.35, standing),
        "GivePaw", {{givePaw}}, {happy});

    // A pirouette, a somersault and a bow.
    auto flipping = [&](float degrees, float height) {
        Vector3 middle{0, 0.35f, 0};
        return tucked + DogPose{.place = middle - Rotation::Of({-degrees}) * middle + Vector3{0, height, 0},
                                .turn = {-degrees, 360, 0}};
    };
    const DogPose round{.turn = {-360, 360, 0}};
    add(Clip()
            .To(0.4, up)
            .To(0.5, up + Turned(180))
            .To(0.5, up + Turned(360))
            .To(0.35, crouching + Turned(360))
            .To(0.17, flipping(80, 0.55f))
            .To(0.15, flipping(180, 0.8f))
            .To(0.15, flipping(280, 0.55f))
            .To(0.17, crouching + round)
            .Hold(0.02)
            .To(0.2, crouching + round)
            .To(0.3, bowing + panting + round)
            .To(0.5, bowing + panting + round)
            .To(0.3, round)
            .Flowing(),
        "Special", {{specialAnim}}, {DogSpeciaStateMachine()});

    // A new dog drops into the yard and has a look at it.
    const DogPose aside{.neck = {0, 18, 0}, .head = {0, 26, 0}};
    auto spawn = Clip(flying + DogPose{.place = {0, 1.6f, 0}})
                     .To(0.4, crouching * 1.6f + blissful)
                     .To(0.25, standing)
                     .Shake(1, 0.35, standing, aside)
                     .To(0.2, crouching)
                     .To(0.22, flying * 0.6f + Lifted(0.35f))
                     .To(0.2, crouching + panting)
                     .To(0.2, standing)
                     .State(stateSpawn);
    spawn.behaviours = {DogAnimatorInfoSetterStateMachine(AnimatorState::Spawn), EnableTailAnimStateMachine(), happy};
    spawn.transitions = {AtEnd(stateStand)};
    for (auto& hub : dog.layer.states | std::views::take(2)) hub.transitions.push_back({stateSpawn, {{triggerNewDog}}});
    dog.Add(std::move(spawn));
}

}    // namespace game::animations
