#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "match3/board/TileList.h"

#include <functional>

namespace game {

class Match3BoardPiece;

// Moves the tiles of swaps and combinations, whose model has changed already. The cells stay locked meanwhile. Every
// animation tells its end once, also when a tile goes in the middle of it.
class BoardAnimations : public Component {
public:
    // Called at the end, with the cells that the animation was started with, and whether the player started it.
    using SwitchEnd = std::function<void(Match3BoardPiece& src, Match3BoardPiece& dst, bool userFired)>;

    void SwitchTilesFromSuccess(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired,
                                float switchSpeedCoefficient, SwitchEnd onTilesSwitchEnds);
    void SwitchTilesFromFailure(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired,
                                SwitchEnd onTilesSwitchEnds);    // the tiles change places and come back

    // The source's special flies onto the other one.
    void CombineTiles(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired,
                      SwitchEnd onCombineAnimationEnds);

    // The tiles of a match fly into the cell of the special that they make. They stay combining until their rule ends
    // that, which may be a frame after their arrival.
    virtual void CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece);

    Event<DefaultTile*, DefaultTile*, bool> onSwitchAnimationStartedWithParams;
    Event<const TileList&, Match3BoardPiece&> onCombineTilesForComboStarted;

    float switchAnimationDuration = 0.2f;    // for one way: tiles that come back take twice as long
    float combineAnimationDuration = 0.3f;
    float delayBetweenCombineAndUnlockSources = 0.3f;
    Ease switchTilesEasetype = Ease::OutSine;    // it answers the finger at once
    Ease combineTilesEasetype = Ease::InSine;
    Ease combineTilesForComboEasetype = Ease::InOutSine;

protected:
    void FlyInto(DefaultTile& tile, const Match3BoardPiece& dstBoardPiece);

private:
    // Locks the cells and marks the tiles as moving for as long as the moves take, and then calls `end`.
    void Play(Sequence& moves, Match3BoardPiece& src, Match3BoardPiece& dst, TileList moving, bool isUserFired,
              SwitchEnd end);
};

}    // namespace game
