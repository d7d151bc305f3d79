#pragma once

#include "content/popups/PopupParts.h"

// The buttons of the live events, in their column on the yard's screen.
namespace game {

class EventButton;

// Makes the whole of an element a button with its sound, still to be wired, and returns its emblem.
Image& AddEventEmblem(SceneObject& root, std::string_view emblem);

// With the time that is left.
struct EventButtonParts {
    Button& button;
    Image& emblem;
    PopupTimer& timer;
};
EventButtonParts AddEventButton(SceneObject& root, std::string_view emblem);

// With a badge, and the event's token swaying on the emblem.
Button& AddEventButton(EventButton& view, std::string_view emblem, std::string_view token, Vector2 tokenPlace);

}    // namespace game
