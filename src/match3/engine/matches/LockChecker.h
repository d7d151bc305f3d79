#pragma once

#include "app/services/Singleton.h"

#include <unordered_map>

namespace game {

// Counts the locks of cells and tiles. The board is not reshuffled while there is one.
class LockChecker : public Singleton<LockChecker> {
public:
    void RegisterLock(const Component& owner);
    void UnregisterLock(const Component& owner);
    bool IsLocked() const { return !lockObjets.empty(); }

    bool activateLog = false;

private:
    void Log(std::string_view what, const Component& owner, int locks) const;

    std::unordered_map<std::uint64_t, int> lockObjets;    // by the owner's id
};

}    // namespace game
