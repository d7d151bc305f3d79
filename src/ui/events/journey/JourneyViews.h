#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Image;
class Label;
class Sprite;
}    // namespace engine

// The small parts of the journey's popup.
namespace game {

// A checkpoint on the bar.
class RewardButtonView : public Component {
public:
    Ref<Label> checkpointId;
    Ref<SceneObject> reachedMark;
};

// A triangle on the bar that marks how far the player has come between two checkpoints.
class CurrentLevelTriangleView : public Component {
public:
    Ref<Label> quantity;
};

// The boat has a sail for each life, and a dog who shows what it thinks of the voyage.
class DogBoatView : public Component {
public:
    enum class Voyage { AtAnchor, Sailing, Drifting, Arrived };

    void Initialize(int remainingLives);
    void Show(Voyage voyage);

    Ref<Image> redSail, blueSail, yellowSail, dog;
    Ref<SceneObject> wake;
    const Sprite *keenDog = nullptr, *sadDog = nullptr, *happyDog = nullptr;
};

// The wins on the way to the next island. With a maximum of 0 there is no next island.
class LevelQuestRewardProgressionView : public Component {
public:
    void Init(int current, int maximum);
    void InitializeProgressBar(int levelsCompleted);

    Ref<Image> progressFillBar;
    Ref<Label> wins;
    Ref<SceneObject> finished;    // in place of the wins

private:
    int maximumValue = 0;
};

}    // namespace game
