#include "RemainingMovementsUIController.h"

#include "app/widgets/LocalizedLabel.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

#include <cmath>

namespace game {

void RemainingMovementsUIController::OnStart() {
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &RemainingMovementsUIController::OnStartGame));
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData&) { OnStartGame(); }));
    Keep(Match3BoardGameLogic::OnRestartGame.Subscribe(this, &RemainingMovementsUIController::Refresh));
    if (Match3BoardGameLogic::CurrentBoard()) OnStartGame();
}

void RemainingMovementsUIController::OnStartGame() {
    limit = Match3BoardGameLogic::Instance()->CurrentLoseCondition();
    moves = limit ? limit->OnNewMove.Subscribe(this, &RemainingMovementsUIController::Refresh) : Connection();
    auto* counted = dynamic_cast<CountedMoves*>(limit.Get());
    bool isTime = dynamic_cast<TimeLoseCondition*>(limit.Get());
    bool isRescue = dynamic_cast<RescueLoseCondition*>(limit.Get());
    bool runsOut = isTime || (counted && counted->CheckMoves);
    caption->Term(isTime ? "TimeKeyId" : isRescue ? "RescueKeyId" : "MovesKeyId");
    timeBar->Host().Parent()->Active(isTime);
    rescueMark->Active(isRescue);
    unlimited->Active(!runsOut);
    movesLabel->Host().Active(runsOut);
    movesLabel->text.clear();
    Refresh();
}

void RemainingMovementsUIController::OnFrame() {
    if (dynamic_cast<TimeLoseCondition*>(limit.Get())) Refresh();
}

void RemainingMovementsUIController::Refresh() {
    if (auto* counted = dynamic_cast<CountedMoves*>(limit.Get())) SetText(counted->MovesLeft);
    else if (auto* time = dynamic_cast<TimeLoseCondition*>(limit.Get())) {
        int seconds = static_cast<int>(std::ceil(time->TimeLeft));    // 0:00 only when it is over
        Show(Format("{0}:{1:D2}", seconds / 60, seconds % 60), seconds <= fewSeconds, seconds <= fewSeconds);
        timeBar->fillAmount = time->MaxTime > 0 ? time->TimeLeft / time->MaxTime : 0;
    }
}

void RemainingMovementsUIController::SetText(int number) {
    currentTextMoves = number;
    Show(ToText(number), number <= fewMoves, true);
}

void RemainingMovementsUIController::DecrementMovesText() {
    if (currentTextMoves > 0) Show(ToText(--currentTextMoves), false, true);
}

// Makes a changed number jump, which a player who looks at the board sees from the corner of the eye.
void RemainingMovementsUIController::Show(std::string text, bool isLittle, bool jumps) {
    auto before = std::exchange(movesLabel->text, std::move(text));
    movesLabel->colour = isLittle ? warningColour : Colour();
    if (!jumps || before.empty() || before == movesLabel->text) return;
    if (!jump.IsRunning()) jump = PunchScale(movesLabel->Host(), {0.25f, 0.25f, 0}, 0.35, 2, 0.5f);
}

}    // namespace game
