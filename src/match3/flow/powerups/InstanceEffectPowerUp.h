#pragma once

#include "match3/flow/powerups/AbstractPowerUp.h"

namespace game {

class AbstractDestroyElementEffect;

// Sets off an effect at the tapped cell, and finishes with it.
class InstanceEffectPowerUp : public AimedPowerUp {
public:
    void Use(Callback finishCallback) override;    // the effect begins when Execute has called back

    Template effect;
    int affectedRatio = 1;    // the effect's size

protected:
    void Execute(Callback finishCallback) override { finishCallback(); }
    void OnNewBoardPieceSelected(Match3BoardPiece& boardPiece) override;
    virtual bool SelectedTileIsValid() const { return IsValidTile(selectedTile.Get()); }
    virtual void InstanceEffect(Callback finishCallback);
    virtual void Prepare(AbstractDestroyElementEffect&) {}

    Ref<DefaultTile> selectedTile;
};

// Sets off an effect that is told the colour of the tapped tile.
class DestroyColorEffectPowerUp : public InstanceEffectPowerUp {
protected:
    void Prepare(AbstractDestroyElementEffect& made) override;
};

// Rockets through the row and the column.
class BH_CrossPowerUp : public InstanceEffectPowerUp {};

// Clears a colour, so it isn't spent on a tile without one, nor on a frozen one, which would stay.
class BH_DestroyColorPowerUp : public DestroyColorEffectPowerUp {
protected:
    bool SelectedTileIsValid() const override;
    void Execute(Callback finishCallback) override;
};

}    // namespace game
