#include "Repertoire.h"

// Sitting, lying and sleeping, and what a dog does between two plans.
namespace game::animations {

static Clip Breathing(const DogPose& pose, double seconds) {
    return Clip(pose).Between(1, seconds / 2, pose + DogPose{.chest = -0.05f, .neck = {-2}}, pose);
}

static void AddPoses(Repertoire& dog) {
    using namespace params;
    using enum AnimatorState;
    using Info = DogAnimatorInfoSetterStateMachine;
    auto to = [](const char* state, int value, double seconds) {
        return AnimatorTable::Transition{state, {Is(dogStopState, value)}, {}, seconds};
    };
    auto add = [&](State state, std::vector<AnimatorTable::Transition> ways, std::vector<BehaviourPattern> behaviours) {
        state.transitions = std::move(ways);
        state.behaviours = std::move(behaviours);
        dog.Add(std::move(state));
    };
    const DogPose halfDown = lying + DogPose{.hips = -0.6f},
                  yawning{.neck = {-12}, .head = {-22}, .lids = 1, .tongue = 1.3f};

    dog.Begin("SitDown", {Is(dogStopState, dogSitStateValue)});
    dog.Begin("LieDown", {{dogStopState, AnimatorTable::Is::Greater, dogSitStateValue}});
    add(Clip().To(0.35, sitting + DogPose{.head = {8}, .ears = 14}).To(0.15, sitting).State("SitDown"), {AtEnd("Sit")},
        {Info(IdleToSit)});
    add(Clip().To(0.35, halfDown).To(0.3, lying).State("LieDown"), {AtEnd("Lie")}, {Info(IdleToLie)});
    add(Looping(Breathing(sitting, 2).State("Sit")),
        {to("StandUp", dogStandStateValue, 0.2), to("Lie", dogLieStateValue, 0.5), to("Lie", dogSleepStateValue, 0.5)},
        {Info(Sit), EnableHeadAnimStateMachine(), EnableTailAnimStateMachine()});
    add(Looping(Breathing(lying, 2.4).State("Lie")),
        {to("StandUp", dogStandStateValue, 0.25), to("Sit", dogSitStateValue, 0.5),
         to("Yawn", dogSleepStateValue, 0.2)},
        {Info(Lie), EnableHeadAnimStateMachine()});
    add(Clip(lying).To(0.5, lying + yawning).Hold(0.4).To(0.9, lying + dozing).State("Yawn"),
        {to("StandUp", dogStandStateValue, 0.25), AtEnd("Sleep")}, {Info(LieToSleep)});
    add(Looping(Breathing(lying + dozing, 3.2).State("Sleep")),
        {to("StandUp", dogStandStateValue, 0.3), to("Lie", dogSitStateValue, 0.5), to("Lie", dogLieStateValue, 0.5)},
        {Info(Sleep), ReactionStateMachine(DogReactionType::Sleep), ChangeLayerStateMachine("Tail", 0)});
    add(Clip(crouching).Hold(0.15).To(0.15, standing).State("StandUp"), {AtEnd(stateStand)}, {Info(LieToIdle)});
}

static void AddBreaks(Repertoire& dog) {
    const DogPose itching =
        sitting + DogPose{.backRight = {0.45f, 1.1f, 0.35f}, .neck = {14, 22, -22}, .head = {0, 0, -14}, .lids = 0.8f};
    const DogPose wet{.trunk = {0, 0, 9}, .neck = {0, 0, -14}, .head = {0, 12, -24}, .ears = 25, .tail = {0, 0, 30}};
    const DogPose stretched = bowing + DogPose{.head = {-14}, .lids = 1, .tongue = 1.2f};
    const DogPose arched{
        .hips = 0.45f, .chest = -0.2f, .backLeft = {0, 0, -0.8f}, .backRight = {0, 0.2f, -1}, .head = {-18}, .lids = 1};
    const DogPose hunting{.neck = {12, 45, 0}, .head = {0, 35, -10}, .tail = {-20, 0, -45}, .tongue = 1};
    const DogPose kicking{.frontLeft = {0, 0.2f, 0.3f},
                          .frontRight = {0, -0.1f, -0.3f},
                          .backLeft = {0, 0, -0.3f},
                          .backRight = {0, 0, 0.3f},
                          .trunk = {0, 0, 14}};
    const DogPose woof{.chest = -0.2f, .place = {0, 0.03f, 0}, .neck = {-8}, .head = {-20}, .ears = 30, .tongue = 0.7f};

    std::vector<State> breaks{
        Clip()
            .To(0.4, sitting)
            .To(0.25, itching)
            .Shake(7, 0.08, itching, {.backRight = {0, 0.2f, 0.15f}, .ears = 8})
            .To(0.3, sitting)
            .To(0.4, standing)
            .State("Scratch"),
        Clip()
            .To(0.2, crouching * 0.5f)
            .Shake(6, 0.075, crouching * 0.5f + blissful + DogPose{.ears = 30}, wet)
            .To(0.25, standing)
            .State("ShakeOff"),
        Clip().To(0.6, stretched).Hold(0.7).To(0.6, arched).Hold(0.5).To(0.4, standing).State("Stretch"),
        Clip()
            .To(0.3, hunting)
            .To(2, hunting + Turned(720))
            .Shake(2, 0.2, Turned(720) + panting, curious * 0.6f)
            .To(0.2, Turned(720))
            .State("ChaseTail"),
        Clip()
            .To(0.4, lying)
            .To(0.45, bellyUp)
            .Shake(4, 0.22, bellyUp, kicking)
            .To(0.45, lying)
            .To(0.4, standing)
            .State("RollOver"),
        Clip()
            .To(0.25, crouching * 0.4f)
            .Between(2, 0.13, woof, crouching * 0.3f)
            .Hold(0.4)
            .To(0.12, woof)
            .To(0.3, standing)
            .State("Bark")};

    dog.layer.machines.push_back(
        {.name = "Breaks", .behaviours = {BreakStateMachine(static_cast<int>(breaks.size()))}});
    for (int number = 0; auto& state : breaks)
        dog.AddAct(std::move(state), {Is(params::breaking, ++number)}).machine = "Breaks";
}

void AddRests(Repertoire& dog) {
    AddPoses(dog);
    AddBreaks(dog);
}

}    // namespace game::animations
