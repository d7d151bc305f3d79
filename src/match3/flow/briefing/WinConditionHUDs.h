#pragma once

#include "match3/flow/briefing/AbstractWinConditionHUD.h"

// The item of each kind of goal. They differ in the moment at which they count.
namespace game {

// When a tile has flown to it, and when the ground that it is about has spread.
class RemoveTileWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;
    void OnEnable() override;

protected:
    int Missing() const override;
    void OnTileArrived() override { CountDown(Missing() > 0, true); }
};

// As soon as its goal has.
class ImmediateWinConditionHUD : public AbstractWinConditionHUD {
public:
    void OnEnable() override;
};

// When a chain has broken.
class ChainedTileWinConditionHUD : public ImmediateWinConditionHUD {
protected:
    int Missing() const override;
};

// When a lamp has been switched.
class LampTileWinConditionHUD : public ImmediateWinConditionHUD {
protected:
    int Missing() const override;
};

// When a cell has been laid bare.
class RemoveBorderLayerWinConditionHUD : public AbstractWinConditionHUD {
public:
    void Initialize() override;
    void OnEnable() override;

protected:
    int Missing() const override;
};

}    // namespace game
