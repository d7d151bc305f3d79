#pragma once

#include "data/Engine.h"
#include "data/HappinessSource.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Camera;
class Image;
class Label;
}    // namespace engine

namespace game {

class BuilderController;
class DogsController;
struct HappinessQuantityChangedEvent;

// A heart that flies from something in the yard to the happiness bar.
class UIHappinessTrail : public Component {
public:
    // From a point of the yard to one of the interface.
    void TravelTo(Vector3 from, Vector3 to, std::function<void()> onArrival);

    float timeTravel = 0.5f;
    Ease easeType = Ease::Linear;
    Ref<Camera> viewPortCamera;    // the yard's
};

// The yard's level of happiness, with a bar that fills towards the next.
class UIHappinesController : public Component {
public:
    void Initialize();    // once, and not before the services are there

    void HappinessQuantityChanged(const HappinessQuantityChangedEvent& event);
    void UpdateProgressBar(HappinessSource source);
    void ActiveUpdate() { canUpdate = true; }
    void DisableUpdate() { canUpdate = false; }
    void UpdatePreviousHappiness();
    void ShowAtOnce();    // the happiness that the savegame holds, without animation
    void ResetPreviousValue() { previousTotalHappiness = 0; }

    void Show();
    void Hide();

    Event<bool> OnUpdating;    // it begins to show a change, or has shown the last one

    Ref<Label> levelText, pointsText;
    Ref<Image> fillImage;
    Ease barIncrementEase = Ease::OutQuad;
    float barAnimTime = 0.5f, waitTimeLevelUp = 1.4f, timeToMoveWhenHideShow = 0.4f;    // in seconds
    Vector3 positionToMoveToHide;                                                       // in its parent's space

    Ref<UIHappinessTrail> heart;    // the pattern, which may be inactive
    Ref<SceneObject> spawnContainer, happinessItemsDst;
    int numHappinessElementsSpawned = 5;
    float spawnHappinessDelay = 0.2f;
    Ref<DogsController> dogsController;
    Ref<BuilderController> builderController;

    void OnEnable() override { Initialize(); }
    void OnDestroy() override { canUpdate = false; }

private:
    Routine Update(HappinessSource source);
    Routine SendHearts(Ref<SceneObject> from);
    Routine RaiseLevel();
    Routine FillTo(float amount);
    SceneObject* ObjectOf(const HappinessSource& source) const;
    void SlideTo(Vector3 position);

    Ref<Animator> animator;
    Vector3 originalPosition;
    int previousTotalHappiness = 0, previousLevel = 0;
    int runningUpdates = 0;
    bool happinessLevelUpBarAnimInProgress = false;
    bool isHidden = false, initialized = false, canUpdate = false;
    Tween filling, sliding;
};

}    // namespace game
