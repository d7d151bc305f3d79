#include "BH_AirplaneTrailTraveller.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/effects/SpawnEffectForTile.h"
#include "match3/presentation/travellers/BH_AirplaneTravellerView.h"

namespace game {

using Airplane = BH_AirplaneTrailTraveller;

static constexpr double secondsOfMarker = 0.5;    // after the flight

void Airplane::Init(bool destroyTarget, AbstractDestroyElementEffect* carried) {
    TargetTravellerElementEffect::Init(destroyTarget, carried);
    if (effectView) effectView->SetAirplaneTravellerMesh(effectCandidateTileType);
}

void Airplane::OnDestroy() {
    TargetTravellerElementEffect::OnDestroy();
    if (newFxOntarget) newFxOntarget->Destroy();
}

void Airplane::SearchAndTravelToTarget(Match3BoardPiece* fixedTarget) {
    auto* controller = FindController<ObjectiveDestroyerController>();
    if (!controller) LogWarning(noController);
    auto* goal = !controller ? nullptr : fixedTarget ? fixedTarget : controller->GetTarget();
    Travel(goal, true);
}

// No other effect may take the tile, or the airplane would find nothing when it lands. A match still may: the player's
// move must count. A lamp and what takes several hits are open to everybody.
void Airplane::AimAt(Match3BoardElement* target, bool holdsTarget) {
    TargetTravellerElementEffect::AimAt(target, holdsTarget);
    targetElementPosition = (target ? target->Host() : Host()).Position();
    if (auto* tile = TargetTile(); tile && tile->health == 1 && !dynamic_cast<BH_LampTile*>(tile)) {
        held.Claim(*tile, *this);
        if (tile->color == TileColorType::None) held.Lock(*tile);    // a tap mustn't reach it either
    }
    if (auto* piece = TargetPiece()) piece->TurnOnObjective();
}

Routine Airplane::Movement(Callback callback) {
    landingStarted = false;
    if (!targetElement && Match3BoardGameLogic::IsInstanceValid())
        targetElement = Match3BoardGameLogic::Instance()->GetFirstAvailableBoardPiece();
    if (targetElement) targetElementPosition = targetElement->Host().Position();
    landingCell = TargetPiece();
    if (fxOnTarget) newFxOntarget = &Copy(*fxOnTarget, targetElementPosition);
    if (effectView) effectView->Curve(targetElementPosition - Host().Position(), moveTime);

    moveTween = engine::Move(Host(), targetElementPosition, moveTime).Ease(easeMove).Target(*this).OnStep([this] {
        if (!landingStarted && (targetElementPosition - Host().Position()).Length() <= startLandingDistance)
            StartLanding();
    });
    while (moveTween.IsRunning()) co_await NextFrame{};
    if (newFxOntarget) newFxOntarget->Destroy(secondsOfMarker);
    callback();
}

void Airplane::StartLanding() {
    landingStarted = true;
    EndMovement();
}

// Spares a lamp that was switched on during the flight, or will be by the dropped effect: a hit would switch it off.
static bool IsSpared(const DefaultTile& tile) {
    auto* lamp = dynamic_cast<const BH_LampTile*>(&tile);
    return tile.TileType == TileType::DROPPER || (lamp && lamp->lampSwitched);
}

Routine Airplane::Finishing() {
    DropEffect();
    held.GiveBackAll();
    if (!targetElement) LogInfo("AIRPLANE MISSING TARGET ELEMENT");
    else if (auto* tile = TargetTile(); tile && !IsSpared(*tile)) DestroyTargetTile();
    OnFinishTravel.Raise(*this);
    PostSound("TileFrisbeeBreak");
    if (effectView) effectView->DestroyView(true, nullptr);
    if (delayToDestroy > 0) co_await Seconds{delayToDestroy};
    Host().Destroy();
}

void Airplane::DropEffect() {
    auto* cell = targetElement ? TargetPiece() : landingCell.Get();
    if (dropEffect) SetOff(*dropEffect, cell ? cell->Host().Position() : targetElementPosition, cell);
}

}    // namespace game
