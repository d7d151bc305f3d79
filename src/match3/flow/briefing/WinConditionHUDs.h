#pragma once

#include "match3/flow/briefing/AbstractWinConditionHUD.h"

// The item of each kind of goal.
namespace game {

// For tiles to be destroyed. It counts them as they arrive here, but ground that has spread at once.
class RemoveTileWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;

protected:
    int Missing() const override;
    bool AwaitsTiles() const override { return true; }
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

// For cells to be laid bare, which make a sound of their own. Where bones lie in them, the level's file names the goal
// "Buried", since a popup has no board to ask.
class RemoveBorderLayerWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;

protected:
    int Missing() const override;
    void Count() override { CountDown(true, false); }
};

}    // namespace game
