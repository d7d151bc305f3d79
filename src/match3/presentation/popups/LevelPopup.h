#pragma once

#include "app/popups/BasePopup.h"

namespace game {

class AbstractWinCondition;

// A popup over a level. It takes one answer in each opening: what is tapped after that does nothing.
class LevelPopup : public BasePopup {
public:
    void Cancel() override {
        if (IsWaiting()) BasePopup::Cancel();
    }

protected:
    bool IsWaiting() const { return uIManager && !uIManager->isClosed && !uIManager->IsClosing(); }

    void CloseThenRaise(Event<>& answer);    // after the closing animation
    void CloseAndRaise(Event<>& answer);     // at its beginning

    static AbstractWinCondition* GoalInPlay();    // null without a board
};

}    // namespace game
