#pragma once

#include "services/messages/CloudMessageListener.h"

namespace game {

class CloudMessagePopUpManager;

// Asks the player to update the game when a push message has announced a newer version, and again at every start until
// that is done.
class CloudMessageUpdateGameManager : public Object {
public:
    static constexpr const char* GAMEVERSION = "gameVersion";              // in messages and in the launch intent
    static constexpr const char* KEYPREFGAMEVERSION = "keyGameVersion";    // preferences: the newest one announced

    explicit CloudMessageUpdateGameManager(CloudMessagePopUpManager& popUps);

    void ReadIntent();    // each time the game comes to the front: a message may have opened it
    void CheckVersion(const std::string& text);

private:
    void OnTokenReceived();
    void OnMessageReceived(const platform::Message& message);
    void ShowUpdateGamePanel();
    static std::string LoadVersion();
    static void SaveVersion(const std::string& text);

    CloudMessageListener listener;
    CloudMessagePopUpManager& CloudPopUpManager;
    Connections connections;
};

}    // namespace game
