#pragma once

#include "engine/motion/Tween.h"
#include "home/builder/elements/BuilderElement.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}    // namespace engine

namespace game {

// An element that is a picture, with a second one for when it stands across.
class BuilderElement2D : public BuilderElement {
public:
    void Initialize(bool isBeingBought) override;
    void UpdateRotation() override;
    void Move(Vector3 point, GridCell cell) override;
    void Select() override;
    void UnSelect() override;
    void HideWithAnimation() override;
    void ShowWithAnimation() override;
    Routine NewObjectAnimCoroutine(Action onStartDropAnim, Action onComplete) override;
    void Take() override;
    void Drop() override;
    void Rotate() override;

    void SetSprite();
    void SetCollider();

    const Sprite* rotatedSprite = nullptr;
    float HeightWhenTaken = 0.5f;
    float HeightYoyoLoopOnFly = 0.8f;    // while it hovers, it sinks to this part of `HeightWhenTaken`
    double DropAnimationDuration = 0.35, TakeAnimationDuration = 0.35;
    double YoyoAnimationFrecuency = 0.5, SelectionAnimationFrecuency = 0.4;    // seconds each way
    Colour SelectionColor{1, 0.9372549f, 0.21254903f, 1};

private:
    bool hasToRotateCollider = false;
    Ref<SceneObject> navMeshTransform;
    Ref<SpriteRenderer> spriteRenderer;
    const Sprite* originalSprite = nullptr;
    Tween moveTweener, selectionTweener;
};

}    // namespace game
