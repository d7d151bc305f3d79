#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/TouchReceiver.h"

namespace engine {

// A number that the finger sets along a line, from left to right.
class Slider final : public ElementPart, public TouchReceiver {
public:
    float least = 0, most = 1;
    bool interactable = true;
    Ref<Image> fill;     // shows the part up to the value
    Ref<Area> handle;    // right below the slider

    float Value() const { return value; }
    void Value(float number);    // is brought between the least and the most
    Event<float> OnValueChanged;

    void OnStart() override { Show(); }

    bool OnTouchDown(const Touch& touch) override;
    bool OnDragStart(const Touch& touch) override;
    void OnTouchMove(const Touch& touch) override { Follow(touch); }

private:
    bool CanBeUsed() const { return interactable && Group::On(Host()).interactable; }
    void Follow(const Touch& touch);
    void Show();

    float value = 0;
};

}    // namespace engine
