#pragma once

#include <memory>

namespace game {

class NodeFSMGraph;

// What dogs do, and what follows what.
std::shared_ptr<NodeFSMGraph> BuildDogGraph();

}    // namespace game
