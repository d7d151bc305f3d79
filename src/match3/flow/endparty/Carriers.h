#pragma once

#include "engine/base/Math.h"
#include "match3/flow/boosters/Flyer.h"

#include <functional>

namespace game {

class Match3BoardPiece;

// Flies to the cell where a party is about to put a special.
class PartyCarrier : public Flyer {
public:
    Event<Match3BoardPiece*, PartyCarrier&> OnBoardpieceReached;    // null when the board has gone meanwhile

    Vector3 fromPosition, toPosition;
    Ref<Match3BoardPiece> boardPieceToPosition;

    void Aim(Vector3 from, Match3BoardPiece& piece);
};

// The carrier of the party without coins. It flies on a curve.
class FinalPartySpawnComboTraveller : public PartyCarrier {
public:
    void Init(std::function<void()> onFinish);
};

// The carrier of the party with coins.
class FinalPartySpawnComboTileBehaviour : public PartyCarrier {
public:
    static inline Event<> OnTriggerCreated;

    void Init();
};

}    // namespace game
