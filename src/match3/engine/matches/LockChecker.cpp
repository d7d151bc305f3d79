#include "LockChecker.h"

#include "engine/base/Strings.h"

namespace game {

void LockChecker::Log(std::string_view what, const Component& owner, int locks) const {
    if (activateLog)
        LogInfo(Format("[LockChecker] {0}. Obj = {1}:{2}. Locks = {3}", what, owner.Host().name, owner.Id(), locks));
}

void LockChecker::RegisterLock(const Component& owner) { Log("RegisterLock", owner, ++lockObjets[owner.Id()]); }

void LockChecker::UnregisterLock(const Component& owner) {
    auto found = lockObjets.find(owner.Id());
    if (found == lockObjets.end()) return LogError("Unlocking element but no had been locked first");
    int locks = --found->second;
    if (locks == 0) lockObjets.erase(found);
    Log("UnregisterLock", owner, locks);
}

}    // namespace game
