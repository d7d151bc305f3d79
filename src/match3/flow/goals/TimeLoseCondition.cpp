/*
 * Runs a time limit down frame by frame and reports the loss when it reaches 0. The events of the
 * game logic start the timer, OnFrame takes the time off while the player can play, and Check
 * decides. The timer switches itself off before it reports, so one run gives one report.
 */
#include "TimeLoseCondition.h"

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/scene/Focus.h"
#include "match3/board/BoardData.h"
#include "match3/board/play/AbstractTileInput.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

#include <cmath>

namespace game {

void TimeLoseCondition::InitComponent() {
    TimeFromLastNotify = 0;
    TimeLeft = MaxTime;
}

void TimeLoseCondition::StartTimer() {
    InitComponent();
    isTimerEnabled = true;
}

void TimeLoseCondition::OnEnable() {
    starts += Match3BoardGameLogic::OnStartGame.Subscribe(this, &TimeLoseCondition::StartTimer);
    starts += Match3BoardGameLogic::OnRestartGame.Subscribe(this, &TimeLoseCondition::StartTimer);
    // The game starts with the first board. The limit of a later one begins with that board.
    starts += Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData& board) {
        // A timer that already runs isn't set back to the full time. The board must be the one
        // above this component, so the start of another board doesn't start this limit.
        if (!isTimerEnabled && Host().FindAbove<BoardData>() == &board) StartTimer();
    });
}

// The time stands still while the board takes no input: the briefing, the boosters and every popup take it away.
static bool IsPlayerKeptWaiting() {
    auto* shuffle = FindController<BoardShuffleController>();
    // One reason is enough to stop the time. There may be no shuffle controller, hence the test
    // for null.
    if (!The<Focus>().IsHeld() || (shuffle && shuffle->IsBoardReshuffling)) return true;
    if (AbstractTileInput::IsInstanceValid() && !AbstractTileInput::Instance()->IsWorking()) return true;
    return Match3BoardGameLogic::IsInstanceValid() && Match3BoardGameLogic::Instance()->IsInTutorial;
}

void TimeLoseCondition::OnFrame() {
    if (!isTimerEnabled || paused || IsPlayerKeptWaiting()) return;
    float seconds = The<Clock>().Delta();
    TimeLeft = std::max(TimeLeft - seconds, 0.0f);
    TimeFromLastNotify += seconds;
    // While time is left, Check runs only once per interval. With an interval of 1 and frames of
    // 0.4 s, that is in the third frame, at 1.2 s; the count then begins at 0 again. When the time
    // is up, it runs at once.
    if (TimeLeft > 0 && TimeFromLastNotify < NotifyInterval) return;
    TimeFromLastNotify = 0;
    if (!Check()) return;
    // Switched off first, so that a handler of the loss can start the timer anew without this line
    // undoing it.
    isTimerEnabled = false;
    RaiseOnLoseChecked();
}

bool TimeLoseCondition::Check() {
    bool isOver = TimeLeft <= 0;
    LogInfo(Format("[TimeLoseCondition] Check Condition: {0}", isOver));
    return isOver;
}

void TimeLoseCondition::DoWin() { LogInfo("[TimeLoseCondition] Win!!"); }

void TimeLoseCondition::UpdateCondition(int seconds) {
    AbstractLoseCondition::UpdateCondition(seconds);
    // MaxTime changes as well, because StartTimer fills TimeLeft from it.
    MaxTime = TimeLeft = static_cast<float>(seconds);
}

std::string TimeLoseCondition::GetLoseCondTypeDescription() { return Format("Max Time {0}", MaxTime); }
// Rounded down: 59.9 s reads as 59, and 0.4 s as 0 although the limit isn't over yet.
int TimeLoseCondition::GetLoseCondLeft() { return static_cast<int>(std::floor(TimeLeft)); }

void TimeLoseCondition::InitWith(const AbstractLoseCondition* other) {
    AbstractLoseCondition::InitWith(other);
    auto* same = dynamic_cast<const TimeLoseCondition*>(other);
    if (!same) return;
    MaxTime = same->MaxTime;
    NotifyInterval = same->NotifyInterval;
    TimeFromLastNotify = same->TimeFromLastNotify;
    isTimerEnabled = same->isTimerEnabled;
}

}    // namespace game
