#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/home/trails/TrailInterfaces.h"

namespace engine {
class Animator;
class Label;
}    // namespace engine

namespace game {

struct ItemUpdatedEvent;
struct SetAchievementsButtonVisibilityEvent;

// The button of the achievements, with the number of those that wait to be collected.
class AchievementsButtonView : public Component, public IAnimatorSetter, public ITrailReceiver {
public:
    void ShowAchievementsPopup() { OnButtonAchievementsPressed.Raise(); }
    void SetAlertQuantity(int quantity);
    void SetButtonStatus(bool isShown) { button->Active(isShown); }
    void SetAnimatorStatus(bool isEnabled) override;

    SceneObject* GetTrailReceiver() const override { return &Host(); }
    SceneObject* GePunchableElement() const override { return &Host(); }

    Event<> OnButtonAchievementsPressed;

    Ref<SceneObject> btnAlert, button;
    Ref<Label> alertQuantity;
    Ref<Animator> animator;
};

// Owns the achievements' button, and keeps its number up to date also while the button is hidden.
class UISetupSchematicsController : public Component {
public:
    void Init();    // subscribes once, however often it is called
    void ShowAchievementsPopup() { OnButtonAchievementsPressed.Raise(); }

    void SetStatusSchematicsButton(const SetAchievementsButtonVisibilityEvent& event);
    void ItemCollectedEvent(const ItemUpdatedEvent& event);
    void ChangeBtnAlert(int quantity) { achievementsButtonView->SetAlertQuantity(quantity); }

    Event<> OnButtonAchievementsPressed;

    Ref<AchievementsButtonView> achievementsButtonView;

private:
    Connection presses;
};

}    // namespace game
