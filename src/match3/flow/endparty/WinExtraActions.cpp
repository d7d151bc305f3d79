#include "WinExtraActions.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/endparty/BH_FinalPartyController.h"
#include "match3/flow/endparty/FinalPartyController.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/logic/Settling.h"
#include "services/levels/LevelGameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

static LevelGame PlayedLevelGame() {
    auto* levels = FindService<LevelGameManagerService>();
    auto* session = GameSessionData::Find();
    auto* level = levels && session ? levels->GetLevel(session->CurrentLevel) : nullptr;
    return level ? *level : LevelGame();
}

Routine BH_WinExtraAction::WaitForParty(Finish finish) {
    if (Ref party = The<Scenes>().FindFirst<BH_FinalPartyController>(Include::All)) {
        party->Host().Active(true);
        auto level = PlayedLevelGame();
        if (!party->isRunning) party->Launch(level.coins, level.freeFallEnabled, level.freefallComboTileFilterList);
        while (party && party->isRunning) co_await NextFrame{};
    }
    finish(*this);
}

void FinalPartyWinExtraAction::DoActions(Finish finish) {
    StartRoutine(Match3BoardGameLogic::FinalPartyEnabled() ? WaitForParty(finish) : WaitInstead(finish));
}

Routine FinalPartyWinExtraAction::WaitForParty(Finish finish) {
    if (Ref party = The<Scenes>().FindFirst<FinalPartyController>()) {
        co_await Seconds{0.1};
        party->Play();
        while (party && party->isRunning) co_await NextFrame{};
    }
    finish(*this);
}

Routine FinalPartyWinExtraAction::WaitInstead(Finish finish) {
    co_await Seconds{timeToEndWhenNotEnabled};
    finish(*this);
}

// ---- A tile for each move or second

template<class Fits> static std::vector<Ref<Match3BoardPiece>> PiecesWithDestructible(Fits fits) {
    std::vector<Ref<Match3BoardPiece>> pieces;
    for (auto* piece : Match3BoardGameLogic::CurrentBoard()->GetAllPieces(true))
        if (auto* tile = piece->Tile(); tile && tile->isDestructible && fits(tile->TileType))
            pieces.emplace_back(piece);
    return pieces;
}

static bool IsComboToDestroy(TileType type) {
    using enum TileType;
    return type == SPECIAL_BOMB || type == SPECIAL_ROW || type == SPECIAL_COLUMN || type == SPECIAL_BOMB_COLOR;
}

void ExtraMovesWinExtraAction::Init() {
    LoseCondition = Match3BoardGameLogic::Instance()->CurrentLoseCondition();
    TilesToDestroy.clear();
}

bool ExtraMovesWinExtraAction::IsValid(const AbstractLoseCondition* limit) const {
    return dynamic_cast<const MoveLoseCondition*>(limit) || dynamic_cast<const TimeLoseCondition*>(limit);
}

int ExtraMovesWinExtraAction::GetTilesToSpawnCount(AbstractLoseCondition& limit) const {
    return limit.GetLoseCondLeft();
}

void ExtraMovesWinExtraAction::SubstractMove(AbstractLoseCondition& limit) {
    if (auto* time = dynamic_cast<TimeLoseCondition*>(&limit)) time->TimeLeft -= 1;
    else limit.NewMove();
}

void ExtraMovesWinExtraAction::DoActions(Finish finish) {
    if (IsValid(LoseCondition.Get()) && TileSpawnRule) StartRoutine(PlayBonus(std::move(finish)));
    else finish(*this);
}

Routine ExtraMovesWinExtraAction::PlayBonus(Finish finish) {
    if (DestroyAllCombos)
        for (auto& piece : PiecesWithDestructible(IsComboToDestroy)) TilesToDestroy.emplace_back(piece->Tile());
    co_await SpawnTiles();
    bool waitsForBoard = WaitForStableBoardToFinish && !TilesToDestroy.empty();
    co_await DestroyTiles();
    if (waitsForBoard) co_await WaitSettled(0.1f, AutoFinishTime);
    finish(*this);
}

Routine ExtraMovesWinExtraAction::SpawnTiles() {
    auto pieces = PiecesWithDestructible([](TileType type) { return type == TileType::NORMAL; });
    The<Random>().Shuffle(std::span(pieces));
    int left = GetTilesToSpawnCount(*LoseCondition);
    for (auto& piece : pieces) {
        if (left <= 0) break;
        Ref old = piece ? piece->Tile() : nullptr;
        auto* made = old ? TileSpawnRule->SpawnNewTile(false) : nullptr;
        if (!made) continue;
        StabilityChecker::Instance()->BeginWork();
        piece->Board->BoardRenderer()->AttachTileToBoardAt(*piece, made);
        if (!old->isBeingDestroyed) old->DestroyTile(this, false, ShowRemovedTileDestroyEffect);
        TilesToDestroy.emplace_back(made);
        SubstractMove(*LoseCondition);
        --left;
        co_await Seconds{TimeBetweenSpawns};
    }
}

Routine ExtraMovesWinExtraAction::DestroyTiles() {
    for (auto& tile : TilesToDestroy) {
        if (!tile) continue;
        StabilityChecker::Instance()->BeginWork();
        if (!tile->isBeingDestroyed) tile->DestroyTile(this);
        co_await Seconds{TimeBetweenDestroys};
    }
}

}    // namespace game
