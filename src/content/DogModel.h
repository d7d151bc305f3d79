#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/base/Record.h"
#include "engine/motion/AnimatorTable.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {

enum class DogEars { Floppy, Pointed, Folded };
enum class DogTail { Long, Curled, Stub };

// What tells one breed from another. Lengths and widths are parts of an ordinary dog's; places without a colour of
// their own have that of the coat.
struct DogLook {
    float size = 1;
    float body = 1;    // its length
    float bulk = 1;    // how stout it is
    float legs = 1;
    float head = 1;
    float muzzle = 1;    // its length
    float jowls = 1;     // how wide the muzzle is
    float fluff = 0;     // 1 is a ball of wool
    DogEars ears = DogEars::Floppy;
    float earLength = 1;
    DogTail tail = DogTail::Long;

    Colour coat = Colour::Hex(0xf0b04e);
    std::optional<Colour> face;        // muzzle and blaze
    std::optional<Colour> mask;        // around the eyes and over the forehead
    std::optional<Colour> eyePatch;    // around one eye
    std::optional<Colour> brows;       // two dots above the eyes
    std::optional<Colour> chest;       // with the belly
    std::optional<Colour> saddle;      // over the back
    std::optional<Colour> socks;
    std::optional<Colour> earColour;
    std::optional<Colour> tailTip;
    Colour eyes = Colour::Hex(0x3a2013);
    Colour collar = Colour::Hex(0xe2483d);

    static constexpr auto Fields() {
        return std::tuple(
            Field("size", &DogLook::size), Field("body", &DogLook::body), Field("bulk", &DogLook::bulk),
            Field("legs", &DogLook::legs), Field("head", &DogLook::head), Field("muzzle", &DogLook::muzzle),
            Field("jowls", &DogLook::jowls), Field("fluff", &DogLook::fluff), Field("ears", &DogLook::ears),
            Field("earLength", &DogLook::earLength), Field("tail", &DogLook::tail), Field("coat", &DogLook::coat),
            Field("face", &DogLook::face), Field("mask", &DogLook::mask), Field("eyePatch", &DogLook::eyePatch),
            Field("brows", &DogLook::brows), Field("chest", &DogLook::chest), Field("saddle", &DogLook::saddle),
            Field("socks", &DogLook::socks), Field("earColour", &DogLook::earColour),
            Field("tailTip", &DogLook::tailTip), Field("eyes", &DogLook::eyes), Field("collar", &DogLook::collar));
    }
};

// The template of a dog. It stands at its origin, about one unit high, and looks along its z axis.
//
// Its joints are objects of these names, all unturned while it stands: "Body" (with everything above the paws),
// "Neck", "Head", "EarLeft", "EarRight", "EyeLeft", "EyeRight", "FrontLeft", "FrontRight", "BackLeft", "BackRight",
// "Tail", "TailTip" and "Tongue" (hidden at first).
std::unique_ptr<SceneObject> BuildDog(const DogLook& look);

// The pose of an animator's state in which the dog sits.
std::vector<AnimatorTable::Track> SittingDog();

}    // namespace game
