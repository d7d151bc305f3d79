#include "Content.h"

#include "content/StartScreen.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

namespace game {

void PrepareContent() {
    auto& scenes = The<Scenes>();
    scenes.Register(1, "Init", BuildInitScene);
    scenes.Load("Init");
}

}    // namespace game
