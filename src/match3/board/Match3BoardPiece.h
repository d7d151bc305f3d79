#pragma once

#include "match3/board/BoardPieceType.h"
#include "match3/board/Match3BoardElement.h"
#include "match3/board/TileList.h"
#include "match3/engine/spawn/TileSpawnRule.h"

namespace game {

class Blocker;
class Match3BoardRenderer;
class MatchRuleBase;
class PieceSpawn;

// A cell of the board: it holds at most one tile, knows its neighbours, and carries the rules of its place.
class Match3BoardPiece : public Match3BoardElement {
public:
    static inline Event<Match3BoardPiece&, DefaultTile&> OnTileDestroyed;    // on any cell, when the destruction begins
    static inline Event<Match3BoardPiece&, DefaultTile&> OnTileDetached;
    Event<DefaultTile&> OnTileDestroyedNonStatic;
    Event<Match3BoardPiece&, DefaultTile*> OnTileChanged;    // null when the cell is empty now
    Event<DefaultTile&> OnTileEnterPortal, OnTileExitPortal;

    void InitComponent(bool forceInit) override;
    virtual void InitWith(const Match3BoardPiece* other);    // takes over the settings, the tile and the child objects

    // ---- The tile
    DefaultTile* Tile() const { return tile.Get(); }
    void Tile(DefaultTile* value);       // links it to this cell, and tells that it has changed
    void SetTile(DefaultTile* value);    // links it to this cell, without raising OnTileChanged
    void TileRef(DefaultTile* value);    // only stores it, without linking it to this cell
    void MoveTileTo(Match3BoardPiece& destination);
    void RemoveTile(DefaultTile& destroyed);    // at the end of its destruction; a tile that has come meanwhile stays
    void ResetTilePosition();
    virtual bool AllowSpawnTile() const;    // whether a match may place its special tile here

    // ---- The cell's place, in the space of the board
    Vector3 LocalPosition() const { return Host().LocalPosition(); }
    void LocalPosition(Vector3 value);      // the tile comes along
    game::BoardCoord BoardCoord() const;    // from its object's name; boardPosition is the one to use in play
    std::string UnformattedName() const;
    std::string GetFormattedName(int row, int col) const;

    // ---- Neighbours. Links never lead to holes; the one downwards leads past those that let tiles fall.
    Match3BoardPiece* Link(LinkType type) const { return links[static_cast<std::size_t>(type)].Get(); }
    void Link(LinkType type, Match3BoardPiece* piece);
    Match3BoardPiece* Top() const { return Link(LinkType::Top); }
    Match3BoardPiece* TopRight() const { return Link(LinkType::TopRight); }
    Match3BoardPiece* Right() const { return Link(LinkType::Right); }
    Match3BoardPiece* BottomRight() const { return Link(LinkType::BottomRight); }
    Match3BoardPiece* Bottom() const { return Link(LinkType::Bottom); }
    Match3BoardPiece* BottomLeft() const { return Link(LinkType::BottomLeft); }
    Match3BoardPiece* Left() const { return Link(LinkType::Left); }
    Match3BoardPiece* TopLeft() const { return Link(LinkType::TopLeft); }
    void UpdateLinks();

    bool IsAdjacentTo(const Match3BoardPiece* other) const;                   // side by side, or one above the other
    Match3BoardPiece* GetLinkPiece(LinkType type, bool applyFilter) const;    // in the grid; the filter drops holes
    Match3BoardPiece* ImmediateNeighbor(LinkType type) const { return GetLinkPiece(type, true); }

    // ---- Holes, spawners and walls
    bool IsEmpty() const { return isEmpty; }    // a hole: it holds no tile
    void IsEmpty(bool value);                   // a cell that becomes a hole stops being a spawner
    bool CanBeLink() const { return !isEmpty; }
    bool IsTileSpawner() const { return isTileSpawner; }
    void IsTileSpawner(bool value);    // also updates the level's list of spawners
    bool IsTileBlocker() const;        // it has a wall on some side
    void ResetBlockersPosition();
    void ConfigureSpawn();
    void CalculateBorder();
    void TurnOnObjective();

    // A spawner rests while its cell is locked.
    void Lock() override;
    void Unlock() override;

    // ---- Events
    void RaiseTileChangedEvent(DefaultTile* changed);
    virtual void RaiseEventTileDestroyed(DefaultTile& destroyed);
    virtual void RaiseEventTileDetached(DefaultTile& detached);
    virtual void RaiseEventTileDestroyCancelled(DefaultTile& /*kept*/) {}
    virtual void NearbyMatchDetected(MatchRuleBase& rule, const TileList& tiles);
    void EnterPortal(DefaultTile& entering) { OnTileEnterPortal.Raise(entering); }
    void ExitPortal(DefaultTile& leaving) { OnTileExitPortal.Raise(leaving); }

    BoardPieceType boardPieceType = BoardPieceType::DEFAULT;
    TileSpawnRule initialTileSpawnRule{.ruleEntries = {}};    // how the set-up fills the cell
    bool allowTileFalling = true;                             // through it
    bool allowTileDestroy = true;                             // on it
    bool hasBorder = true;
    bool autoDetermineLinks = true;
    bool IsFloor = false;          // in the last row of the board
    bool DropperActive = false;    // droppers leave the board here
    bool AvoidRaiseTileChangedEvent = false;
    bool backgroundDiscovered = false;
    bool isTileBlocker = false;    // unused: IsTileBlocker() tells whether there are walls
    bool IsTemporaryOrphan = false;

    Ref<game::Blocker> blocker;    // its walls
    Ref<TileSpawnerBehaviour> tileSpawner;
    Ref<PieceSpawn> pieceSpawn;
    Ref<Match3BoardRenderer> BoardRenderer;
    BaseSet* BorderSet = nullptr;

    Ref<Match3BoardPiece> portalToBoardPiece;      // the exit of the portal that begins here
    Ref<Match3BoardPiece> portalFromBoardPiece;    // the entrance of the portal that ends here
    bool exitFromPortal = false;

    static Members Fields(auto list) {
        using T = Match3BoardPiece;
        return Extend<Match3BoardElement>(
            list, Field("boardPieceType", &T::boardPieceType), Field("allowTileFalling", &T::allowTileFalling),
            Field("allowTileDestroy", &T::allowTileDestroy), Field("hasBorder", &T::hasBorder),
            Field("autoDetermineLinks", &T::autoDetermineLinks), Field("DropperActive", &T::DropperActive),
            Field("AvoidRaiseTileChangedEvent", &T::AvoidRaiseTileChangedEvent),
            Field("backgroundDiscovered", &T::backgroundDiscovered));
    }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { matches.Disconnect(); }
    void OnLateFrame() override;
    void OnDestroy() override;

protected:
    virtual void LogIncoherence() const;    // the cell held another cell's tile, and has let it go

private:
    void HandleOnMatchRuleRaised(MatchRuleBase& rule, const TileList& tiles);
    Match3BoardPiece* FindBottom() const;

    Ref<DefaultTile> tile;
    std::array<Ref<Match3BoardPiece>, 8> links;    // by LinkType
    bool isEmpty = false;
    bool isTileSpawner = false;
    Connection matches;
};

}    // namespace game
