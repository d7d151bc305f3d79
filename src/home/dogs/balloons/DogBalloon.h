#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"

namespace engine {
class Camera;
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

struct ProductsList;

// A balloon on the screen that stays over a dog, with its name. It is anchored at its canvas's lower left corner.
class DogBalloon : public Component {
public:
    void Init(std::string dogName, SceneObject* dog);
    virtual void Show() { animator->SetBool("Visible", true); }
    void Hide() { animator->SetBool("Visible", false); }

    void OnCreate() override;

    std::string cameraTag = "GameCamera";
    Ref<Label> textLabel;
    float height = 0;    // above what it follows, in the yard

protected:
    void Follow(SceneObject* object);
    virtual Vector2 Offset() const { return {}; }

    Ref<Animator> animator;

private:
    void SetBalloonPosition();

    Ref<SceneObject> dog;
    Ref<Camera> dogCamera;
};

enum class DogBallonType { Action, RememberPlayMode, Circuit };

// Shows what a dog is going to do, and crosses it out when it can't.
class DogBalloonThoughts : public DogBalloon {
public:
    void Init(const Sprite* sprite, SceneObject* dogIn, DogBallonType dogBallonType);
    void Init(int productId, SceneObject* dogIn, DogBallonType dogBallonType = DogBallonType::Action);
    void Show() override;
    void Available() { CrossOut(false); }
    void Unavailable();

    void OnCreate() override;
    void OnDisable() override { Available(); }

    const ProductsList* productsList = nullptr;
    Vector2 balloonThoughtsOffset;    // in units of the canvas
    Ref<Image> thoughtSprite;
    Ref<SceneObject> cross;
    float alphaUnavailable = 0.7f, alphaAvailable = 1;
    float autoHideTime = 3;    // seconds for which it stays crossed out
    DogBallonType currentDogBallonType = DogBallonType::Action;

private:
    Vector2 Offset() const override { return balloonThoughtsOffset; }
    void CrossOut(bool value);
};

// Tells when a balloon's vanishing animation has ended.
class DogBalloonHideExitStateMachine : public StateBehaviour {
public:
    void OnStateExit(Animator&, const StateInfo&) override { OnBalloonHideExit.Raise(); }

    Event<> OnBalloonHideExit;
};

}    // namespace game
