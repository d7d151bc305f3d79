#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

#include <functional>

namespace engine {
class Component;
}

namespace game {

class Match3BoardPiece;

// Calls its component once, when play begins on that component's board: at the start of the game, or when the level
// comes to the board.
class BoardStart {
public:
    void Await(const Component& component, std::function<void()> call);
    void Await(Match3BoardPiece& piece);    // when play begins, readies the cell for droppers and opens its portal

private:
    Connections connections;
};

}    // namespace game
