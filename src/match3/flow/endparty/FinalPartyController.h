#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "match3/flow/logic/AbstractController.h"

namespace game {

class CountedMoves;
class DefaultTile;
class Match3BoardPiece;

// A party without coins: it sets off the specials, spends each move that is left on a new one, and sets those off too.
class FinalPartyController : public AbstractController {
public:
    virtual void Play();    // only in a level that counts moves

    bool isRunning = false;

    bool destroyRemainingCombosBefore = true;    // false: each round of destruction begins a frame later
    Ref<SceneObject> comboInitPos;
    Template traveller;
    std::vector<TileType> allowedTileTypesToSpawn;    // empty: all that the board has
    float delayToStart = 0;
    float timeDisableCombos = 3;    // from the party's end until matches make no more specials; 0: never
    float timeBetweenTilesDestruction = 1;
    float timeBetweenSpawnedTilesDestruction = 1;
    float timeBetweenTilesSpawning = 1;
    float maxPendingActionsTimeout = 5;    // it doesn't wait longer for the board to settle

protected:
    virtual std::vector<DefaultTile*> GetAvailableComboTilesToSpawn() const;
    virtual bool IsAllowedToPlayFinalParty() const { return Limit(); }
    virtual int GetRemainingMoves() const;
    virtual Routine BeforeFinalPartyActions();
    virtual Routine DestroyRemainingCombos(float timeBetweenDestroy);
    virtual Routine SpawnCombosPerMove();
    virtual Routine DestroySpawnedCombos();

private:
    static CountedMoves* Limit();
    Routine Celebrate();
    void AttachToBoardNewComboTile(Match3BoardPiece* targetBoardPiece);

    int remainingMoves = 0;
    int currentSpawners = 0;                      // travellers on their way
    std::vector<DefaultTile*> availableCombos;    // templates
};

}    // namespace game
