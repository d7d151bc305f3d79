#pragma once

namespace game {

// The templates of what is seen around the dogs: "dogs/NameBalloon", "dogs/ThoughtBalloon", "dogs/reactions/…" and
// "dogs/MoveToPoint".
void RegisterDogSigns();

}    // namespace game
