#pragma once

#include "engine/ui/Button.h"

namespace engine {

// A switch: each tap turns it on or off.
class Toggle final : public Tappable {
public:
    void IsOn(bool value);

    Event<bool> OnValueChanged;
    Ref<SceneObject> mark;    // shown while it is on

    void OnStart() override { ShowMark(); }

protected:
    void OnTap(const Touch&) override { IsOn(!on); }

private:
    void ShowMark();

    bool on = false;
};

}    // namespace engine
