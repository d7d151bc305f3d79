#include "SharedVariablesPlayerPrefs.h"

#include "engine/base/Preferences.h"
#include "engine/base/Process.h"
#include "platform/Secrets.h"

namespace game {

SharedVariablesPlayerPrefs::SharedVariablesPlayerPrefs() {
    auto kept = The<Preferences>().GetString(PF_KEY_USER_ID);
    SetIDs(platform::RandomId(), kept.empty() ? platform::RandomId() : kept);
}

void SharedVariablesPlayerPrefs::UserID(std::string value) {
    if (value.empty()) return;
    userId = std::move(value);
    The<Preferences>().SetString(PF_KEY_USER_ID, userId);
}

void SharedVariablesPlayerPrefs::SetIDs(std::string session, std::string user) {
    sessionID = std::move(session);
    UserID(std::move(user));
}

}    // namespace game
