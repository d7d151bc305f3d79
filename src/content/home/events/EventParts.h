#pragma once

#include "content/popups/PopupParts.h"

// The buttons of the live events, in their column on the yard's screen.
namespace game {

class EventButton;

// Makes the whole of an element a button with its sound, still to be wired, and returns its emblem.
Image& AddEventEmblem(SceneObject& root, std::string_view emblem);

// An event's button that shows the time that is left.
struct EventButtonParts {
    Button& button;
    Image& emblem;
    PopupTimer& timer;
};
EventButtonParts AddEventButton(SceneObject& root, std::string_view emblem);

// An event's button with a badge, and with the event's token swaying on its emblem.
Button& AddEventButton(EventButton& view, std::string_view emblem, std::string_view token, Vector2 tokenPlace);

}    // namespace game
