#include "Repertoire.h"

#include "content/dogs/animations/DogAnimations.h"
#include "content/products/DogPlay.h"

// What a dog does while it stands at a product.
namespace game::animations {

static Clip Sniffing() {
    const DogPose low = noseDown * 0.8f + NoseAt(0.6f), high = DogPose{.head = {-16}} + NoseAt(0.6f);
    const DogPose whiff{.head = {3}}, aside{.neck = {0, 18, 0}};
    return Clip()
        .To(0.45, low + aside)
        .Shake(3, 0.09, low + aside, whiff)
        .To(0.4, low + aside * -1)
        .Shake(3, 0.09, low + aside * -1, whiff)
        .To(0.45, high)
        .Shake(3, 0.09, high + blissful, whiff)
        .To(0.1, high + DogPose{.head = {30}, .ears = 35, .lids = 1})
        .To(0.5, standing);
}

static Clip Peeing() {
    const DogPose low = noseDown * 0.8f + NoseAt(0.6f), beside = Turned(-85);
    const DogPose lifted =
        beside + DogPose{.backRight = {0.9f, 0.9f, -0.2f}, .trunk = {0, 0, 10}, .head = {-12, -25, -10}, .lids = 0.7f};
    const DogPose scraping{.backLeft = {0, 0.3f, -0.9f}}, other{.backRight = {0, 0.3f, -0.9f}};
    return Clip()
        .To(0.4, low)
        .Shake(3, 0.09, low, {.head = {3}})
        .To(0.6, beside)
        .To(0.3, lifted)
        .Hold(1.3)
        .To(0.3, beside)
        .Between(2, 0.14, beside + scraping, beside + other)
        .To(0.5, standing);
}

// It tosses the ball with its nose, three times, and lets it bounce out.
static Clip Fetching() {
    const DogPose near = NoseAt(play::toyDistance - play::ballRadius * 0.7f), under = near + bowing + panting;
    const DogPose tossing = near + DogPose{.chest = -0.5f, .neck = {-16}, .head = {-26}, .tongue = 1} + Lifted(0.1f);
    auto ball = [](float height) {
        return DogPose{.toy = {0, play::ballRadius + height, play::toyDistance - greetingDistance}};
    };
    Clip clip(ball(0));
    clip.To(0.4, under + ball(0))
        .Call("WeightTo1")
        .Shake(2, 0.13, under + ball(0), {.trunk = {0, 0, 5}})
        .To(0.1, under + ball(0));
    for (float height : {1.1f, 1.5f, 1.9f})
        clip.To(0.2, tossing + ball(height * 0.72f))
            .To(0.2, tossing + Lifted(0.12f) + ball(height))
            .To(0.2, near + panting + ball(height * 0.72f))
            .To(0.18, under + ball(0))
            .To(0.14, under + ball(0.25f))
            .To(0.14, under + ball(0));
    return clip.To(0.1, under + ball(0)).Call("WeightTo0").To(0.5, ball(0)).Flowing();
}

static Clip Tugging() {
    const DogPose down = noseDown + NoseAt(play::toyDistance + 0.1f);
    const DogPose pulling = DogPose{.hips = 0.25f, .chest = 0.35f, .neck = {10}, .lids = 0.5f} + NoseAt(0.55f),
                  proud = DogPose{.head = {-12}} + NoseAt(0.7f);
    const DogPose worry{.neck = {0, 16, 0}, .head = {0, 16, 12}, .ears = 20};
    return Clip()
        .To(0.45, down)
        .Call("WeightTo1")
        .Hold(0.2)
        .To(0.45, pulling)
        .Shake(4, 0.13, pulling, worry)
        .To(0.3, proud)
        .Between(2, 0.2, proud + Lifted(0.14f), proud)
        .Shake(3, 0.13, pulling, worry)
        .To(0.5, down)
        .Call("WeightTo0")
        .Hold(0.25)
        .To(0.4, standing);
}

static Clip Feeding(const DogPose& down, const DogPose& bite, double seconds) {
    const DogPose licking = NoseAt(down.nose - 0.15f) + panting + blissful;
    Clip clip;
    for (int helping = 0; helping < 2; ++helping)
        clip.To(0.5, down)
            .Between(static_cast<int>(0.8 / seconds), seconds, down + bite, down)
            .To(0.4, licking)
            .Shake(2, 0.13, licking, {.head = {0, 0, 5}, .tongue = 0.3f});
    return clip.To(0.4, standing);
}

static Clip Eating() {
    return Feeding(noseDown + NoseAt(0.9f), {.neck = {6}, .head = {5}, .ears = 8, .lids = 0.6f}, 0.16);
}

static Clip Digging() {
    const DogPose down = DogPose{.hips = -0.1f, .chest = 0.45f, .neck = {14}, .head = {14}} + NoseAt(0.88f);
    const DogPose paws{.frontLeft = {0, 0.25f, 0.6f}, .frontRight = {0, -0.25f, -0.6f}, .trunk = {0, 0, 3}, .ears = 9};
    const DogPose scratching = down + DogPose{.frontLeft = {0, 0.25f, 0.35f}, .frontRight = {0, 0.25f, 0.35f}},
                  looking = noseDown + NoseAt(0.85f);
    return Clip()
        .To(0.45, down)
        .Shake(6, 0.1, scratching, paws)
        .To(0.3, looking)
        .Shake(2, 0.1, looking, {.head = {3}})
        .To(0.2, down)
        .Shake(6, 0.085, scratching, paws)
        .To(0.4, panting + NoseAt(0.7f))
        .Hold(0.4)
        .To(0.3, standing);
}

// At the treat machine: the pedal is to the dog's left, and the treat falls in front of the dog.
static Clip Pressing() {
    const DogPose there{.place = {-0.3f, 0, 0.12f}, .turn = {0, -35, 0}, .head = {10}};
    const DogPose raised = there + DogPose{.frontLeft = {0, 0.9f, 0.8f}},
                  pressed = there + DogPose{.chest = 0.2f, .frontLeft = {0, 0.3f, 0.9f}};
    const DogPose down = noseDown * 0.9f + NoseAt(0.62f);
    return Clip()
        .To(0.6, there)
        .To(0.6, raised)
        .To(0.3, pressed)
        .To(0.4, raised + curious)
        .Hold(0.5)
        .To(0.3, pressed)
        .To(0.3, there)
        .To(0.5, down)
        .Between(4, 0.15, down + DogPose{.neck = {6}, .lids = 0.6f}, down)
        .To(0.4, panting)
        .To(0.3, standing);
}

// It blows on the embers, starts back from the flames, and howls.
static Clip Camping() {
    const DogPose blowing = bowing + NoseAt(0.65f), warm = sitting + NoseAt(0.4f);
    const DogPose howling = warm + DogPose{.neck = {-16}, .head = {-34}, .ears = -10, .lids = 1};
    return Clip()
        .To(0.5, blowing)
        .Between(2, 0.25, blowing + DogPose{.neck = {12}, .lids = 1}, blowing)
        .Call("FirecampStart")
        .To(0.2, NoseAt(0.45f) + Lifted(0.25f) + airborne)
        .To(0.2, NoseAt(0.4f) + crouching)
        .To(0.5, warm)
        .Shake(2, 0.7, warm + panting, curious * 0.5f)
        .To(0.5, howling)
        .Shake(4, 0.2, howling, {.head = {2, 0, 3}})
        .To(0.5, warm)
        .Hold(1)
        .Call("FirecampStart")
        .To(0.5, standing);
}

void AddPlays(Repertoire& dog) {
    using enum DogPlay;
    auto add = [&](DogPlay play, std::string name, const Clip& clip, InteractionConstraint bone = {}) {
        std::vector<BehaviourPattern> behaviours{DogObjectInteractionAnimationStateMachine(0.18f, bone),
                                                 DogAnimatorInfoSetterStateMachine(AnimatorState::Toys)};
        if (play == Eat || play == Press) behaviours.push_back(ReactionStateMachine(DogReactionType::Happy));
        dog.AddAct(clip.State(std::move(name)), {Is(params::objectNumber, play)}, std::move(behaviours));
    };
    constexpr DogPose lick{.head = {4}, .lids = 0.5f, .tongue = 1.3f};
    add(Pee, "Pee", Peeing());
    add(Sniff, "Sniff", Sniffing());
    add(Fetch, "Fetch", Fetching(), InteractionConstraint::ToyBone);
    add(Tug, "Tug", Tugging(), InteractionConstraint::MouthBone);
    add(Eat, "Eat", Eating());
    add(Drink, "Drink", Feeding(noseDown + NoseAt(0.9f), lick, 0.11));
    add(Lap, "Lap", Feeding(DogPose{.chest = -0.6f, .neck = {14}, .head = {14}} + NoseAt(0.76f), lick, 0.11));
    add(Dig, "Dig", Digging());
    add(Press, "Press", Pressing());
    add(Campfire, "Campfire", Camping());

    const DogPose gnawing = lying + DogPose{.neck = {22}, .head = {6, 0, 16}, .lids = 0.6f};
    dog.AddAct(Eating().State("Snack"), {{"Eat"}}, {DogInteractableDogStateMachine(DogInteractableAction::Eat)});
    dog.AddAct(Clip().To(0.5, gnawing).Shake(8, 0.15, gnawing, {.head = {5, 4, 0}}).To(0.5, standing).State("Chew"),
               {{"Chew"}}, {DogInteractableDogStateMachine(DogInteractableAction::Chew)});
}

}    // namespace game::animations
