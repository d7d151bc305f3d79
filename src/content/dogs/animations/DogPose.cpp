#include "DogPose.h"

namespace game::animations {

static constexpr std::array numbersOfPose{&DogPose::hips, &DogPose::chest,  &DogPose::hindLegs, &DogPose::ears,
                                          &DogPose::lids, &DogPose::tongue, &DogPose::nose,     &DogPose::carried};
static constexpr std::array vectorsOfPose{
    &DogPose::frontLeft, &DogPose::frontRight, &DogPose::backLeft, &DogPose::backRight, &DogPose::place, &DogPose::turn,
    &DogPose::trunk,     &DogPose::neck,       &DogPose::head,     &DogPose::tail,      &DogPose::toy};

DogPose operator+(DogPose a, const DogPose& b) {
    for (auto number : numbersOfPose) a.*number += b.*number;
    for (auto vector : vectorsOfPose) a.*vector += b.*vector;
    return a;
}

DogPose operator*(DogPose pose, float part) {
    for (auto number : numbersOfPose) pose.*number *= part;
    for (auto vector : vectorsOfPose) pose.*vector *= part;
    return pose;
}

Clip& Clip::To(double seconds, const DogPose& pose) {
    keys.push_back({Seconds() + seconds, pose});
    return *this;
}

Clip& Clip::Between(int times, double seconds, const DogPose& one, const DogPose& other) {
    for (int i = 0; i < times; ++i) To(seconds, one).To(seconds, other);
    return *this;
}

Clip& Clip::Shake(int times, double seconds, const DogPose& middle, const DogPose& swing) {
    return Between(times, seconds, middle + swing, middle + swing * -1);
}

Clip& Clip::Call(std::string event) {
    events.push_back({Seconds(), std::move(event)});
    return *this;
}

Clip& Clip::With(const DogPose& more) {
    for (auto& key : keys) key.pose = key.pose + more;
    return *this;
}

Clip& Clip::Flowing() {
    flows = true;
    return *this;
}

AnimatorTable::State Clip::Made(std::string name, bool isWhole) const {
    using enum AnimatorTable::Property;
    using Pose = const DogPose&;
    AnimatorTable::State state{.name = std::move(name), .seconds = Seconds(), .events = events};
    auto add = [&](const char* child, AnimatorTable::Property property, auto valueOf, bool adds = true) {
        AnimatorTable::Track track{child, property, {}, flows, adds};
        for (auto& key : keys) track.keys.push_back({key.time, std::invoke(valueOf, key.pose)});
        Vector3 first = track.keys.front().value;
        if (std::ranges::all_of(track.keys, [&](auto& key) { return key.value == first; })) {
            if (!isWhole && first == std::invoke(valueOf, standing)) return;
            track.keys.resize(1);
        }
        state.pose.push_back(std::move(track));
    };
    add("Crouch", Position, [](Pose pose) { return Vector3{pose.hips, pose.chest}; });
    add("NoseHold", Position, [](Pose pose) { return Vector3{pose.nose > 0 ? 1.0f : 0, 0, pose.nose}; });
    add("Carried", Position, [](Pose pose) { return Vector3{pose.carried}; });
    add("StepFrontLeft", Position, &DogPose::frontLeft);
    add("StepFrontRight", Position, &DogPose::frontRight);
    add("StepBackLeft", Position, &DogPose::backLeft);
    add("StepBackRight", Position, &DogPose::backRight);
    add("Whole", Position, &DogPose::place);
    add("Whole", Rotation, &DogPose::turn);
    add("Body", Rotation, &DogPose::trunk);
    for (auto* leg : {"BackLeft", "BackRight"}) add(leg, Rotation, [](Pose pose) { return Vector3{pose.hindLegs}; });
    add("Neck", Rotation, &DogPose::neck);
    add("Head", Rotation, &DogPose::head);
    add("EarLeft", Rotation, [](Pose pose) { return Vector3{0, 0, -pose.ears}; });
    add("EarRight", Rotation, [](Pose pose) { return Vector3{0, 0, pose.ears}; });
    add("Tail", Rotation, &DogPose::tail);
    add("TailTip", Rotation, [](Pose pose) { return Vector3{0, 0, pose.tail.z * 0.6f}; });
    for (auto* eye : {"EyeLeft", "EyeRight"})
        add(eye, Scale, [](Pose pose) { return Vector3{1, 1 - 0.84f * std::min(pose.lids, 1.0f), 1}; });
    add(
        "Tongue", Scale, [](Pose pose) { return Vector3{std::min(pose.tongue, 1.0f), pose.tongue, pose.tongue}; },
        false);
    add("ToyBone", Position, &DogPose::toy);
    return state;
}

}    // namespace game::animations
