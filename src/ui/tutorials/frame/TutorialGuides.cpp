#include "TutorialGuides.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dispatcher.h"

namespace game {

void TutorialGuide::Follow(SceneObject& element, Vector2 fromMiddle, bool pointsAtIt) {
    target = &element;
    offset = fromMiddle;
    points = pointsAtIt;
    Host().Active(true);
    OnLateFrame();
}

void TutorialGuide::OnLateFrame() {
    auto* canvas = target ? target->FindAbove<Canvas>() : nullptr;
    if (!canvas) return;
    auto corners = target->Need<Area>().WorldCorners();
    auto from = ToElement(*Host().Parent(), canvas->ToScreen(corners[0]));
    auto to = ToElement(*Host().Parent(), canvas->ToScreen(corners[2]));
    auto way = offset;
    if (points) {
        bool isBeside = std::abs(way.x) > std::abs(way.y);
        float& along = isBeside ? way.x : way.y;
        along = std::copysign(std::max(std::abs(along), (isBeside ? to.x - from.x : to.y - from.y) / 2), along);
        float degrees = isBeside ? (along > 0 ? -90 : 90) : (along < 0 ? 180 : 0);    // it is drawn pointing down
        Host().LocalRotation(Rotation::Of({0, 0, degrees}));
    }
    Host().LocalPosition((from + to) / 2 + way);
    Host().Need<Group>().opacity = Group::On(*target).opacity;    // fades in with the popup in which the element lies
}

void FingerAnimatorController::OnEnable() {
    constexpr std::string_view triggers[] = {"Top", "Left", "Bottom", "Right", "Tap", "SingleTap"};
    Host().Need<Animator>().SetTrigger(triggers[static_cast<std::size_t>(animationType)]);
}

void ObjectFollower::Follow() {
    auto* tagged = cameraTag.empty() ? nullptr : The<Scenes>().FindTagged(cameraTag);
    auto* camera = tagged ? tagged->Find<Camera>() : Camera::Main();
    if (!camera || !followTransform) return;
    Host().LocalPosition(ToElement(*Host().Parent(), camera->ScreenPoint(followTransform->Position())) + offset);
}

void ObjectFollower::OnLateFrame() {
    if (executeInUpdate) Follow();
}

}    // namespace game
