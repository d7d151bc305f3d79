#pragma once

#include "app/services/LoadableComponent.h"
#include "engine/scene/Component.h"

namespace game {

// The services in the order in which they start. What only serves others may be left out, unless it has a second step
// after the remote configuration.
struct ServiceList : DataAsset {
    std::vector<DataAsset*> loadablesSO;
    static Members Fields(auto list) { return Named<&ServiceList::loadablesSO>(list); }
};

// Starts and registers all services, each after those that it depends on. Once in a process: after a restart of the game
// they are still there. What a service throws ends the start.
class Installer : public Component {
public:
    void Init();

    ServiceList* services = nullptr;
};

}    // namespace game
