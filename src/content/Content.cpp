#include "Content.h"

#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/Playground.h"
#include "content/board/Tiles.h"
#include "content/popups/Popups.h"
#include "content/splash/SplashScenes.h"
#include "content/StartScreen.h"
#include "content/startup/Startup.h"
#include "engine/base/Process.h"
#include "engine/drawing/Visual.h"
#include "engine/scene/Scenes.h"

namespace game {

void PrepareContent() {
    SortingLayer::SetOrder({"Default", "Popups", "Loading", "Fade"});
    RegisterStartScenes();
    RegisterSplashScenes();
    RegisterPersistentObjects();
    RegisterPopups();
    RegisterBoard();
    RegisterTiles();
    RegisterEffects();
    RegisterGoalsAndLimits();
    RegisterPlayground();
    The<Scenes>().Load(0);
}

}    // namespace game
