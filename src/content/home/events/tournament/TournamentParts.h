#pragma once

#include "content/popups/PopupParts.h"

// The tournament's look: a violet evening with gold rims, a rainbow and a cup.
namespace game {

class BaseLevelInfoPopup;
class GenericBoardUserViewData;
class ProductReceivedViewManager;
class TournamentClock;

namespace cup {

inline constexpr Colour violet = Colour::Hex(0x2a1260);    // of outlines
inline constexpr Colour gold = Colour::Hex(0xffe08a);
inline const TextStyle words{.font = "Body Bold", .size = 38, .shrinks = true};    // white, on the panel

std::string Art(std::string_view name);

void Dress(Image& panel, std::string title);    // gives a popup the tournament's panel and ribbon
Label& AddWords(Under parent, std::string name, std::string term, const TextStyle& style = words);
Label& AddHeading(Under parent, std::string term, float size);    // in gold

// A window of 520 x 440 in which the cup stands under the rainbow.
Image& AddArena(Image& panel, Vector2 anchor, Vector2 position);
ProductReceivedViewManager& AddPrizeCard(Image& panel, Vector2 anchor, Vector2 position, float width);
TournamentClock& AddClock(Image& plate, float size);

GenericBoardUserViewData& AddRowPattern(SceneObject& root);

}    // namespace cup

// The tournament's leaderboard beside the panel of a popup before a level.
void AddShortLeaderboard(BaseLevelInfoPopup& popup, Image& panel);

}    // namespace game
