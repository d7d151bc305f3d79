#pragma once

#include "app/flow/FlowState.h"

namespace game {

class GameFSM;
class InGameRetriesManagerService;
class LivesManagerService;
class Match3BoardGameLogic;
class SinglePlayerEventsService;
struct CurrentLevelData;
struct LevelGame;

// What the states of a level have in common.
class BaseGameState : public FlowState {
protected:
    GameFSM& GameFsm() const;
    const LevelGame& CurrentLevel() const;
    CurrentLevelData& CurrentLevelInfo() const;
    bool HasMoved() const;    // outside a tutorial, whose moves are free

    void BlockTileTap() const;
    void UnblockTileTap() const;
    void NoteLevelEnd() const;    // in the statistics, before they are reported
    void ReportLoss(bool isAbandoned) const;

    // Whether giving up costs the life that the first move has taken. SpendLife then gives that up for good.
    static bool IsLifeAtStake();
    bool SpendLife(const std::string& source) const;    // answers whether there was one

    static Match3BoardGameLogic& Logic();
    static LivesManagerService& Lives();
    static InGameRetriesManagerService& Retries();
    static SinglePlayerEventsService& Events();
};

}    // namespace game
