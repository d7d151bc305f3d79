#include "StabilityChecker.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/base/Strings.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/TextOf.h"
#include "match3/engine/matches/AbstractMatchesFinder.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

static constexpr double releaseSeconds = 0.1;
static constexpr double mostSecondsOfWork = 30;
static constexpr double restSeconds = 1;    // work that begins sooner continues the work before

void StabilityChecker::Init(AbstractMatchesFinder* matchFinder, TileMovementService* movementService) {
    matchesFinder = matchFinder;
    tileMovementService = movementService;
}

void StabilityChecker::Log(std::string_view what, const OwnerLocks& locks) const {
    if (activateLog)
        LogInfo(Format("[StabilityChecker] {0}. Obj = {1}. Locks = {2}", what, TextOf(locks.owner.Get()), locks.count));
}

void StabilityChecker::IncreaseLock(const Component* owner) {
    if (!owner) return LogError("Owner is null. Lock is not able to be increased");
    auto& locks = LockObjets[owner->Id()];
    locks = {owner, locks.count + 1};
    Log("IncreaseLock", locks);
    IncreaseLock(1);
}

void StabilityChecker::IncreaseLock(int quantity) {
    NoteWork();
    unstableLock += quantity;
}

void StabilityChecker::BeginWork() { workSince = lastWork = The<Clock>().Now(); }

void StabilityChecker::ResumeWork() {
    double now = The<Clock>().Now();
    workSince += now - std::exchange(lastWork, now);
}

bool StabilityChecker::IsOverdue() const {
    return (IsStable() ? lastWork : The<Clock>().Now()) - workSince > mostSecondsOfWork;
}

void StabilityChecker::NoteWork() {
    double now = The<Clock>().Now();
    if (IsStable() && now - lastWork > restSeconds) BeginWork();
    lastWork = now;
}

void StabilityChecker::DecreaseLock(const Component* owner) {
    if (!owner) LogError("DecreaseLock sin increase. OWNER NULL");
    else if (LockObjets.contains(owner->Id())) Release(owner->Id());
    else LogWarning(Format("DecreaseLock sin increase Owner = {0} . Id = {1}", TextOf(owner), owner->Id()));
}

void StabilityChecker::Release(std::uint64_t owner) {
    auto found = LockObjets.find(owner);
    if (found == LockObjets.end()) return;
    --found->second.count;
    Log("DecreaseLock", found->second);
    if (found->second.count == 0) LockObjets.erase(found);
    CallLater(releaseSeconds, [this] { Drop(1); });
}

void StabilityChecker::DecreaseLock(int quantity) {
    if (quantity > 0) Drop(quantity);
}

void StabilityChecker::CleanLocksForObject(const Component* owner) {
    auto found = owner ? LockObjets.find(owner->Id()) : LockObjets.end();
    if (found == LockObjets.end()) return;
    int locks = found->second.count;
    LogWarning(Format("Warning, object {0} is being cleaning pending stability locks: {1} ID = {2}", TextOf(owner),
                      locks, owner->Id()));
    LockObjets.erase(found);
    Drop(locks);
}

void StabilityChecker::Drop(int quantity) {
    if (unstableLock <= 0) return;
    NoteWork();
    unstableLock = std::max(0, unstableLock - quantity);
    if (unstableLock == 0) Check();
}

void StabilityChecker::Check() { Match3BoardGameLogic::TryCheckStableBoard(); }

void StabilityChecker::TryCheckStableBoard() {
    if (!IsCheckingStableBoard && IsWorking()) CheckStableBoard();
}

void StabilityChecker::CheckStableBoard() {
    if (!IsStable()) return;
    IsCheckingStableBoard = true;
    unstableLock = 0;
    Guarded([this] {
        if (matchesFinder && matchesFinder->FindMatches(true) && tileMovementService)
            tileMovementService->DestroyLastFoundMatches(false, false);
    });
    IsCheckingStableBoard = false;
    if (!IsStable()) return;

    OnStableBoard.Raise();
    OnPostStableBoard.Raise();
    if (matchesFinder && !matchesFinder->FindMatches(true)) RaiseOnNotMatchesFound();
}

StabilityLock::StabilityLock(const Component& component) {
    if (!StabilityChecker::IsInstanceValid()) return;
    StabilityChecker::Instance()->IncreaseLock(&component);
    owner = component.Id();
}

StabilityLock::~StabilityLock() {
    if (owner && StabilityChecker::IsInstanceValid()) StabilityChecker::Instance()->Release(owner);
}

}    // namespace game
