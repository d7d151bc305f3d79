#include "Move.h"

#include "engine/base/Clock.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/ControllerManager.h"

namespace game {

Move::Move(const Move&) = default;

void Move::Init(Component* element, bool forceInit) {
    deltaMoveTime = The<Clock>().Now();
    if (Initialized && !forceInit) return;
    BoardElementComponent::Init(element, forceInit);
    IsMoving = false;
    tile = dynamic_cast<DefaultTile*>(element);
}

bool Move::CheckMovement(FallDirection& fallDir, bool) {
    fallDir = FallDirection::Down;
    return false;
}

void Move::RaiseOnStartMove(Match3BoardPiece&) {
    unstableEnabled = isFalling = IsMoving = true;
    deltaMoveTime = The<Clock>().Now();
    StabilityChecker::Instance()->IncreaseLock(tile.Get());
}

void Move::RemoveComponent() {
    if (auto* controller = FindController<MoveController>()) controller->RemoveMove(*this);
    if (std::exchange(unstableEnabled, false) && StabilityChecker::IsInstanceValid())
        StabilityChecker::Instance()->DecreaseLock(tile.Get());
    Host().Destroy(*this);
}

}    // namespace game
