#include "Content.h"

#include "content/board/LevelLogic.h"
#include "content/dogs/Breeds.h"
#include "content/home/tutorials/features/FeatureTutorials.h"
#include "content/home/tutorials/first/FirstTutorials.h"
#include "content/level/Playground.h"
#include "content/popups/Popups.h"
#include "content/products/Products.h"
#include "content/splash/SplashScenes.h"
#include "content/StartScreen.h"
#include "content/startup/Startup.h"
#include "content/yard/YardScene.h"
#include "engine/base/Process.h"
#include "engine/drawing/Visual.h"
#include "engine/scene/Scenes.h"

namespace game {

void PrepareContent() {
    SortingLayer::SetOrder({"Tile", "Default", "UI", "Popups", "Loading", "Fade"});
    RegisterStartScenes();
    RegisterSplashScenes();
    RegisterPersistentObjects();
    RegisterPopups();
    RegisterProducts();
    RegisterBreeds();
    RegisterYard();
    RegisterFirstTutorials();
    RegisterFeatureTutorials();
    RegisterLevelContent();
    RegisterPlayground();
    The<Scenes>().Load(0);
}

}    // namespace game
