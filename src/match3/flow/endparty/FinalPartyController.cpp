#include "FinalPartyController.h"

#include "engine/base/Log.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/endparty/Carriers.h"
#include "match3/flow/endparty/PartySteps.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/logic/Settling.h"
#include "match3/flow/logic/TriggersInstantiationUtils.h"

namespace game {

CountedMoves* FinalPartyController::Limit() {
    return dynamic_cast<CountedMoves*>(Match3BoardGameLogic::Instance()->CurrentLoseCondition());
}

int FinalPartyController::GetRemainingMoves() const { return Limit()->MovesLeft; }

std::vector<DefaultTile*> FinalPartyController::GetAvailableComboTilesToSpawn() const {
    auto combos = Match3BoardGameLogic::CurrentBoard()->Provider->GetAvailableCombos();
    if (!allowedTileTypesToSpawn.empty())
        std::erase_if(combos,
                      [&](auto* tile) { return std::ranges::count(allowedTileTypesToSpawn, tile->TileType) == 0; });
    return combos;
}

void FinalPartyController::Play() {
    availableCombos = GetAvailableComboTilesToSpawn();
    if (!IsAllowedToPlayFinalParty()) return;
    remainingMoves = GetRemainingMoves();
    isRunning = true;
    currentSpawners = 0;
    StartRoutine(Celebrate());
}

Routine FinalPartyController::Celebrate() {
    co_await BeforeFinalPartyActions();
    co_await Seconds{delayToStart};
    co_await DestroyRemainingCombos(timeBetweenTilesDestruction);
    co_await SpawnCombosPerMove();
    while (currentSpawners > 0) co_await NextFrame{};
    co_await Seconds{1};
    co_await DestroySpawnedCombos();
    if (timeDisableCombos > 0) StartRoutine(PartySteps::DisableCombosAfter(timeDisableCombos));
    isRunning = false;
}

Routine FinalPartyController::BeforeFinalPartyActions() { co_await NextFrame{}; }

Routine FinalPartyController::DestroyRemainingCombos(float timeBetweenDestroy) {
    if (!destroyRemainingCombosBefore) co_await NextFrame{};
    if (auto remaining = PartySteps::GetRemainingCombos(); !remaining.empty()) {
        co_await PartySteps::SetOffOneByOne(this, std::move(remaining), timeBetweenDestroy);
        co_await WaitSettled(0.1f, maxPendingActionsTimeout,
                             [] { LogError("TIMEOUT Pending Actions with board unstable"); });
    }
    co_await NextFrame{};
}

Routine FinalPartyController::DestroySpawnedCombos() {
    auto pass = [this] { return DestroyRemainingCombos(timeBetweenSpawnedTilesDestruction); };
    co_await pass();
    co_await PartySteps::RepeatWhileCombosRemain(pass);
}

Routine FinalPartyController::SpawnCombosPerMove() {
    auto candidates = TriggersInstantiationUtils::CalculateCandidateBoardPieces();
    for (int i = 0; i < remainingMoves; ++i) {
        if (auto* piece = TriggersInstantiationUtils::GetRandomBoardPiece(candidates)) {
            auto& flying = Copy(*traveller, comboInitPos->Position()).Need<FinalPartySpawnComboTraveller>();
            flying.Aim(comboInitPos->Position(), *piece);
            Keep(flying.OnBoardpieceReached.Subscribe(
                [this](auto* reached, auto&) { AttachToBoardNewComboTile(reached); }));
            ++currentSpawners;
            flying.Init(nullptr);
            co_await Seconds{timeBetweenTilesSpawning};
        }
        Limit()->NewMove();
    }
}

void FinalPartyController::AttachToBoardNewComboTile(Match3BoardPiece* targetBoardPiece) {
    --currentSpawners;
    auto* combo = MosraUtils::GetRandomElement(availableCombos);
    if (!combo || !PartySteps::CanTakeSpecial(targetBoardPiece)) return;
    auto spawn = [piece = Ref(targetBoardPiece), type = combo->TileType] {
        auto* made =
            piece->Board->BoardRenderer()->SpawnSpecificTileAt(piece->boardPosition, type, TileColorType::None);
        if (made) TriggersInstantiationUtils::LaunchSpawnTween(made->Host());
    };
    StabilityChecker::Instance()->BeginWork();
    targetBoardPiece->Lock();
    targetBoardPiece->Tile()->health = 1;
    targetBoardPiece->Tile()->DestroyTile(this, true, false, spawn, true);
    targetBoardPiece->Unlock();
}

}    // namespace game
