#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "content/Content.h"
#include "engine/base/Log.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Surface.h"
#include "services/session/GameConfigReaderService.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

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
            std::clock_t dearest = 0;
            for (int frame = 0; frame < 30; ++frame) {
                auto start = std::clock();
                if (frame == 0) open();
                Draw(1);
                dearest = std::max(dearest, std::clock() - start);
            }
            state.SetIterationTime(static_cast<double>(dearest) / CLOCKS_PER_SEC);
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

}    // namespace
}    // namespace game
