#pragma once

#include "data/RewardTypes.h"
#include "match3/flow/logic/AbstractController.h"

namespace game {

class AbstractPowerUp;
class BaseSet;

// Owns the power-ups that are selected, and tells what becomes of them. It knows nothing of charges, nor of the board:
// the bar sees to both.
//
// One use raises OnPowerUpSelected, OnPowerUpUsed, OnPowerUpDeselected and OnPowerUpFinished, in this order.
class PowerUpsController : public AbstractController {
public:
    void InitializeController() override;

    virtual void SelectPowerUp(PowerUpType powerUpId, bool deselectPreviousPowerUps);
    void DeselectPowerUp(PowerUpType powerUpId);
    void DeselectAll();
    void FinishPowerUp(PowerUpType powerUpId);
    void CancelPowerUp(PowerUpType powerUpId);    // only a running one
    void CancelCurrentPowerUp();                  // only a running one, which stays selected

    bool HasSelected(PowerUpType powerUpId) const { return GetActivePowerUp(powerUpId); }
    bool IsAnyRunning() const;
    AbstractPowerUp* GetActivePowerUp(PowerUpType powerUpType) const;

    Event<PowerUpType> OnPowerUpSelected, OnPowerUpDeselected, OnPowerUpFinished, OnPowerUpCancelled;
    Event<> OnPowerUpUsed;

    std::string parentName = "ActivePowerUps";
    BaseSet* PowerUpsSet = nullptr;
    std::vector<AbstractPowerUp*> PowerUpsAvailables;    // the templates
    std::vector<Ref<AbstractPowerUp>> ActivePowerUps;    // in the order of their selection

protected:
    virtual void LoadPowerUps();
    virtual AbstractPowerUp* GetPowerUp(PowerUpType id);    // a new copy, or null

private:
    Ref<SceneObject> parent;
};

// A list of power-up templates.
class PowerUpsProvider : public Component {
public:
    std::vector<Ref<AbstractPowerUp>> PowerUpsAvailables;
};

}    // namespace game
