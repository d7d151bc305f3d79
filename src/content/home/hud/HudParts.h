#pragma once

#include "content/popups/PopupParts.h"
#include "content/yard/YardLogic.h"

// What the yard's screen is made of. It is at least 1080 high and 1440 to 2400 wide, or upright at least 1080 x 1440.
namespace game {

class ContextualMenuBuyController;
class ContextualMenuController;
class DogsController;
class GeneratorTrailsSelector;
class HomeUIController;
class UICoinsController;
class UIHappinesController;
class UnlocksAtLevelMessage;

// ---- Parts that popups use as well

struct HudBadge {
    SceneObject& icon;    // inactive at first
    Label& number;
};
HudBadge AddBadge(Under button);    // on its upper right corner

// The player's coins, in the upper left corner until it is placed. It follows their total once it is initialised.
UICoinsController& AddCoinCounter(Under parent);

// ---- Pieces of the screen

Button& AddHudButton(Under parent, std::string name, std::string_view art, Vector2 size);    // with its sound
Label& AddCaption(Button& button, std::string term);                                         // on its lower edge

void AddHudCounters(Under top, HomeUIController& screen);    // of lives, coins and gems
UIHappinesController& AddHappinessBar(Under parent, HomeUIController& screen, const YardLogic& yard,
                                      DogsController& dogs);

ContextualMenuController& AddEditMenu(Under canvas, const YardLogic& yard);
ContextualMenuBuyController& AddBuyMenu(Under canvas, const YardLogic& yard);
GeneratorTrailsSelector& AddRewardTrails(Under canvas);

}    // namespace game
