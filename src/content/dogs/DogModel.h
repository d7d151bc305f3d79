#pragma once

#include "content/dogs/DogLook.h"
#include "engine/scene/SceneObject.h"

#include <memory>

namespace game {

enum class DogDetail { Yard, CloseUp };

// The figure of a dog, with its `DogSkeleton`. It stands at its origin, about one unit high at size 1, and looks along its z
// axis. Its triangles are made when it is first seen, and all copies share them.
//
//     the skeleton's handles    "Crouch", "NoseHold", "Carried", "StepFrontLeft" ...
//     "Whole"
//       "Body"             with "Garment", "Tail" and "TailTip", "FrontLeft" ... "BackRight" and their "Paw…"
//         "Neck"           with "NeckZone", which holds the collar
//           "Head"         with "Ears" ("EarLeft", "EarRight"), "EyeLeft", "EyeRight", "Tongue", "MouthBone",
//                          "EyesZone" and "HeadZone"
//
// All joints are unturned while it stands. What is worn in a zone is modelled for a head or neck of radius 1.
std::unique_ptr<SceneObject> BuildDog(const DogLook& look, DogDetail detail = DogDetail::Yard);

}    // namespace game
