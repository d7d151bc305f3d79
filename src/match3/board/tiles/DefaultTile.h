#pragma once

#include "data/BoardTypes.h"
#include "match3/board/Match3BoardElement.h"
#include "match3/board/TileColorType.h"
#include "match3/board/TileList.h"
#include "match3/engine/matches/PossibleMatchData.h"
#include "match3/engine/spawn/PropertiesData.h"

#include <array>

namespace game {

class Match3BoardPiece;

// The root of everything that sits in the cells of a board: what matches, moves or stands in the way.
class DefaultTile : public Match3BoardElement {
public:
    static inline Event<DefaultTile&> OnTileTap;
    static inline Event<DefaultTile&> OnTileMovingStopped;
    static inline Event<DefaultTile&> OnAnyTileAttachedToBoard;
    Event<DefaultTile&> OnBoardPieceWillChange;    // raised while BoardPiece() is still the old one
    Event<DefaultTile&> OnBoardPieceChanged;

    void InitComponent(bool forceInit) override;

    // Its cell, which sets this itself when it takes the tile.
    Match3BoardPiece* BoardPiece() const { return boardPiece.Get(); }
    void BoardPiece(Match3BoardPiece* value);

    // The one way to have a tile hit or destroyed. The source is whoever asks.
    void DestroyTile(Component* source, bool forceDestroy = false, bool useEffect = true,
                     Callback onFinishHit = nullptr, bool forceCallOnFinishDestroy = false) {
        Destroy(source, forceDestroy, useEffect, std::move(onFinishHit), forceCallOnFinishDestroy);
    }

    virtual bool CanBeMatched() const { return canBeMatched && ActiveForMatch(); }
    bool ActiveForMatch() const override;
    virtual bool CanMoveAt(const Match3BoardPiece* targetBoardPiece) const;    // by a swap
    bool CanBeMovedByUser() const;
    bool HasPendingAction() const;     // the end of the level waits for it
    bool IsCoveredByGround() const;    // ground that spreads takes its place, so the player hasn't destroyed it

    virtual void RaiseEventTileTap();
    virtual void RaiseEventTileMovingStopped() { OnTileMovingStopped.Raise(*this); }
    virtual void RaiseEventSwitchSuccess(DefaultTile* /*other*/) { Select(false); }
    virtual void NearbyMatchDetected(const TileList& tiles);    // these have matched beside its cell
    virtual bool BreaksBesideMatch() const { return isDestructibleWithNearbyMatches; }
    virtual const DefaultTile* TileInside() const { return nullptr; }    // a sample of what hits set free
    void RaiseOnAnyTileAttachedToBoard() { OnAnyTileAttachedToBoard.Raise(*this); }

    // Its movement, if it has one.
    bool IsMoving() const;
    void IsMoving(bool value);
    bool IsMoveEnabled() const;
    void IsMoveEnabled(bool value);

    // The cell is locked with its tile, and is freed even when the tile has left it meanwhile.
    void Lock() override;
    void Unlock() override;

    Vector3 WorldPosition() const { return Host().Position(); }
    Vector3 LocalPosition() const { return Host().LocalPosition(); }
    void LocalPosition(Vector3 value) { Host().LocalPosition(value); }

    void ResetMatchCountDirections() { MatchCount = {}; }

    game::TileType TileType = game::TileType::NORMAL;
    TileColorType color = TileColorType::None;
    int typeID = -1;    // the row of its template in the level's tile table

    // What the template allows.
    bool canBeMatched = true;
    bool canBeMovedByUser = true;
    bool canBeMovedOnReshuffle = true;
    bool canBeMovedToEmptyTileBoardPiece = true;
    bool destroyOnSwitch = true;    // for specials and movable tiles

    static Members Fields(auto list) {
        using T = DefaultTile;
        return Extend<Match3BoardElement>(
            list, Field("TileType", &T::TileType), Field("color", &T::color), Field("canBeMatched", &T::canBeMatched),
            Field("canBeMovedByUser", &T::canBeMovedByUser), Field("canBeMovedOnReshuffle", &T::canBeMovedOnReshuffle),
            Field("canBeMovedToEmptyTileBoardPiece", &T::canBeMovedToEmptyTileBoardPiece),
            Field("destroyOnSwitch", &T::destroyOnSwitch));
    }

    // What is happening to the tile at the moment.
    bool isTileSwitching = false;
    bool isTileCombining = false;
    bool tileMovedByUser = false;              // dragged by the player in the current swap
    bool tileMovedDueToUsersAction = false;    // moved by that swap, dragged or not
    bool IsJustSpawned = false;                // until it has fallen for the first time
    bool CanBeExecute = false;                 // a movable tile may run its movement
    bool IsBlockedFromTutorial = false;
    bool AllowToMove = true;    // to be tapped or dragged

    std::array<int, 4> MatchCount{};    // tiles of the same run on each side, by TileMoveDirection
    std::vector<PossibleMatchData> matchesFromTile;
    game::PropertiesData PropertiesData;    // from the spawn rule that made it

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { scrolling.Disconnect(); }
    void OnDestroy() override;

protected:
    bool PreDestroy() override;
    void EndDestroy() override;
    void RemoveComponents() override;
    AbstractEffect* InstanceDestructionEffect(Match3BoardElement& at) override;
    void PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) override;

    // PreDestroy of the game's own tiles: fails where the cell forbids it, else takes the tile from the player's hands.
    bool PreDestroyGameTile(bool raisesPreDestroyed);

private:
    void ShowDownTo(int rowsBelowBottom);

    Ref<Match3BoardPiece> boardPiece;
    std::vector<Ref<Match3BoardPiece>> lockedPieces;    // the cell that each lock was passed on to
    Connections scrolling;
};

}    // namespace game
