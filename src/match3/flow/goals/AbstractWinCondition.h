#pragma once

#include "app/Engine.h"
#include "data/BoardTypes.h"
#include "engine/scene/Component.h"
#include "match3/board/TileColorType.h"

#include <vector>

namespace game {

class BaseSet;
class Match3BoardElement;

// The goal of a board: it counts what the player does, and reports the win once the board has settled.
class AbstractWinCondition : public Component {
public:
    static inline Event<AbstractWinCondition&> OnConditionUpdated;    // whenever a goal looks at itself again

    virtual void InitComponent() {}
    virtual float CalculateObjectiveProgress() = 0;    // 0 to 1, or beyond
    virtual bool Check() = 0;                          // met
    virtual void Pause(bool pause) { paused = pause; }
    virtual int GetObjectivesLeft() { return 0; }

    // Whether the goal counts tiles of that kind and colour. `counting` takes the goal that does.
    virtual bool ContainsTileOf(TileType, TileColorType, AbstractWinCondition** counting = nullptr) {
        if (counting) *counting = nullptr;
        return false;
    }
    virtual Match3BoardElement* GetConditionBoardElement() { return nullptr; }    // a sample of what is wanted
    virtual std::vector<Match3BoardElement*> GetConditionTiles() { return {}; }
    virtual std::vector<TileColorType> GetWinConditionColors();
    virtual int GetTileColorGroup() { return -1; }

    bool IsPaused() const { return paused; }

    Event<> OnWinChecked;

    bool isCombined = false;    // part of another goal
    bool isOptional = false;
    bool isCompleted = false;
    BaseSet* winConditionsSet = nullptr;

protected:
    bool paused = true;
};

}    // namespace game
