#include "Slider.h"

#include "engine/ui/Dispatcher.h"

namespace engine {

void Slider::Value(float number) {
    number = std::clamp(number, least, most);
    if (number == value) return;
    value = number;
    Show();
    OnValueChanged.Raise(value);
}

void Slider::Show() {
    float part = most > least ? (value - least) / (most - least) : 0;
    if (fill) fill->fillAmount = part;
    if (handle) handle->PlaceAt({part, 0.5f}, {}, handle->Size());
}

bool Slider::OnTouchDown(const Touch& touch) {
    Follow(touch);
    return true;
}

// A drag across the slider's line is left to a list that the slider may be in.
bool Slider::OnDragStart(const Touch& touch) {
    auto way = touch.position - touch.begunAt;
    return std::abs(way.x) >= std::abs(way.y);
}

void Slider::Follow(const Touch& touch) {
    if (!CanBeUsed()) return;
    auto line = OwnArea().LocalRect();
    float part = (ToElement(Host(), touch.position).x - line.Min().x) / line.size.x;
    Value(Mix(least, most, part));
}

}    // namespace engine
