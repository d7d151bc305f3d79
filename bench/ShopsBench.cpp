#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "content/Content.h"
#include "engine/base/Log.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Surface.h"
#include "home/products/ProductsManager.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/rewards/AchievementsManagerService.h"
#include "services/session/GameConfigReaderService.h"
#include "ui/popups/achievements/AchievementsPopup.h"
#include "ui/popups/adoption/AdoptDogsPopup.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"
#include "ui/popups/daily/DailyRewardPopup.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"
#include "ui/popups/information/ProductInfoPopup.h"
#include "ui/popups/information/RewardPopups.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

// What other threads prepare meanwhile, such as the meshes of dogs, holds no frame up.
double ThreadSeconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

// The splash screen of a game that has shown no shop yet, without a graphics card.
struct BeforeShops {
    BeforeShops() {
        PrepareContent();
        process.RunFrames(90);
        Draw(3);
    }
    void Draw(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            process.RunFrames(1);
            The<Drawing>().DrawScenes(surface, {1280, 720}, false);
        }
    }

    // The dearest frame in the half second from the call on, which counts to the first. It has to stay below 50 ms.
    void Measure(benchmark::State& state, const std::function<void()>& open) {
        for (auto _ : state) {
            double dearest = 0;
            for (int frame = 0; frame < 30; ++frame) {
                auto start = ThreadSeconds();
                if (frame == 0) open();
                Draw(1);
                dearest = std::max(dearest, ThreadSeconds() - start);
            }
            state.SetIterationTime(dearest);
        }
    }

    LogCapture log;
    Process process;
    Pixels pixels{1280, 720};
    SoftwareSurface surface{pixels};
    GenericHardCoinShop shop;
};

void OpenGemShop(benchmark::State& state) {
    BeforeShops game;
    game.Measure(state, [&] { game.shop.Enter(); });
}
BENCHMARK(OpenGemShop)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void ExtendGemShop(benchmark::State& state) {
    BeforeShops game;
    game.shop.Enter();
    game.Draw(30);
    game.Measure(state, [&] { game.shop.ShowExtendedShop(); });
}
BENCHMARK(ExtendGemShop)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void OpenBoosterShop(benchmark::State& state) {
    BeforeShops().Measure(state, [] {
        auto& package = Service<GameConfigReaderService>().GameConfig().boosterPackageList.front();
        PopUpManager::Instance()->PreloadPopUp<BoosterShopPopup>(PopUpType::BoosterShop).SetPopup(package, false, 1);
        PopUpManager::Instance()->Show(PopUpType::BoosterShop, false);
    });
}
BENCHMARK(OpenBoosterShop)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// ---- The popups of dogs and rewards

template<class Popup> void Open(benchmark::State& state, PopUpType type, void (*fill)(Popup&)) {
    BeforeShops().Measure(state, [&] {
        fill(PopUpManager::Instance()->PreloadPopUp<Popup>(type));
        PopUpManager::Instance()->Show(type, false);
    });
}

void OpenAdoption(benchmark::State& state) {
    Open<AdoptDogsPopup>(state, PopUpType::AdoptDogsPopup, [](auto& popup) { popup.Init({}); });
}
void OpenDogWindow(benchmark::State& state) {
    Open<DogDataWindowPopup>(state, PopUpType::DogDataWindowPopup, [](auto& popup) {
        popup.Init(*Service<DogsDataManagerService>().GetDog(DogType::Poodle));
    });
}
void OpenAchievements(benchmark::State& state) {
    Open<AchievementsPopup>(state, PopUpType::SetupSchematics, [](auto& popup) {
        popup.Initialize(Service<AchievementsManagerService>().SetupSchematicsList());
    });
}
void OpenDailyReward(benchmark::State& state) {
    Open<DailyRewardPopup>(state, PopUpType::DailyRewardPopup, [](auto& popup) {
        popup.Init({Service<DailyRewardsManagerService>().GetCurrentDailyRewardCollection(), 3});
    });
}
void OpenProductInfo(benchmark::State& state) {
    Open<ProductInfoPopup>(state, PopUpType::ProductInfoPopup, [](auto& popup) {
        popup.productInfo = Service<ProductsManager>().GetProduct(1);
        popup.Initialize();
    });
}
void OpenHappiness(benchmark::State& state) {
    Open<HappinessCoreLoopPopup>(state, PopUpType::HappinessCoreLoop, [](auto& popup) { popup.Initialize(); });
}
BENCHMARK(OpenAdoption)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDogWindow)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAchievements)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDailyReward)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenProductInfo)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenHappiness)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}    // namespace
}    // namespace game
