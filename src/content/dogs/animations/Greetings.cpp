#include "Repertoire.h"

#include "content/dogs/animations/DogAnimations.h"

// What two dogs do that stand face to face.
namespace game::animations {

void AddGreetings(Repertoire& dog) {
    constexpr double seconds = 3.2;
    int number = 0;
    auto add = [&](const std::string& name, Clip active, Clip passive) {
        ++number;
        for (bool isActive : {true, false}) {
            std::vector<BehaviourPattern> behaviours{InLoopOutBehaviour(false, true)};
            if (isActive) behaviours.push_back(ReactionStateMachine(DogReactionType::Happy));
            if (number == 1 && isActive) behaviours.push_back(InteractionSourceStateMachine());
            if (number == 1 && !isActive) behaviours.push_back(InteractionTargetStateMachine());
            auto& clip = isActive ? active : passive;
            dog.AddAct(clip.Hold(seconds - clip.Seconds()).State(name + (isActive ? "" : "Back")),
                       {Is(params::dogInteraction, number), Is(params::activeDogInDogInteraction, isActive)},
                       std::move(behaviours));
        }
    };
    const DogPose close = NoseAt(greetingDistance / 2), apart = NoseAt(greetingDistance / 2 - 0.18f),
                  glad = apart + panting;
    const DogPose whiff{.head = {3}}, wiggle{.trunk = {0, 0, 6}, .head = {0, 0, -10}};
    const DogPose cheek =
        NoseAt(greetingDistance / 2 + 0.1f) + DogPose{.neck = {0, 24, 0}, .head = {0, 0, 14}, .lids = 1};
    const DogPose bow = apart + bowing + panting, hop = glad + Lifted(0.3f) + flying * 0.5f,
                  reared = close + upright + panting + DogPose{.place = {0, 0, 0.12f}};
    const DogPose seated = apart + sitting;

    auto nosing = Clip()
                      .To(0.5, close)
                      .Shake(4, 0.1, close, whiff)
                      .To(0.4, cheek)
                      .Shake(2, 0.22, cheek, whiff * 2)
                      .To(0.5, standing);
    add("Noses", nosing, nosing);
    add("Bow",
        Clip().To(0.35, bow).Shake(4, 0.13, bow, wiggle).To(0.3, glad).Between(2, 0.2, hop, glad).To(0.4, standing),
        Clip().To(0.4, apart + curious).Hold(0.7).To(0.35, bow).Shake(4, 0.13, bow, wiggle).To(0.4, standing));
    auto clapping = Clip()
                        .To(0.4, apart + crouching)
                        .To(0.4, reared)
                        .Between(3, 0.24, reared + pawUp * 0.6f, reared)
                        .To(0.45, glad)
                        .To(0.4, standing);
    add("HighFive", clapping, clapping);
    add("Hop", Clip().To(0.3, apart + crouching).Between(5, 0.22, hop, apart + crouching).To(0.4, standing),
        Clip().To(0.52, apart + crouching).Between(5, 0.22, hop, apart + crouching).To(0.4, standing));
    add("ShowOff",
        Clip().To(0.3, glad).To(1.6, glad + Turned(720)).To(0.3, bow + Turned(720)).Hold(0.5).To(0.4, Turned(720)),
        Clip()
            .To(0.45, seated)
            .Shake(2, 0.4, seated, curious)
            .To(0.3, seated + panting + pawUp)
            .Hold(0.3)
            .To(0.4, standing));
    add("Tickle",
        Clip()
            .To(0.8, apart + curious)
            .To(0.4, close + noseDown * 0.6f)
            .Shake(5, 0.11, close + noseDown * 0.6f, whiff)
            .To(0.4, glad)
            .To(0.4, standing),
        Clip()
            .To(0.4, apart + lying)
            .To(0.45, apart + bellyUp)
            .Shake(4, 0.18, apart + bellyUp, wiggle * 2)
            .To(0.45, apart + lying)
            .To(0.4, standing));
}

}    // namespace game::animations
