#include "Repertoire.h"

#include "content/products/DogPlay.h"

// What a dog does while a product carries it. Its steps come from the way that it is carried.
namespace game::animations {

static Clip& Leap(Clip& clip, double leaves, double lands, const DogPose& inAir = flying) {
    return clip.Until(leaves, crouching * 1.3f + airborne)
        .To(0.14, inAir)
        .Until(lands - 0.12, inAir)
        .Until(lands + 0.04, crouching + airborne);
}

static void AddStay(Repertoire& dog, DogPlay kind, const std::string& name, const DogPose& settled, const Clip& stay,
                    bool sleeps = false) {
    using namespace play;
    Clip in, out(settled);
    if (kind == DogPlay::Shelter) {
        in.To(0.25, ducking).Until(hasTurned, ducking);
        out.To(0.4, ducking).Until(landsOut, ducking);
    } else {
        Leap(in, leapsIn, landsIn).To(0.2, standing).Until(hasTurned, standing);
        Leap(out.To(0.35, standing), leapsOut, landsOut);
    }
    dog.Begin(name + "In", {Is(params::circuitObject, kind)});
    dog.AddPhase(in.Until(getsIn, settled).State(name + "In"), {InLoopOutBehaviour(false, false)}, name);
    auto& loop = dog.AddPhase(Looping(stay.State(name)), {InLoopOutBehaviour(true, false)});
    loop.transitions.push_back({name + "Out", {{params::exitLoop}}, {}, 0.25});
    if (sleeps)
        loop.behaviours.insert(loop.behaviours.end(),
                               {ReactionStateMachine(DogReactionType::Sleep), ChangeLayerStateMachine("Tail", 0)});
    else loop.behaviours.push_back(EnableTailAnimStateMachine());
    dog.AddPhase(out.Until(getsOut, standing).State(name + "Out"), {InLoopOutBehaviour(false, true)});
}

static void AddStays(Repertoire& dog) {
    auto sleeping = [](const DogPose& pose) {
        return Clip(pose).Between(1, 1.2, pose + DogPose{.chest = -0.08f, .neck = {-2}}, pose);
    };
    const DogPose inDoorway = lying + DogPose{.neck = {34}, .head = {-28, 0, 8}, .lids = 1};
    const DogPose lounging = lying + panting + airborne,
                  soaking = DogPose{.hips = 0.5f, .head = {-14}} + blissful + airborne;
    const DogPose under = DogPose{.hips = -0.6f, .chest = 1, .place = {0, -0.12f, 0}, .neck = {55}} + airborne;
    const DogPose surfacing = flying + Lifted(0.4f) + DogPose{.turn = {-30}};

    AddStay(dog, DogPlay::Nap, "Nap", lying + dozing, sleeping(lying + dozing), true);
    AddStay(dog, DogPlay::Shelter, "Shelter", inDoorway, sleeping(inDoorway), true);
    AddStay(dog, DogPlay::Swing, "Swing", lounging,
            Clip(lounging).Shake(1, 0.9, lounging + blissful, curious * 0.6f).To(0.8, lounging));
    AddStay(dog, DogPlay::Dive, "Dive", panting,
            Clip(panting)
                .To(0.35, under)
                .Shake(4, 0.14, under, {.trunk = {0, 0, 9}})
                .To(0.3, surfacing)
                .To(0.3, crouching + panting)
                .To(0.9, panting + Turned(200))
                .Shake(2, 0.1, panting + Turned(200), curious)
                .To(0.8, panting));
    AddStay(
        dog, DogPlay::Bathe, "Bathe", soaking,
        Clip(soaking)
            .Shake(1, 1.2, soaking, curious * 0.5f)
            .To(0.5, panting + airborne)
            .Between(3, 0.16, panting + airborne + pawUp, panting + airborne + DogPose{.frontLeft = pawUp.frontRight})
            .To(0.8, soaking));
    AddStay(dog, DogPlay::Dance, "Dance", upright + panting, Dancing());
}

static void AddCourses(Repertoire& dog) {
    using namespace play;
    auto add = [&](DogPlay kind, std::string name, const Clip& clip) {
        dog.AddAct(clip.State(std::move(name)), {Is(params::circuitObject, kind)}, {InLoopOutBehaviour(false, true)});
    };
    const DogPose slim = flying + DogPose{.hips = 0.8f, .chest = 0.8f, .neck = {48}, .head = {-42}, .ears = -25};
    const DogPose careful = crouching * 0.6f + DogPose{.neck = {14}, .ears = 16}, eager = crouching * 0.5f + panting;
    const DogPose sliding = lying + DogPose{.head = {-10}, .ears = 55, .tongue = 1.3f, .carried = 1};
    Clip leap;
    add(DogPlay::Jump, "TireJump", Leap(leap, leaps, lands, slim).Until(jump, standing));
    add(DogPlay::Crawl, "Crawl", Clip().To(0.25, ducking).Until(crawl - 0.25, ducking).Until(crawl, standing));
    add(DogPlay::Balance, "Balance",
        Clip()
            .To(0.3, careful)
            .To(0.8, careful)
            .Shake(2, 0.18, careful, {.turn = {0, 0, 7}, .head = {0, 0, -12}})
            .To(0.3, panting)
            .Until(balance, standing));
    add(DogPlay::Weave, "Weave", Clip().To(0.25, eager).Until(weave - 0.25, eager).Until(weave, standing));
    add(DogPlay::Slide, "Slide",
        Clip()
            .Until(hasClimbed, eager)
            .Until(slides, sliding)
            .Until(hasSlid, sliding)
            .To(0.25, crouching + panting)
            .Until(slide, standing));
}

// Crawling through and jumping over things under the dog's own power.
static void AddCrossings(Repertoire& dog) {
    using namespace params;
    dog.Begin(tunelMove, {{creep}});
    dog.Add(Looping(Clip(ducking).Hold(1).State(tunelMove))).transitions = {{stateStand, {Is(creep, false)}, {}, 0.2}};
    dog.Begin(jump, {Is(jump, 1)});
    dog.Add(Clip(crouching).To(0.35, flying + Lifted(0.55f) + DogPose{.ears = -50}).To(0.35, crouching).State(jump))
        .transitions = {AtEnd(jumpOutBlend)};
    dog.Add(Clip(crouching).To(0.2, standing).State(jumpOutBlend)).transitions = {AtEnd(stateStand)};
}

void AddRides(Repertoire& dog) {
    AddStays(dog);
    AddCourses(dog);
    AddCrossings(dog);
}

}    // namespace game::animations
