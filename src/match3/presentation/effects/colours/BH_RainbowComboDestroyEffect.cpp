#include "BH_RainbowComboDestroyEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/effects/colours/RainbowScore.h"
#include "match3/presentation/effects/EffectsController.h"

namespace game {

using RainbowCombo = BH_RainbowComboDestroyEffect;

static constexpr double secondsBetweenSpecials = 0.03;

void RainbowCombo::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    PostSoundsFor(soundBySourceTypeList, effectCandidate);
    SpawnByColorElementEffect::Execute(elementPosition, std::move(onFinish));
}

std::vector<TileColorType> RainbowCombo::GetWinConditionColors() {
    auto* goal =
        Match3BoardGameLogic::IsInstanceValid() ? Match3BoardGameLogic::Instance()->CurrentWinCondition() : nullptr;
    return goal ? goal->GetWinConditionColors() : std::vector<TileColorType>();
}

void RainbowCombo::SetDestroyColor(TileColorType color, bool random) {
    randomColor = random;
    destroyColor = random ? DrawColorOfLevel(GetWinConditionColors()) : color;
}

// Specials that haven't gone off are the player's from now on.
void RainbowCombo::RaiseOnEffectEnd() {
    for (auto& special : specials)
        if (special && !special->isBeingDestroyed) special->AllowToMove = true;
    SpawnByColorElementEffect::RaiseOnEffectEnd();
}

void RainbowCombo::DestroyAffectedElements() {
    RainbowScore::FireDestroyElementEvent(AffectedElements.size());
    SpawnByColorElementEffect::DestroyAffectedElements();
}

Routine RainbowCombo::DestroyAffectedElementsDelayed() {
    for (std::size_t i = 0; i < AffectedElements.size(); ++i) {
        DestroyEntry(AffectedElements, i);
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }

    // Each special's callback shares `pending` for as long as it may still come. A request that is refused, or whose
    // effect is cut off, drops its callback like one that has ended.
    auto pending = std::make_shared<std::monostate>();
    for (auto& special : TileList(specials)) {
        if (!special || special->isBeingDestroyed) continue;
        special->DestroyTile(this, true, true, [pending] {});
        co_await Seconds{secondsBetweenSpecials};
    }
    while (pending.use_count() > 1) co_await NextFrame{};

    if (view && !view->isViewDestroyed) view->DestroyView(false, nullptr);
    co_await Seconds{lastClipAnimatorDuration};
    FinishDestruction();
}

// ---- Turning one cell's tile into a special

// What has come into the cell since it was chosen stays, as does a tile that a swap or a match is moving.
static bool GivesWay(const DefaultTile& tile) {
    return tile.TileType == TileType::NORMAL && !tile.isTileCombining && !tile.isTileSwitching;
}

void RainbowCombo::DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) {
    auto* cell = dynamic_cast<Match3BoardPiece*>(&element);
    if (!cell || !held.HasClaimed(*cell)) return;
    Ref old = cell->Tile();
    if (old && !old->isBeingDestroyed && GivesWay(*old)) {
        old->health = 1;
        old->DestroyTile(this, forceDestroy, useEffect);
    }
    if (!blockAffectedBoardPiecesUntilFinish) held.Release(*cell);
    if (auto* left = cell->Tile(); left && (left->health > 0 || left->isTileCombining)) return;
    RainbowScore::ShowOn(*cell);
    PlaceSpecial(*cell);
}

void RainbowCombo::PlaceSpecial(Match3BoardPiece& cell) {
    auto* special = GetTileForCombo(cell);
    if (!special) return;
    special->AllowToMove = false;
    OnNewTriggerCreatedByMulticolor.Raise(*special);
    cell.Board->BoardRenderer()->AttachTileToBoardAt(cell, special);
    specials.emplace_back(special);
    if (auto* shown = special->view.Get())
        shown->ShockWaveTween = PunchScale(shown->Host(), {0.5f, 0.5f, 0}, 0.3, 1, 1);
    PostSound("TileColorRespawn");
}

DefaultTile* RainbowCombo::GetTileForCombo(const Match3BoardPiece& cell) const {
    auto* prefab = effectCandidate ? effectCandidate->Draw() : nullptr;
    auto* kind = prefab ? prefab->Find<DefaultTile>() : nullptr;
    return kind ? cell.Board->Provider->GetTile(kind->TileType, kind->color) : nullptr;
}

}    // namespace game
