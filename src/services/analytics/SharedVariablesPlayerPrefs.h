#pragma once

#include "services/analytics/AnalyticRecorders.h"

namespace game {

// The player's id for the analytics, which the preferences keep for ever, and a new one for each run.
class SharedVariablesPlayerPrefs : public IAnalyticSharedVariables {
public:
    static constexpr const char* PF_KEY_USER_ID = "WGSDK_USER_ID";    // preferences

    SharedVariablesPlayerPrefs();

    std::string& UserLocationOverride() override { return userLocationOverride; }
    const std::string& SessionID() const override { return sessionID; }
    const std::string& UserID() const override { return userId; }
    void UserID(std::string value);    // an empty one changes nothing
    void SetIDs(std::string sessionID, std::string userID);

private:
    std::string userId, sessionID, userLocationOverride;
};

}    // namespace game
