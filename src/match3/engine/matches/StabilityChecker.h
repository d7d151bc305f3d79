#pragma once

#include "app/services/Singleton.h"

#include <unordered_map>

namespace game {

class AbstractMatchesFinder;
class TileMovementService;

// Counts the work that is still going on on the board: whoever changes it over time holds a lock meanwhile. When the
// last one is released, matches that are left are destroyed, which takes new locks; without any the board is stable.
//
// An owner's count drops at once, that of the board 0.1 s later.
class StabilityChecker : public Singleton<StabilityChecker> {
public:
    void Init(AbstractMatchesFinder* matchFinder, TileMovementService* movementService);

    void IncreaseLock(const Component* owner);
    void DecreaseLock(const Component* owner);
    void CleanLocksForObject(const Component* owner);    // of one that goes away
    void IncreaseLock(int quantity);
    void DecreaseLock(int quantity);    // at once
    void ResetLock() { unstableLock = 0; }

    int UnstableLock() const { return unstableLock; }
    bool IsStable() const { return unstableLock <= 0; }

    // The board has been at work for so long after a move that it may never end by itself: tiles of a single colour
    // always match, and portals may lead in a circle. Spawners and portals stop then, until there is new work.
    bool IsOverdue() const;
    void BeginWork();    // the player makes a move
    // The board's work goes on after a rest in which the player could make no move. The rest doesn't count as work.
    void ResumeWork();

    void TryCheckStableBoard();
    void RaiseOnNotMatchesFound() { OnNotMatchesFound.Raise(); }
    static void Check();    // while there is a level

    Event<> OnStableBoard;        // no lock and no match is left
    Event<> OnPostStableBoard;    // right after it
    Event<> OnNotMatchesFound;

    bool IsCheckingStableBoard = false;

    struct OwnerLocks {
        Ref<const Component> owner;    // null when it has gone without releasing them
        int count = 0;
    };
    std::unordered_map<std::uint64_t, OwnerLocks> LockObjets;    // by the owner's id
    bool activateLog = false;                                    // tells of each lock that an owner takes or releases

private:
    friend class StabilityLock;
    void Release(std::uint64_t owner);
    void Drop(int quantity);
    void CheckStableBoard();
    void NoteWork();
    void Log(std::string_view what, const OwnerLocks& locks) const;

    int unstableLock = 0;
    double workSince = 0, lastWork = 0;
    Ref<AbstractMatchesFinder> matchesFinder;
    Ref<TileMovementService> tileMovementService;
};

// A lock that ends with its scope, also when a routine that holds it is stopped.
class StabilityLock {
public:
    explicit StabilityLock(const Component& owner);
    ~StabilityLock();
    StabilityLock(const StabilityLock&) = delete;
    StabilityLock& operator=(const StabilityLock&) = delete;

private:
    std::uint64_t owner = 0;
};

}    // namespace game
