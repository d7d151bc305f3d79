#include "PartySteps.h"

#include "engine/base/Clock.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

TileList PartySteps::GetRemainingCombos() {
    TileList specials;
    if (auto* board = Match3BoardGameLogic::CurrentBoard())
        for (auto* piece : board->GetAllPieces(true))
            if (dynamic_cast<DestructibleComboTile*>(piece->Tile())) specials.emplace_back(piece->Tile());
    return specials;
}

Routine PartySteps::SetOffOneByOne(Component* source, TileList specials, float pause) {
    for (auto& tile : specials) {
        if (!tile || tile->isBeingDestroyed || tile->isTileCombining) continue;
        StabilityChecker::Instance()->BeginWork();
        tile->DestroyTile(source, true, true);
        if (pause > 0) co_await Seconds{pause};
    }
}

Routine PartySteps::RepeatWhileCombosRemain(std::function<Routine()> pass) {
    constexpr double mostSeconds = 20;
    double start = The<Clock>().Now();
    while (!GetRemainingCombos().empty() && The<Clock>().Now() - start < mostSeconds) co_await pass();
}

Routine PartySteps::DisableCombosAfter(float seconds) {
    Ref board = Match3BoardGameLogic::CurrentBoard();
    co_await Seconds{seconds};
    if (auto* switches = board ? board->ConfigLevel() : nullptr) switches->CombosEnabled = false;
}

bool PartySteps::CanTakeSpecial(const Match3BoardPiece* piece) {
    return piece && piece->allowTileDestroy && piece->Tile() && !piece->Tile()->isBeingDestroyed;
}

}    // namespace game
