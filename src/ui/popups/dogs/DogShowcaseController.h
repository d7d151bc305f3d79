#pragma once

#include "data/Dog.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
}

namespace game {

// For the artists who make the dogs: lines up all breeds by their size, and has them sit, lie or stand together.
class DogShowcaseController : public Component {
public:
    struct DogSize {
        Ref<SceneObject> dog;
        float size = 0;
    };

    void InitDog(const Dog& dog);                       // a model that is there already isn't added again
    static void DisableComponents(SceneObject& dog);    // those that would make it wander off

    void Sit();
    void Down();
    void Pose();
    void BackToHome();
    void IterateAnimatorAction(const std::function<void(Animator&)>& action);

    const DogsList* dogList = nullptr;
    float horizontalSeparation = 1;
    Ref<SceneObject> container;
    std::vector<DogSize> dogSizeList;    // sorted from small to large before the first frame

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Command(int stopState);

    std::vector<const SceneObject*> prefabsAdded;
};

}    // namespace game
