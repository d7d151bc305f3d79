#include "LineDestroyElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/tiles/ITileBlocker.h"
#include "match3/presentation/effects/shapes/Sweeps.h"

namespace game {

static bool StopsLine(const Match3BoardPiece* piece) {
    auto* blocker = piece && piece->Tile() ? piece->Tile()->Host().Find<ITileBlocker>() : nullptr;
    return !piece || (blocker && blocker->BlockTriggers);
}

void LineDestroyElementEffect::Init(const TileList& tilesList) {
    AbstractDestroyElementEffect::Init(tilesList);
    sweep.clear();
    Host().Position(Host().Position() - Vector3{0, 0, 5});
}

BoardCoord LineDestroyElementEffect::Way() const { return destroyRow ? sweeps::rightwards : sweeps::upwards; }

int LineDestroyElementEffect::Reach(BoardCoord way) const {
    auto& board = *Origin()->Board;
    int cells = 0;
    for (auto at = Origin()->boardPosition + way; board.IsValidCoord(at.Row, at.Col) && !StopsLine(board[at]);
         at = at + way)
        ++cells;
    return cells;
}

void LineDestroyElementEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    AddPieceToList(*origin);
    BoardCoord onwards{destroyRow ? 0 : 1, destroyRow ? 1 : 0};
    for (auto way : {BoardCoord() - onwards, onwards}) {
        auto at = origin->boardPosition;
        for (int left = Reach(way); left > 0; --left) AddPieceToList(*(*origin->Board)[at = at + way]);
    }
}

void LineDestroyElementEffect::AddPieceToList(Match3BoardPiece& piece) {
    if (!piece.IsEmpty() && piece.boardPieceType != BoardPieceType::EMPTY) Affect(&piece);
}

void LineDestroyElementEffect::SortAffectedElements() {
    if (AffectedElements.empty()) return;
    sweep = sweeps::Outwards(*Origin()->Board, Origin()->boardPosition, Way(), AffectedElements);
    sweep.insert(sweep.begin(), BoardElement);
}

Routine LineDestroyElementEffect::DestroyAffectedElementsDelayed() {
    for (std::size_t last = 0; !sweep.empty() && last <= sweep.size(); last += 2) {
        if (last > 0) DestroyEntry(sweep, last - 1);
        DestroyEntry(sweep, last);
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }
    FinishDestruction();
}

Routine LineDestroyElementEffect::ShockwaveAffectedElementsDelayed() {
    auto across = destroyRow ? sweeps::upwards : sweeps::rightwards;
    for (std::size_t i = 0; i < sweep.size(); ++i) {
        if (sweep[i])
            for (auto& beside : sweeps::InLineWith(*sweep[i], across, NeigbourElements))
                ShockwaveAffectedElement(*beside);
        if (i % 2 == 1) co_await Seconds{delayBetweenDestroyAffectedElements};
    }
}

}    // namespace game
