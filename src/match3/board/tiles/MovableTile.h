#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

class AbstractMovementEffect;

// A tile that moves others when it is set off, such as the lifting balloon. From then on nothing else destroys it.
class MovableTile : public DefaultTile {
public:
    void Move(Component* source, bool useEffect, Callback onFinish = nullptr);
    bool CanExecuteEffect() const { return destroyOnTap || (executedOnTap && !isBeingDestroyed); }

    bool CanBeDestroyed(const Component* source) const override;
    bool CanMoveAt(const Match3BoardPiece* target) const override;
    void RaiseEventTileTap() override;
    void RaiseEventSwitchSuccess(DefaultTile* other) override;

    Template movementEffectPrefab;
    bool destroyOnTap = false;          // a tap moves it, and its view plays its destruction afterwards
    bool executedOnTap = false;         // a tap moves it
    bool consumeMoveOnClick = false;    // which spends one of the level's moves

    static Members Fields(auto list) {
        using T = MovableTile;
        return Extend<DefaultTile>(list, Field("destroyOnTap", &T::destroyOnTap),
                                   Field("executedOnTap", &T::executedOnTap),
                                   Field("consumeMoveOnClick", &T::consumeMoveOnClick));
    }

    void OnCreate() override;

protected:
    void ElementDestroy(bool useEffect, Callback onFinishDestroy, bool forceCallOnFinishDestroy) override;

private:
    void Begin(Callback onFinish);
    AbstractMovementEffect* InstanceMovementEffect() const;
};

}    // namespace game
