#pragma once

#include "app/services/Singleton.h"

#include <string_view>

namespace game {

// Passes the keys that the match rules post in this scene to whoever listens. They are not heard by themselves.
class SoundEventDispatcher : public Singleton<SoundEventDispatcher> {
public:
    void PostEvent(std::string_view eventName) {
        if (!eventName.empty()) OnPostEvent.Raise(eventName);
    }

    Event<std::string_view> OnPostEvent;
};

}    // namespace game
