#pragma once

#include "content/popups/PopupParts.h"
#include "ui/events/pass/PassRewardViews.h"

// What the popup of the season pass and its strip share.
namespace game {

namespace pass {
inline constexpr Vector2 phaseSize{230, 600};
inline constexpr float stripWidth = 1290;                                                 // of what is in view
inline constexpr Colour violet = Colour::Hex(0x4a1c8c), amber = Colour::Hex(0x9a4312);    // of outlines

// The templates of the strip.
inline constexpr const char *firstPhase = "liveops/pass/FirstPhase", *phase = "liveops/pass/Phase";
inline constexpr const char *track = "liveops/pass/Track", *trackFill = "liveops/pass/TrackFill";
inline constexpr const char* grandPrize = "liveops/pass/GrandPrize";
}    // namespace pass

void BuildPassPopup(SceneObject& root);
void RegisterPassStrip();

// A picture of this size with a number on its lower edge, on an element of their own.
PassProductSlot AddPassSlot(Under parent, Vector2 position, float size, std::string_view art = "interface/gift");
PassProductSlot AddPassLives(Under parent, Vector2 position, float size);
PassProductSlot AddPassBoosters(Under parent, Vector2 position, float size);

Label& AddPassBanner(Under parent, std::string term, Vector2 position, Vector2 size);    // on its upper edge
Label& AddPassSentence(Under parent, std::string term, float size, Colour colour);       // which shrinks to fit

}    // namespace game
