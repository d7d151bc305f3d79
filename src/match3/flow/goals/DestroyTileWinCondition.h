#pragma once

#include "match3/flow/goals/AbstractWinCondition.h"

#include <algorithm>

namespace game {

class DefaultTile;

// The goal to destroy a number of tiles of one kind and, if asked for, of one colour.
class DestroyTileWinCondition : public AbstractWinCondition {
public:
    float CalculateObjectiveProgress() override { return Progress(CurrentTiles, MinTiles); }
    bool Check() override;
    int GetObjectivesLeft() override { return MinTiles - CurrentTiles; }
    std::string GetWinCondTypeDescription() override;
    int GetTileColorGroup() override { return TileGroup; }
    bool ContainsTileOf(game::TileType type, TileColorType color, AbstractWinCondition** counting = nullptr) override;
    int GainOfHit(const Match3BoardElement& element) const override;
    Match3BoardElement* GetConditionBoardElement() override;
    std::vector<Match3BoardElement*> GetConditionTiles() override { return {GetConditionBoardElement()}; }
    Match3BoardElement* GetRandomElementTarget() override;
    void SetObjective(int objective) override;
    void InitWith(const AbstractWinCondition* other) override;

    bool IsCorrectTile(const DefaultTile* tile) const;

    game::TileType TileType = game::TileType::NORMAL;
    TileColorType TileColor = TileColorType::None;
    int TileGroup = -1;    // the colour's group in the rules that fill the board; -1: none
    int MinTiles = 10;
    bool CheckTileColor = false;
    bool CheckTileType = true;
    int CurrentTiles = 0;

    static Members Fields(auto list) {
        using T = DestroyTileWinCondition;
        return Extend<AbstractWinCondition>(list, Field("TileType", &T::TileType), Field("TileColor", &T::TileColor),
                                            Field("TileGroup", &T::TileGroup), Field("MinTiles", &T::MinTiles),
                                            Field("CheckTileColor", &T::CheckTileColor),
                                            Field("CheckTileType", &T::CheckTileType));
    }

protected:
    void HandleOnTileDestroyed(Match3BoardElement& element) override;

private:
    Ref<Match3BoardElement> cachedTile;
};

// The form of this goal that the game's levels use. Ground that spreads has to go entirely: for it the goal counts the
// tiles that are left on the board, and not those that went.
class BH_RemoveTileWinCondition : public DestroyTileWinCondition {
public:
    void InitComponent() override { Check(); }
    float CalculateObjectiveProgress() override;
    bool Check() override;
    int GetRemainingTiles() const { return std::max(MinTiles - CurrentTiles, 0); }

    void OnEnable() override;
    void OnDisable() override;

protected:
    void HandleOnTileDestroyed(Match3BoardElement& element) override;

private:
    bool WantsGround() const { return TileType == game::TileType::EXPANSIVE_TILE; }
    void UpdateExpansiveTiles();
    void OnExpansionHandler(game::TileType type, TileColorType color);

    Connection expansion;
};

}    // namespace game
