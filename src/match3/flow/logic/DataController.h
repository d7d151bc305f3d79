#pragma once

#include "data/Engine.h"

#include <string>

namespace engine {
class Sprite;
}

namespace game {

class AbstractBoardController;

// Finds by name what the boards of all levels share. What is missing is logged, and null.
namespace DataController {

AbstractBoardController* GetController(const std::string& name);    // a template; no name is no error
const Sprite* GetGizmo(const std::string& gizmo);                   // a mark that developers see on cells

}    // namespace DataController
}    // namespace game
