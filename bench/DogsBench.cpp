#include "app/services/ServiceLocator.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "content/Content.h"
#include "content/yard/YardPlan.h"
#include "data/ProductInfo.h"
#include "engine/base/Random.h"
#include "engine/drawing/depth/Stopwatch.h"
#include "engine/scene/Scenes.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// Every zone is open, and the loader finds places for three of each product.
void FillSavegame(int dogs) {
    auto& progress = Service<SavegameManagerService>();
    for (auto& plan : yard::zonePlans) progress.UnlockedUnlockedAreaNameList().push_back(plan.area);
    for (auto* product : The<DataAssets>().Load<ProductsList>("catalogue/products.json").products)
        for (int i = 0; i < 3; ++i) {
            int id = ++progress.CurrentProductBoughtIndex();
            progress.ProductList().push_back(std::make_shared<ProductBrought>(
                ProductBrought{id, product->id, 1, true, id % 5 + 1, {id * 7 % 17, id * 5 % 13}, 0}));
        }
    progress.AdoptedDogsList().clear();
    for (int id = 1; id <= dogs; ++id)
        progress.AdoptedDogsList().push_back(std::make_shared<AdoptedDog>(AdoptedDog{id, static_cast<DogType>(id)}));
}

// A frame of the shipped yard without its drawing. The aim: 24 dogs add at most half of DrawTiles/300 to it.
void YardLogicWithDogs(benchmark::State& state) {
    LogCapture log;
    Process process;
    The<Random>().Seed(1);
    PrepareContent();
    process.RunFrames(60);
    auto& tutorials = Service<HomeTutorialManager>();
    for (auto& config : tutorials.homeTutorialSet->tutorials) tutorials.SaveTutorialAsCompleted(config.tutorialName);
    FillSavegame(static_cast<int>(state.range(0)));
    GameSessionData::Find()->previousSceneType = SceneType::SplashScene;
    The<Scenes>().Load("HomeResort2D");
    process.RunFrames(600);

    double worst = 0;
    for (auto _ : state) {
        Stopwatch watch;
        process.RunFrames(1);
        worst = std::max(worst, watch.Seconds());
    }
    state.counters = {{"worst ms", worst * 1000}, {"dogs", The<Scenes>().FindAllTagged("Dog").size()}};
}

BENCHMARK(YardLogicWithDogs)->Arg(0)->Arg(24)->Iterations(7200)->Unit(benchmark::kMillisecond);

}    // namespace
}    // namespace game
