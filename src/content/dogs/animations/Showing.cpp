#include "Repertoire.h"

#include "content/dogs/animations/DogAnimations.h"
#include "home/dogs/views/DogMapController.h"
#include "home/dogs/views/DogSkeleton.h"

// What a dog does in a popup. The player is ahead of it and to its left.
namespace game::animations {

// The state ends after the part of its time that the parameter names, so that dogs side by side aren't in step.
static State Waiting(State state, const char* offset, const std::string& next) {
    constexpr int steps = 8;
    for (double step = 0; step < steps; ++step)
        state.transitions.push_back({next, {{offset, AnimatorTable::Is::Less, (step + 1) / steps}}, step / steps, 0.2});
    state.transitions.push_back(AtEnd(next));
    return state;
}

static AnimatorTable::Layer ShowingLayer() {
    using namespace params;
    using Map = DogMapController;
    const DogPose facing{.neck = {0, -12, 0}, .head = {0, -14, 0}}, seated = sitting + facing;
    const DogPose atGlass = upright + panting + airborne + DogPose{.turn = {0, -35, 0}}, low = noseDown * 0.8f,
                  aside{.neck = {0, 20, 0}};
    const DogPose scratch{.frontLeft = {0, 0, 0.4f}, .frontRight = {0, 0, -0.4f}, .head = {0, 0, 5}};
    auto on = [](const char* to, const char* parameter) {
        return AnimatorTable::Transition{to, {{parameter}}, {}, 0.35};
    };

    AnimatorTable::Layer layer{.name = layerBase};
    auto add = [&](State state, std::vector<AnimatorTable::Transition> ways, bool looksAbout = false) {
        state.transitions.insert(state.transitions.begin(), ways.begin(), ways.end());
        if (state.name != "Locked") state.behaviours.push_back(EnableTailAnimStateMachine());
        if (looksAbout) state.behaviours.push_back(EnableHeadAnimStateMachine());
        layer.states.push_back(std::move(state));
    };
    const std::vector breaks{AnimatorTable::Transition{"Locked", {{lockedDogInAdoptionPanel}}},
                             on("Adopted", adoptDog),
                             on("Party", Map::startParty),
                             on("Glass", onGlassAnimationTriggerForAdoption),
                             on("SitDown", onSitAnimationTriggerForAdoption),
                             on("Smell", onSmellAnimationTriggerForAdoption)};
    const std::vector events{on("Adopted", adoptDog), on("Party", Map::startParty)};

    add(Waiting(Clip(facing).Hold(1.5).State("Begin"), idleOffsetInAdoptionPanel, "Idle"), breaks);
    add(Looping(Clip(facing).Between(1, 0.9, facing + DogPose{.chest = 0.05f}, facing).State("Idle")), breaks, true);
    add(Looping(Clip(seated).Between(1, 1.4, seated + DogPose{.chest = -0.04f}, seated).State("Locked")),
        {{"Idle", {Is(lockedDogInAdoptionPanel, false)}, {}, 0.35}});
    add(Waiting(Clip(seated).Hold(1.5).State("SitDown"), sitOffsetInAdoptionPanel, "Sit"), events);
    add(Clip(seated)
            .Hold(1.5)
            .To(0.3, seated + pawUp)
            .Shake(2, 0.2, seated + pawUp, {.frontRight = {0, 0.14f, 0}})
            .To(0.3, seated)
            .Hold(1.5)
            .State("Sit"),
        events, true);
    layer.states.back().transitions.push_back({"Idle", {}, 1, 0.4});
    add(Clip(facing)
            .To(0.5, low)
            .Shake(3, 0.1, low, {.head = {3}})
            .To(0.4, low + aside * -1)
            .Shake(3, 0.1, low + aside * -1, {.head = {3}})
            .To(0.5, facing)
            .State("Smell"),
        events);
    layer.states.back().transitions.push_back(AtEnd("Idle"));
    add(Looping(Clip(atGlass)
                    .Shake(3, 0.18, atGlass, scratch)
                    .To(0.3, atGlass + curious)
                    .Hold(0.8)
                    .To(0.3, atGlass)
                    .State("Glass")),
        events);
    layer.states.back().transitions.push_back(on("Idle", onGlassAnimationTriggerForAdoption));
    add(Looping(Cheering().With(Turned(-25)).State("Adopted")), {{"Idle", {Is(adoptDog, false)}, {}, 0.35}});
    add(Looping(Dancing().With(Turned(-35)).State("Party")), {on("Bow", Map::finishParty)});
    add(Cheering().With(Turned(-25)).State("Bow"), {AtEnd("Idle")});
    return layer;
}

// The dog turns its face to the player.
static AnimatorTable::Layer GazeLayer() {
    const DogPose gazing{.head = {-4, -8, 0}, .tongue = 1};
    auto gaze = Looping(Clip(gazing).Shake(1, 1.1, gazing, curious * 0.4f).To(0.8, gazing).Overlay("Gaze"));
    return {.name = DogMapController::headLayer,
            .weight = 0,
            .states = {{.name = "Away", .transitions = {{"Gaze", {{DogMapController::dogSelected}}, {}, 0.3}}}, gaze}};
}

static AnimatorTable ShowingTable() {
    using enum AnimatorTable::Kind;
    using namespace params;
    using Map = DogMapController;
    auto eyes = BlinkLayer();
    eyes.states.insert(eyes.states.begin(),
                       Waiting({.name = "Begin", .seconds = 1}, blinkOffsetInAdoptionPanel, "Open"));
    AnimatorTable table{{{std::string(DogSkeleton::pace), Float}, {std::string(DogSkeleton::backwards)}},
                        {ShowingLayer(), TailLayer(), HeadLayer("Head"), GazeLayer(), std::move(eyes)}};
    auto declare = [&](AnimatorTable::Kind kind, std::initializer_list<const char*> names) {
        for (auto* name : names) table.parameters.push_back({name, kind});
    };
    declare(Int, {head, tail, blinkParameter});
    declare(Bool, {lockedDogInAdoptionPanel, adoptDog, Map::dogSelected});
    declare(Float, {idleOffsetInAdoptionPanel, sitOffsetInAdoptionPanel, blinkOffsetInAdoptionPanel});
    declare(Trigger, {onGlassAnimationTriggerForAdoption, onSitAnimationTriggerForAdoption,
                      onSmellAnimationTriggerForAdoption, Map::startParty, Map::finishParty});
    return table;
}

}    // namespace game::animations

std::shared_ptr<const engine::AnimatorTable> game::PopupDogAnimations() {
    static const auto table = std::make_shared<const AnimatorTable>(animations::ShowingTable());
    return table;
}
