#pragma once

#include "app/fsm/FSM.h"

namespace game {

class AnalyticGameEvent;
class GameConfig;
class GameFSM;
class GameSessionData;
class InGameRetriesManagerService;
class LivesManagerService;
class Match3BoardGameLogic;
class SavegameManagerService;
class SinglePlayerEventsService;
struct CurrentLevelData;
struct LevelGame;

// What the states of a level have in common. Whatever one of them listens to, it stops listening when it is left.
class BaseGameState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;    // overrides call it first
    void Exit(FSMState* nextState) override;

    // To where it was entered from. A visit to another state that has led back here doesn't count.
    void ChangeToPreviousState() { ChangeState(enterState); }

protected:
    GameFSM& GameFsm() const;
    const LevelGame& CurrentLevel() const;
    CurrentLevelData& CurrentLevelInfo() const;
    bool HasMoved() const;    // outside a tutorial, whose moves are free

    void BlockTileTap() const;
    void UnblockTileTap() const;
    void NoteLevelEnd() const;    // in the statistics, before they are reported
    void ReportLoss(bool isAbandoned) const;

    // Whether giving up costs the life that the first move has taken. Then that is gone for good.
    static bool IsLifeAtStake();
    bool SpendLife(const std::string& source) const;    // answers whether there was one

    static Match3BoardGameLogic& Logic();
    static const game::GameConfig& GameConfig();
    static GameSessionData& Session();
    static SavegameManagerService& Progress();
    static LivesManagerService& Lives();
    static InGameRetriesManagerService& Retries();
    static SinglePlayerEventsService& Events();
    static void Record(AnalyticGameEvent&& event);
    static bool HaveGemsDiscount();

    FSMState* enterState = nullptr;
    FSMState* exitState = nullptr;    // that it was left for last
    Connections listening;
};

}    // namespace game
