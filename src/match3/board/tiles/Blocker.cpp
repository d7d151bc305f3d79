#include "Blocker.h"

#include "engine/scene/SceneObject.h"

namespace game {

// The wall of the template lies flat; those to the left and right stand upright.
void BlockerView::SetPosition() {
    bool isUpright =
        BlockedMoveDirection == TileMoveDirection::Left || BlockedMoveDirection == TileMoveDirection::Right;
    bool isBefore = BlockedMoveDirection == TileMoveDirection::Left || BlockedMoveDirection == TileMoveDirection::Down;
    float away = isBefore ? -0.5f : 0.5f;
    Host().LocalPosition(isUpright ? Vector3{away, 0, 0} : Vector3{0, away, 0});
    Host().LocalRotation(Rotation::AboutZ(isUpright ? 90 : 0));
}

void Blocker::Init() {
    blockedDirections.clear();
    if (blockerRight) AddBlockedDirection(TileMoveDirection::Right);
    if (blockerDown) AddBlockedDirection(TileMoveDirection::Down);
    if (blockerLeft) AddBlockedDirection(TileMoveDirection::Left);
    if (blockerUp) AddBlockedDirection(TileMoveDirection::Up);
}

void Blocker::AddBlockedDirection(TileMoveDirection direction) {
    if (!HasBlockedDirection(direction)) blockedDirections.push_back(direction);
}

bool Blocker::HasBlockedDirection(TileMoveDirection direction) const {
    return std::ranges::count(blockedDirections, direction) > 0;
}

void Blocker::ResetPositions() {
    for (auto& wall : BlockerView)
        if (wall) wall->SetPosition();
}

}    // namespace game
