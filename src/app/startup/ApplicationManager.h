#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <memory>

namespace game {

// What lasts from the start of the game to its end, whatever scene is shown: starts the services, answers what the
// backend pushes to the device, counts the time that the game is played, has the device remind the player of it, and
// begins the game anew.
class ApplicationManager : public Component {
public:
    static ApplicationManager* Instance() { return instance.Get(); }    // null before the first Init
    void Init();                                                        // takes the place of an earlier one
    void InitRestOfManagers();                                          // once the player's progress is settled
    bool Initialized() const { return initialized; }

    void IsHome(bool isHome);    // only there the popups appear that push messages ask for

    // Begins with the start screen again. The services stay, with all that they hold.
    void RestartGame();

    void OnFocus(bool gained) override;
    void OnQuit() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool autoLogOut = false;    // signs the player out when the game ends or restarts

private:
    struct CloudMessages;

    void InitSingleton();

    bool initialized = false;
    bool inForeground = true;
    float timeAccum = 0;
    std::shared_ptr<CloudMessages> cloudMessages;    // from InitRestOfManagers on
    Connection saveFailure;

    static inline Ref<ApplicationManager> instance;
};

}    // namespace game
