#include "DeveloperTools.h"

#include "app/events/GameEvents.h"
#include "content/debug/DebugParts.h"
#include "home/flow/HomeFSM.h"
#include "match3/flow/states/GameFSM.h"
#include "platform/local/LocalBackend.h"

namespace game {

template<class Machine> static Machine* MachineOf(const Scene& scene) {
    for (auto& root : scene.Roots())
        if (auto* machine = root->Find<Machine>()) return machine;
    return nullptr;
}

// The tools are put together outside the scene, so that their hooks find them whole.
template<class Machine> static void AddDeveloperTools(const Scene& scene, void (*build)(SceneObject&, Machine&)) {
    auto* machine = MachineOf<Machine>(scene);
    if (!machine) return;
    auto tools = std::make_unique<SceneObject>("Developer Tools");
    build(*tools, *machine);
    machine->Host().InScene()->Adopt(std::move(tools));
}

void EnableDeveloperTools() {
    struct DeveloperTools {
        Connection loads;
    };
    The<platform::LocalBackend>().functions.servesDevelopers = true;
    The<DeveloperTools>().loads = The<Scenes>().OnLoaded.Subscribe([](const Scene& scene) {
        AddDeveloperTools(scene, debugparts::BuildLevelTools);
        AddDeveloperTools(scene, debugparts::BuildYardTools);
        The<EnableDebugButtonsInGameEvent>().Fire();
    });
}

}    // namespace game
