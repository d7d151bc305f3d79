#include "DataController.h"

#include "engine/base/DataAssets.h"
#include "engine/base/Process.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Templates.h"
#include "match3/board/AbstractBoardController.h"

namespace game::DataController {

// The name comes from a level's file, so it is looked up among the templates, never as a file.
AbstractBoardController* GetController(const std::string& name) {
    if (name.empty()) return nullptr;
    auto* controller = The<Templates>().Find<AbstractBoardController>("Controllers/" + name);
    if (!controller) LogError("[DataController] Controller not exits. name = " + name);
    return controller;
}

const Sprite* GetGizmo(const std::string& gizmo) {
    auto name = "MosraFramework/Gizmos/" + gizmo;
    if (ReadAsset("art/" + name + ".svg")) return The<Sprites>().Load(name);
    LogError("[DataController] Gizmo not exits = " + gizmo);
    return nullptr;
}

}    // namespace game::DataController
