#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Label;
}

namespace game {

// Writes the time that is left until a date, in its first frame and then once a second.
class PopupTimer : public Component {
public:
    void Init(std::string date);
    void OnFrame() override;

    Event<> OnTimeEnded;    // every second from then on

    Ref<Label> timer;

private:
    std::string endDate;
    double elapsedTime = 1;
};

}    // namespace game
