#include "ContinueOffer.h"

#include "app/services/ServiceLocator.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/logic/TriggersInstantiationUtils.h"
#include "services/economy/InGameRetriesManagerService.h"
#include "services/session/GameConfigReaderService.h"

namespace game {

template<class T> static T EntryOrLast(const std::vector<T>& table, int index) {
    return table.empty() ? T() : table[std::min(static_cast<std::size_t>(index), table.size() - 1)];
}

ContinueOffer ContinueOffer::Current() {
    auto& config = Service<GameConfigReaderService>().GameConfig();
    auto& retries = Service<InGameRetriesManagerService>();
    int continues = retries.GetLevelRetriesInSameRow();
    bool isTimed = dynamic_cast<TimeLoseCondition*>(Match3BoardGameLogic::Instance()->CurrentLoseCondition());
    return {.extraMoves = isTimed ? config.extraSecondsContinue : EntryOrLast(config.extraMovesContinues, continues),
            .specialTile = EntryOrLast(config.specialTilesContinues, continues),
            .price = retries.GetCoinsByContinueSameLevel()};
}

bool ContinueOffer::Helps() const {
    auto* limit = Match3BoardGameLogic::Instance()->CurrentLoseCondition();
    bool hasRunOut = limit && limit->Check();    // or else a reshuffle has failed
    if (hasRunOut && extraMoves <= 0) return false;
    if (specialTile != TileType::NORMAL && !TriggersInstantiationUtils::CalculateCandidateBoardPieces().empty())
        return true;
    return hasRunOut && BoardShuffleController::CanPlayGoOn();
}

}    // namespace game
