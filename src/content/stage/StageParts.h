#pragma once

#include "data/Engine.h"
#include "engine/motion/AnimatorTable.h"

namespace engine {
class Animator;
class Particles;
class SceneObject;
class SpriteRenderer;
}    // namespace engine

namespace game {

// What is drawn over what on a board. Tiles and their layers have 0 to 3, effects 20 to 60, the level's interface 100.
namespace order {
constexpr int ground = -100, frame = -90, treasure = -80, grass = -70, grassJoint = -60, light = -20;
constexpr int iceJoint = 10, wall = 15, arrow = 18, debris = 50, flash = 70, plusOne = 80, traveller = 200;
}    // namespace order

// How much of the screen's height the dog takes below the board. On phones it sits beside the board, where a squarish
// screen has no room.
constexpr float PartBelowBoard(float aspect) { return aspect > 1 && aspect < 1.7f ? 0.155f : 0; }

// A child, named after the picture.
SpriteRenderer& AddPicture(SceneObject& parent, const std::string& sprite, int order = 0);

// The particles of that name in catalogue/board/stage.json.
Particles& AddStageParticles(SceneObject& object, const std::string& name, int order);

// The animator of that name in catalogue/board/stage.json.
Animator& AddStageAnimator(SceneObject& object, const std::string& name);

}    // namespace game
