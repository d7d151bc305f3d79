#include "Toggle.h"

namespace engine {

void Toggle::IsOn(bool value) {
    if (on == value) return;
    on = value;
    ShowMark();
    OnValueChanged.Raise(on);
}

void Toggle::ShowMark() {
    if (mark) mark->Active(on);
}

}    // namespace engine
