#pragma once

#include "app/Engine.h"
#include "data/BoardTypes.h"
#include "engine/scene/Component.h"

namespace game {

class AbstractMatchesFinder;
class BoardAnimations;
class BoardData;
class DefaultTile;
class Match3BoardPiece;

// Turns the player's gestures into swaps and decides how they end. The model changes first, the animation follows.
class TileMovementService : public Component {
public:
    TileMovementService() = default;
    TileMovementService(const TileMovementService&);

    void Init(AbstractMatchesFinder* finder, BoardData* boardData);

    void TryToMoveTileFromInput(DefaultTile* tile, TileMoveDirection moveDirection);    // a drag
    bool CanTapTile(const DefaultTile* srcTile) const;
    void CountNewMovement() { OnCurrentLoseCondition.Raise(); }    // after a tap
    void DoBalloonForceMoveTile(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece,
                                float switchSpeedCoefficient);

    // The matches found last, or those of a new search. Tells whether there were any.
    bool DestroyLastFoundMatches(bool activelyFindMatches, bool considerCombinationOfTriggers);

    void OnTileMovingChanged(DefaultTile& tile);    // it has landed

    Event<> OnCurrentLoseCondition;                                // a tap has spent a move
    Event<> OnCountNewMovement;                                    // a swap has
    Event<DefaultTile&, DefaultTile*> OnUserStartedTilesSwitch;    // the other tile may be none

    Ref<game::BoardAnimations> BoardAnimations;    // beside this component

    void OnCreate() override;

private:
    void Switch(Match3BoardPiece& src, Match3BoardPiece& dst, float switchSpeedCoefficient);
    void SwitchEndsOk(Match3BoardPiece& src, Match3BoardPiece& dst);

    Ref<AbstractMatchesFinder> matchesFinder;
};

}    // namespace game
