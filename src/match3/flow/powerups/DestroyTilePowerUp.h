#pragma once

#include "engine/motion/Ease.h"
#include "match3/flow/logic/LevelEndHold.h"
#include "match3/flow/powerups/AbstractPowerUp.h"

namespace game {

class StabilityLock;

// Hits the tapped tile once, and sets it off if it is a special.
class DestroyTilePowerUp : public AimedPowerUp {
protected:
    void OnNewBoardPieceSelected(Match3BoardPiece& boardPiece) override;
    void Execute(Callback finishCallback) override;
    static void DestroySelectedTile(Ref<DefaultTile> tile, Component& source);

    Ref<DefaultTile> tileToDestroy;
};

// Throws a ball at the tapped tile. The ball doesn't need the power-up, which may finish before the impact.
class BH_DestroyTilePowerUp : public DestroyTilePowerUp {
public:
    float waitBeforeDoPowerUp = 0.4f;    // from the tap to its finish
    float destroyEffectAfterSecs = 2.5f;
    Template ballEffect;

protected:
    void Execute(Callback finishCallback) override;
};

// The ball in flight. Until its impact the board isn't stable and the level doesn't end.
class TennisBallPowerUp : public Component {
public:
    void Impact();    // its animation calls this

    Event<> OnImpact;
    Ref<SceneObject> ballSrc, ballDst;    // the ball itself, and where it ends
    float travelTime = 0.5f;
    Ease easeType = Ease::Linear;

    void OnCreate() override;
    void OnStart() override;

private:
    std::shared_ptr<StabilityLock> lock;
    LevelEndHold hold;
};

}    // namespace game
