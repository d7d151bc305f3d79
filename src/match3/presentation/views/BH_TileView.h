#pragma once

#include "engine/motion/Ease.h"
#include "match3/board/View.h"

#include <string>

namespace game {

class DefaultTile;
struct BH_ViewCommonParams;

// The game's view of a tile. It pops when the tile is destroyed, is pushed away by blasts, and sinks into portals.
class BH_TileView : public View {
public:
    void SetupView() override;
    void Hit(End endCallback) override;
    void RaiseOnDestroyViewFinished() override;
    // Does nothing while the tile is still being pushed, or when something has claimed it.
    void AffectedByShockwave(Vector3 worldOrigin, std::optional<float> distance = {}) override;
    virtual Vector3 GetParticlePosition() const { return Host().Position(); }

    BH_ViewCommonParams* viewCommonParams = nullptr;
    std::string destroySound;
    float waitBeforeDestroy = 0.1f;    // how long the tile pops
    float waitToHideView = -1;         // above 0: from the start of its destruction until everything below it is hidden
    Ref<SceneObject> destructionParticle;
    Ref<SceneObject> rainbowDestructionParticle;    // when a colour bomb reaches it
    Ref<SceneObject> hitParticle;
    bool instantiateParticles = false;         // the particles are templates, and not objects below the view
    bool destroyAnimBySteps = false;           // its animators are told when the destruction ends as well
    bool finishDestructionOverride = false;    // somebody else brings the destruction to its end
    Ref<Animator> childAnimator;

    bool CanBeAffectedByShockwave = true;
    float offset = 0.1f;
    float animPingTime = 0.3f, animPongTime = 0.3f;
    Ease easePing = Ease::OutCubic, easaePong = Ease::InCubic;

    Ref<DefaultTile> tile;

protected:
    void PlayDestruction(bool useEffect) override;
    void FinishDestruction();    // tells the end after waitBeforeDestroy
    void ManageParticles(SceneObject* particles);

private:
    void HideView();
    void OnTileInPortalHandler(float duration);
    void OnTileOutPortalHandler(float duration);
    void SetShaderProps(bool entering, float tweenTo, float duration);

    Connections portals;
    Ref<SpriteRenderer> swallowed;    // the picture that a portal swallows
    float currentFallOff = 0;
};

// 1 left, 2 right, 3 up, 4 down: the main direction of a push, as animators know it.
int DirectionOfPush(Vector2 push);

}    // namespace game
