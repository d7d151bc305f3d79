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
    if (countedBy) --countedBy->frisbiesFlying;
}

void Airplane::SearchAndTravelToTarget(Match3BoardPiece* fixedTarget) {
    auto* controller = FindController<ObjectiveDestroyerController>();
    if (!controller) LogWarning(noController);
    auto* goal = !controller ? nullptr : fixedTarget ? fixedTarget : controller->GetTarget();
    if (!countedBy && Match3BoardGameLogic::IsInstanceValid()) {
        countedBy = Match3BoardGameLogic::Instance();
        ++countedBy->frisbiesFlying;
    }
    targetElementPosition = (goal ? goal->Host() : Host()).Position();
    Travel(goal, true);
    IlluminateTarget();
}

void Airplane::IlluminateTarget() {
    if (auto* piece = TargetPiece()) piece->TurnOnObjective();
}

Routine Airplane::Movement(Callback callback) {
    landingStarted = false;
    if (!targetElement && countedBy) targetElement = countedBy->GetFirstAvailableBoardPiece();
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

Routine Airplane::Finishing() {
    DropEffect();
    held.GiveBackAll();
    if (!targetElement) LogInfo("AIRPLANE MISSING TARGET ELEMENT");
    else if (auto* tile = TargetTile(); tile && !Spares(*tile)) DestroyTargetTile();
    OnFinishTravel.Raise(*this);
    PostSound("TileFrisbeeBreak");
    if (effectView) effectView->DestroyView(true, nullptr);
    if (delayToDestroy > 0) co_await Seconds{delayToDestroy};
    Host().Destroy();
}

// A lamp that the dropped effect is about to switch on would be off again after both hits.
bool Airplane::Spares(const DefaultTile& tile) const {
    auto* lamp = dynamic_cast<const BH_LampTile*>(&tile);
    return tile.TileType == TileType::DROPPER || (dropEffect && lamp && lamp->lampSwitched);
}

void Airplane::DropEffect() {
    auto* cell = targetElement ? TargetPiece() : landingCell.Get();
    if (dropEffect) SetOff(*dropEffect, cell ? cell->Host().Position() : targetElementPosition, cell);
}

}    // namespace game
