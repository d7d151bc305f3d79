#pragma once

#include "match3/board/TileList.h"
#include "match3/engine/spawn/TileSpawnRule.h"
#include "match3/flow/endparty/WinExtraAction.h"

namespace game {

class AbstractLoseCondition;

// Plays the party with coins, as the level's entry in the catalogue wants it.
class BH_WinExtraAction : public WinExtraAction {
protected:
    void DoActions(Finish finish) override { StartRoutine(WaitForParty(std::move(finish))); }

private:
    Routine WaitForParty(Finish finish);
};

// Plays the party without coins, on the boards that ask for one.
class FinalPartyWinExtraAction : public WinExtraAction {
public:
    float timeToEndWhenNotEnabled = 1;

protected:
    void DoActions(Finish finish) override;
    virtual Routine WaitForParty(Finish finish);
    virtual Routine WaitInstead(Finish finish);
};

// Spends each move or second that is left on a tile of its rule, and then destroys those one by one.
class ExtraMovesWinExtraAction : public WinExtraAction {
public:
    std::optional<game::TileSpawnRule> TileSpawnRule;    // without one there is no bonus
    bool ShowRemovedTileDestroyEffect = true;
    bool DestroyAllCombos = true;              // also the specials that are on the board already, and those first
    bool WaitForStableBoardToFinish = true;    // for AutoFinishTime at the most
    float AutoFinishTime = 2;
    float TimeBetweenSpawns = 0.5f, TimeBetweenDestroys = 0.5f;

protected:
    void Init() override;
    void DoActions(Finish finish) override;
    virtual bool IsValid(const AbstractLoseCondition* limit) const;
    virtual int GetTilesToSpawnCount(AbstractLoseCondition& limit) const;
    virtual void SubstractMove(AbstractLoseCondition& limit);
    virtual Routine PlayBonus(Finish finish);

private:
    Routine SpawnTiles();
    Routine DestroyTiles();

    Ref<AbstractLoseCondition> LoseCondition;
    TileList TilesToDestroy;
};

}    // namespace game
