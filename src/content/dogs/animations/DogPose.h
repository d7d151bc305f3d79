#pragma once

#include "data/Engine.h"
#include "engine/motion/AnimatorTable.h"

// The words in which the dogs' animations are written. They fit every breed: see `DogSkeleton`.
namespace game::animations {

// How a dog differs from one that stands. Poses add up. Turns are in degrees: x nods down, y turns to its right, z
// lifts its right side.
struct DogPose {
    float hips = 0, chest = 0;                             // how far they have sunk: at 1 they lie on the ground
    Vector3 frontLeft, frontRight, backLeft, backRight;    // the paws, in lengths of a leg
    Vector3 place, turn;                                   // of the whole dog
    Vector3 trunk;                                         // turns the trunk about the hips, legs included
    float hindLegs = 0;                                    // turns them back
    Vector3 neck, head;
    float ears = 0;    // lifts them sideways
    Vector3 tail;      // x raises it, z wags it
    float lids = 0;    // 1 closes the eyes
    float tongue = 0;
    float nose = 0;       // steps to where its nose is this far ahead in the yard, however long it is
    float carried = 0;    // at 1 it makes no steps when it moves
    Vector3 toy;          // the toy bone, in the yard's units

    friend DogPose operator+(DogPose a, const DogPose& b);
    friend DogPose operator*(DogPose pose, float part);
};

// Poses one after the other, each with the seconds that it takes to get there:
//
//     Clip().To(0.4, sitting).Between(3, 0.2, sitting + pawUp, sitting).Hold(1).To(0.4, standing)
class Clip {
public:
    explicit Clip(const DogPose& first = {}) : keys{{0, first}} {}

    Clip& To(double seconds, const DogPose& pose);
    Clip& Until(double time, const DogPose& pose) { return To(time - Seconds(), pose); }
    Clip& Hold(double seconds) { return To(seconds, DogPose(keys.back().pose)); }
    Clip& Between(int times, double seconds, const DogPose& one, const DogPose& other);
    Clip& Shake(int times, double seconds, const DogPose& middle, const DogPose& swing);    // to either side of it
    Clip& Call(std::string event);                                                          // at the last pose
    Clip& With(const DogPose& more);                                                        // in all its poses so far
    Clip& Flowing();                                                                        // without halts at poses

    double Seconds() const { return keys.back().time; }

    // A state that sets the whole dog, or as an overlay only what the clip changes, on top of the layers below.
    AnimatorTable::State State(std::string name) const { return Made(std::move(name), true); }
    AnimatorTable::State Overlay(std::string name) const { return Made(std::move(name), false); }

private:
    struct Key {
        double time;
        DogPose pose;
    };
    AnimatorTable::State Made(std::string name, bool isWhole) const;

    std::vector<Key> keys;
    std::vector<AnimatorTable::ClipEvent> events;
    bool flows = false;
};

// ---- Poses that many animations pass through

inline constexpr DogPose standing{};
inline constexpr DogPose sitting{
    .hips = 1, .chest = -0.3f, .backLeft = {-0.2f, 0, 0.75f}, .backRight = {0.2f, 0, 0.75f}, .tail = {-30}};
inline constexpr DogPose lying{.hips = 1,
                               .chest = 1,
                               .frontLeft = {0, 0, 0.85f},
                               .frontRight = {0, 0, 0.85f},
                               .backLeft = {-0.4f, 0, 0.4f},
                               .backRight = {0.4f, 0, 0.4f},
                               .tail = {-35}};
inline constexpr DogPose dozing{
    .neck = {36, 12, 0}, .head = {-26, 10, 14}, .tail = {-25, 0, 50}, .lids = 1};    // while lying
inline constexpr DogPose bowing{.hips = -0.1f,
                                .chest = 0.9f,
                                .frontLeft = {-0.15f, 0, 0.8f},
                                .frontRight = {0.15f, 0, 0.8f},
                                .neck = {10},
                                .head = {-18},
                                .tail = {15}};
inline constexpr DogPose crouching{.hips = 0.5f, .chest = 0.5f, .neck = {12}, .head = {-12}};
inline constexpr DogPose ducking{.hips = 0.55f, .chest = 0.7f, .neck = {48}, .head = {-42}, .ears = -12, .tail = {-45}};
inline constexpr DogPose noseDown{
    .chest = 0.6f, .frontLeft = {-0.12f}, .frontRight = {0.12f}, .neck = {42}, .head = {4}};
inline constexpr DogPose flying{.frontLeft = {0, 0.6f, 0.9f},
                                .frontRight = {0, 0.6f, 0.9f},
                                .backLeft = {0, 0.5f, -0.9f},
                                .backRight = {0, 0.5f, -0.9f},
                                .ears = 50,
                                .tail = {-30},
                                .tongue = 1,
                                .carried = 1};
inline constexpr DogPose upright{.hips = 0.1f,
                                 .frontLeft = {0, 0.3f, -0.1f},
                                 .frontRight = {0, 0.3f, -0.1f},
                                 .place = {0, 0, 0.16f},
                                 .trunk = {-66},
                                 .hindLegs = 66,
                                 .neck = {44},
                                 .head = {12},
                                 .tail = {25}};
inline constexpr DogPose bellyUp{.hips = 1,
                                 .chest = 1,
                                 .frontLeft = {0, -0.4f, 0.2f},
                                 .frontRight = {0, -0.4f, 0.2f},
                                 .backLeft = {-0.2f, -0.4f},
                                 .backRight = {0.2f, -0.4f},
                                 .trunk = {0, 0, 125},
                                 .neck = {20, 0, -60},
                                 .head = {-10, 0, -15},
                                 .tail = {-60},
                                 .tongue = 1};
inline constexpr DogPose panting{.head = {-6}, .tongue = 1};
inline constexpr DogPose blissful{.lids = 1};
inline constexpr DogPose curious{.head = {0, 0, 20}, .ears = 10};
inline constexpr DogPose pawUp{.frontRight = {0, 0.85f, 0.95f}};
inline constexpr DogPose airborne{.carried = 1};

inline DogPose NoseAt(float distance) { return {.nose = distance}; }
inline DogPose Turned(float degrees) { return {.turn = {0, degrees, 0}}; }
inline DogPose Lifted(float height) { return {.place = {0, height, 0}, .ears = 110 * height}; }

}    // namespace game::animations
