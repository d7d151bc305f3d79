#include "DogBalloon.h"

#include "data/ProductInfo.h"
#include "engine/rig/VirtualCamera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/dogs/balloons/GameCamera.h"

namespace game {

void DogBalloon::OnCreate() {
    animator = Host().Find<Animator>();
    dogCamera = FindGameCamera(cameraTag);
    // After the camera has moved, or it would trail behind its dog.
    auto* brain = dogCamera ? dogCamera->Host().Find<CameraBrain>() : nullptr;
    auto& step = brain ? brain->OnMoved : Process::Current().On(Phase::Late);
    Keep(step.Subscribe(this, &DogBalloon::SetBalloonPosition));
}

void DogBalloon::Init(std::string dogName, SceneObject* dog) {
    if (textLabel) textLabel->text = std::move(dogName);
    Follow(dog);
}

void DogBalloon::Follow(SceneObject* object) {
    if (object) dog = object;
    SetBalloonPosition();
}

void DogBalloon::SetBalloonPosition() {
    if (!dog || !dogCamera || !IsWorking()) return;
    Vector2 canvas = Host().FindAbove<Canvas>()->Host().Need<Area>().Size();
    Vector2 place = dogCamera->ViewportPoint(dog->Position() + Vector3{0, height, 0});
    Host().Need<Area>().AnchoredPosition(canvas * place + Offset());
}

void DogBalloonThoughts::OnCreate() {
    DogBalloon::OnCreate();
    animator->keepsState = true;
}

void DogBalloonThoughts::Init(const Sprite* sprite, SceneObject* dogIn, DogBallonType dogBallonType) {
    currentDogBallonType = dogBallonType;
    thoughtSprite->sprite = sprite;
    thoughtSprite->Enabled(sprite != nullptr);    // or it would be a plain rectangle
    Follow(dogIn);
}

void DogBalloonThoughts::Init(int productId, SceneObject* dogIn, DogBallonType dogBallonType) {
    auto& products = productsList->products;
    auto found = std::ranges::find(products, productId, &ProductInfo::id);
    const Sprite* picture = nullptr;
    if (found != products.end() && !(*found)->productSkins.empty()) picture = (*found)->productSkins[0].shopGameObject;
    Init(picture, dogIn, dogBallonType);
}

void DogBalloonThoughts::Show() {
    DogBalloon::Show();
    Available();
}

void DogBalloonThoughts::Unavailable() {
    if (currentDogBallonType != DogBallonType::RememberPlayMode) CrossOut(true);
}

void DogBalloonThoughts::CrossOut(bool value) {
    if (cross) cross->Active(value);
    if (thoughtSprite) thoughtSprite->colour.a = value ? alphaUnavailable : alphaAvailable;
}

}    // namespace game
