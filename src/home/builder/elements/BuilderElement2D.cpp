#include "BuilderElement2D.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Moves.h"
#include "engine/navigation/NavMeshVolume.h"
#include "engine/scene/SceneObject.h"

namespace game {

void BuilderElement2D::Initialize(bool isBeingBought) {
    spriteRenderer = Host().FindBelow<SpriteRenderer>();
    if (auto* volume = Host().FindBelow<NavMeshVolume>()) navMeshTransform = &volume->Host();
    hasToRotateCollider = dimensions.x != dimensions.y;
    originalSprite = spriteRenderer->sprite;
    BuilderElement::Initialize(isBeingBought);
    SetSprite();
}

void BuilderElement2D::SetSprite() {
    spriteRenderer->sprite = RotationAngle == 90 || RotationAngle == 270 ? rotatedSprite : originalSprite;
}

void BuilderElement2D::SetCollider() {
    if (navMeshTransform) navMeshTransform->WorldRotation(engine::Rotation::Yaw(static_cast<float>(RotationAngle)));
}

void BuilderElement2D::UpdateRotation() {
    SetSprite();
    SetCollider();
}

void BuilderElement2D::Rotate() {
    BuilderElement::Rotate();
    SetSprite();
    if (hasToRotateCollider) SetCollider();
}

void BuilderElement2D::Move(Vector3 point, GridCell) { Host().Position(point); }

void BuilderElement2D::Take() {
    BuilderElement::Take();
    moveTweener.Kill();
    auto hover = [this] {
        moveTweener = engine::Move(Host(), Axis::Y, HeightWhenTaken * HeightYoyoLoopOnFly, YoyoAnimationFrecuency)
                          .Ease(Ease::InOutCubic)
                          .BackAndForth();
    };
    moveTweener = engine::Move(Host(), Axis::Y, HeightWhenTaken, TakeAnimationDuration)
                      .Ease(Ease::OutBack)
                      .Target(*this)
                      .OnComplete(hover);
}

void BuilderElement2D::Drop() {
    BuilderElement::Drop();
    moveTweener.Kill();
    moveTweener = engine::Move(Host(), Axis::Y, 0, DropAnimationDuration).Ease(Ease::InOutBack);
}

void BuilderElement2D::Select() {
    selectionTweener.Kill();
    auto tint = [renderer = spriteRenderer](Colour colour) { renderer->colour = colour; };
    selectionTweener =
        Change(Colour(), SelectionColor, SelectionAnimationFrecuency, tint).BackAndForth().Target(*spriteRenderer);
}

void BuilderElement2D::UnSelect() {
    selectionTweener.Kill();
    spriteRenderer->colour = {};
}

void BuilderElement2D::HideWithAnimation() { Hide(); }

void BuilderElement2D::ShowWithAnimation() { Host().Active(true); }

Routine BuilderElement2D::NewObjectAnimCoroutine(Action onStartDropAnim, Action onComplete) {
    Drop();
    if (onStartDropAnim) onStartDropAnim();
    co_await BuilderElement::NewObjectAnimCoroutine({}, std::move(onComplete));
}

}    // namespace game
