#pragma once

#include "app/fsm/FSM.h"

namespace engine {
class Label;
}

namespace game {

class GridZoneController;
class InitializeGameInAnyScene;
class VirtualCameraSelector;
class YardLoading;

// Leads through a visit to the yard. It has no states yet: it loads the yard, lets the player look around, and hands
// over to the next level.
class HomeFSM : public FSM {
public:
    void PlayNextLevel();

    Ref<InitializeGameInAnyScene> initializeGameInAnyScene;    // starts the game where the yard is opened by itself
    Ref<VirtualCameraSelector> virtualCameraSelector;
    Ref<GridZoneController> gridZoneController;
    Ref<YardLoading> yardLoading;
    Ref<Label> nextLevelLabel;

    void OnStart() override;

private:
    void InitializeFSM();
    void LoadGarden();
    void IntroduceGarden();
    void Browse();
};

}    // namespace game
