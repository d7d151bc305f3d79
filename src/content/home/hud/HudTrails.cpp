#include "content/home/hud/HudParts.h"
#include "ui/home/trails/TrailsGenerators.h"

namespace game {

template<class Generator, class Element = TrailElement>
static Generator& AddTrailsOf(GeneratorTrailsSelector& selector, TrailElementType kind, float iconSize) {
    auto& object = AddElement(selector, std::string(NameOf(kind))).Host();
    auto& icon = AddImage(object, "icon", "interface/star").KeepProportions();
    icon.PlaceAt(at::centre, {}, {iconSize, iconSize}).takesTouches = false;
    icon.Host().Active(false);
    auto& element = icon.Host().Add<Element>();
    element.image = &icon;
    element.quantity = &AddNumber(icon, "quantity", 40).PlaceAt(at::bottomRight, {}, {100, 48});

    auto& generator = object.Add<Generator>();
    generator.trailElement = &element;
    generator.positionToInstantiateElement = &AddElement(object, "start").Host();
    generator.easeType = Ease::InBack;
    generator.timeTravel = 0.5f;
    selector.trailsData.push_back({&generator, kind});
    return generator;
}

// Lengths are in the camera's units: the screen is 10 high.
static void AddCoinTrails(GeneratorTrailsSelector& selector) {
    auto& coins = AddTrailsOf<CoinsTrailsGenerator, CoinTrailElement>(selector, TrailElementType::Coins, 76);
    coins.easeType = Ease::InQuad;
    coins.timeBetweenInstancesOfTrail = 0.01f;    // there may be thirty
    coins.punchDuration = 0.25f;
    coins.randomValueToInstantiate = {0, 0.015f};
    coins.randomSpeedOffset = {0, 0.1f};
    coins.randomPositionOffsetXAxis = {-0.9f, 0.9f};
    coins.randomPositionOffsetYAxis = {-0.2f, 0.9f};
    auto& coin = coins.trailElement->Host().Need<CoinTrailElement>();
    coin.jumpPower = 0.8f;
    coin.randomPunchOffset = {0.2f, 0.45f};
    coin.punchDuration = {0.12f, 0.2f};
    coin.punchForce = {4, 8};
}

GeneratorTrailsSelector& AddRewardTrails(Under canvas) {
    using enum TrailElementType;
    auto& selector = AddElement(canvas, "trails").Host().Add<GeneratorTrailsSelector>();
    selector.parentToInstantiate = &selector.Host();
    AddCoinTrails(selector);
    AddTrailsOf<PremiumCoinsTrailsGenerator>(selector, PremiumCoins, 88);
    AddTrailsOf<EnergyTrailGenerator>(selector, InfiniteMinuteLife, 120);
    for (auto kind : {InGameElements, WaglyPassLevels, LevelQuestLevels, Achievements, Rainbow})
        AddTrailsOf<GenericTrailsGenerator>(selector, kind, 120);
    return selector;
}

}    // namespace game
