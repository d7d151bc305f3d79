#pragma once

#include "match3/board/Match3BoardPiece.h"
#include "match3/engine/matches/LockChecker.h"

namespace game {

// Keeps cells locked, so that no tile falls in or is spawned there, until a rule has put its new tiles into them. They
// are freed also when the rule is stopped halfway.
class HeldPieces {
public:
    using Pieces = std::vector<Ref<Match3BoardPiece>>;

    // With an owner the cells are claimed as well, unless somebody else has done so.
    explicit HeldPieces(Pieces held, Component* owner = nullptr) : pieces(std::move(held)), owner(owner) {
        for (auto& piece : pieces) {
            piece->Lock();
            if (owner) piece->Retain(owner);
        }
    }
    ~HeldPieces() {
        for (auto& piece : pieces) {
            if (!piece || !LockChecker::IsInstanceValid()) continue;
            if (owner && piece->owner == owner) piece->Release();
            piece->Unlock();
        }
    }
    HeldPieces(const HeldPieces&) = delete;
    HeldPieces& operator=(const HeldPieces&) = delete;

private:
    Pieces pieces;
    Ref<Component> owner;
};

}    // namespace game
