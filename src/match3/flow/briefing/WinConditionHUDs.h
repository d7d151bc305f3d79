#pragma once

#include "match3/flow/briefing/AbstractWinConditionHUD.h"

// The items that show the goals: a class for each kind of goal.
namespace game {

// Shows the goal to destroy tiles. It counts those that fly here as they arrive, and at once what doesn't: balloons,
// specials, and ground that has spread.
class RemoveTileWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;

protected:
    int Missing() const override;
    void OnTileArrived() override { Count(); }
    void Count() override { CountDown(Missing() > 0, true); }
};

class ChainedTileWinConditionHUD : public AbstractWinConditionHUD {
protected:
    int Missing() const override;
};

class LampTileWinConditionHUD : public AbstractWinConditionHUD {
protected:
    int Missing() const override;
};

// Shows the goal to lay cells bare. It counts silently, since the cells make a sound of their own. Where bones lie in
// them, the level's file names the goal "Buried", since a popup has no board to ask.
class RemoveBorderLayerWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;

protected:
    int Missing() const override;
    void Count() override { CountDown(true, false); }
};

}    // namespace game
