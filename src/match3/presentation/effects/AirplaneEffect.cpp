#include "AirplaneEffect.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/flow/logic/ControllerManager.h"

namespace game {

void AirplaneEffect::Init(const TileList& tilesList) {
    AbstractDestroyElementEffect::Init(tilesList);
    for (auto& tile : tilesList)
        if (tile && tile->TileType != TileType::SPECIAL_AIRPLANE) carried = tile->destroyEffectPrefab;
}

void AirplaneEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    for (auto* piece : {origin, origin->Left(), origin->Top(), origin->Right(), origin->Bottom()}) Affect(piece);
    firstTarget = std::ssize(AffectedElements);
    for (int i = 0; i < affectedRatio; ++i)
        if (auto* target = FindTarget()) {
            target->Retain(this);    // so that the next one gets another
            Affect(target);
        }
}

Match3BoardPiece* AirplaneEffect::FindTarget() const {
    auto isFree = [this](const Match3BoardPiece* piece) {
        return piece && !piece->owner && !piece->IsLocked() &&
               std::ranges::none_of(AffectedElements, [=](auto& each) { return each.Get() == piece; });
    };
    auto* controller = FindController<ObjectiveDestroyerController>();
    auto* wanted = controller ? controller->GetTarget() : nullptr;
    auto* tile = dynamic_cast<DefaultTile*>(wanted);
    auto* piece = tile ? tile->BoardPiece() : dynamic_cast<Match3BoardPiece*>(wanted);
    if (isFree(piece)) return piece;

    auto pieces = Origin()->Board->GetAllPieces(true);
    std::erase_if(pieces, [&](auto* each) {
        return !isFree(each) || !each->Tile() || !each->Tile()->isDestructible || each->Tile()->HasPendingAction();
    });
    return pieces.empty() ? nullptr : pieces[The<Random>().Range(0, static_cast<int>(pieces.size()))];
}

Routine AirplaneEffect::DestroyAffectedElementsDelayed() {
    for (std::ptrdiff_t i = 0; i < std::ssize(AffectedElements); ++i) {
        if (!AffectedElements[i]) continue;
        if (i < firstTarget) DestroyAffectedElement(*AffectedElements[i], false, true);
        else FlyTo(*AffectedElements[i]);
    }
    KeepOnlyTargets();
    if (!AffectedElements.empty()) co_await Seconds{secondsOfFlight};
    for (std::size_t i = 0; i < AffectedElements.size(); ++i) {
        auto* piece = dynamic_cast<Match3BoardPiece*>(AffectedElements[i].Get());
        if (!piece) continue;
        if (carried) SetOff(carried, *piece);
        else DestroyAffectedElement(*piece, false, true);
    }
    FinishDestruction();
}

// Tiles fall again where it began, while the airplanes are on their way.
void AirplaneEffect::KeepOnlyTargets() {
    ReleaseAffectedElements();
    UnlockAffectedElements();
    AffectedElements.erase(AffectedElements.begin(), AffectedElements.begin() + firstTarget);
    BoardElement = nullptr;
    RetainAffectedElements();
    LockAffectedElements();
}

void AirplaneEffect::FlyTo(const Match3BoardElement& target) const {
    if (!plane) return;
    auto start = Host().Position(), end = target.Host().Position();
    auto& flying = Copy(*plane, start);
    flying.Active(true);
    MovePath(flying, {start, (start + end) / 2 + Vector3{0, 1, 0}, end}, secondsOfFlight).Ease(Ease::InOutSine);
    flying.Destroy(secondsOfFlight);
}

}    // namespace game
