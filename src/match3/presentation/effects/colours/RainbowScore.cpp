#include "RainbowScore.h"

#include "app/events/GameEvents.h"
#include "engine/base/Process.h"
#include "match3/board/Match3BoardElement.h"
#include "match3/board/View.h"
#include "services/tournament/TournamentParticipation.h"

namespace game {

void RainbowScore::FireDestroyElementEvent(std::size_t cells) {
    auto& channel = The<IncrementDestroyedElementsByRainbowEffectEvent>();
    channel.Quantity = static_cast<int>(cells);
    channel.Fire();
}

void RainbowScore::ShowOn(Match3BoardElement& cell) {
    if (cell.view && The<TournamentParticipation>().CanScore()) cell.view->ShowPlusOneMicroQuestFeedback({1, 0, 1, 1});
}

}    // namespace game
