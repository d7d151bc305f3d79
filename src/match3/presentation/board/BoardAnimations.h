#pragma once

#include "app/Engine.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "match3/board/TileList.h"

#include <functional>

namespace game {

class Match3BoardPiece;

// Moves the tiles of swaps and combinations, whose model has changed already. The cells stay locked meanwhile. Every
// animation tells its end once, also when a tile goes in the middle of it.
class BoardAnimations : public Component {
public:
    // Gets the cells that the animation was started with, and who started the last one: the player or not.
    using SwitchEnd = std::function<void(Match3BoardPiece& src, Match3BoardPiece& dst, bool userFired)>;

    void SwitchTilesFromSuccess(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired,
                                float switchSpeedCoefficient, SwitchEnd onTilesSwitchEnds);
    void SwitchTilesFromFailure(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired,
                                SwitchEnd onTilesSwitchEnds);    // there and back

    // The source's special flies onto the other one. Ends with OnCombineAnimationEnds.
    void CombineTiles(Match3BoardPiece& srcBoardPiece, Match3BoardPiece& dstBoardPiece, bool isUserFired);

    // The tiles of a match fly into the cell of the special that they make.
    virtual void CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece);

    Event<Match3BoardPiece&, Match3BoardPiece&, bool> OnCombineAnimationEnds;
    Event<DefaultTile*, DefaultTile*, bool> onSwitchAnimationStartedWithParams;
    Event<const TileList&, Match3BoardPiece&> onCombineTilesForComboStarted;

    float switchAnimationDuration = 0.2f;    // of each half
    float combineAnimationDuration = 0.3f;
    float delayBetweenCombineAndUnlockSources = 0.3f;
    Ease switchTilesEasetype = Ease::InSine;
    Ease combineTilesEasetype = Ease::InSine;
    Ease combineTilesForComboEasetype = Ease::InOutSine;

private:
    // Marks the tiles as moving and locks the cells. Returns what gives all of it back.
    std::function<void()> Hold(Match3BoardPiece& src, Match3BoardPiece& dst, TileList moving);

    bool userFired = false;
};

}    // namespace game
