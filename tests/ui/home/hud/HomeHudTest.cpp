#include "ui/home/hud/HomeHUD.h"
#include "app/events/GameEvents.h"
#include "app/popups/GameDataGetterManager.h"
#include "engine/ui/Image.h"
#include "home/builder/building/BuilderInputController.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/products/ProductsManager.h"
#include "services/economy/HappinessManagerService.h"
#include "services/economy/LivesManagerService.h"
#include "tests/home/flow/PlayedHome.h"
#include "tests/home/tutorials/Guidance.h"
#include "ui/home/badges/ShopAlerts.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/home/counters/UIHappinesController.h"
#include "ui/home/counters/UILivesController.h"
#include "ui/home/hud/AchievementsButtonView.h"
#include "ui/home/hud/GameLevelButton.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/home/hud/UnlocksAtLevelMessage.h"
#include "ui/home/menus/ContextualMenus.h"
#include "ui/home/trails/TrailsGenerators.h"

namespace game {
namespace {

using testing::ElementsAre;

struct HomeScreen : PlayedHome {
    static HomeUIController& Ui() { return InScene<HomeUIController>(); }
    static SceneObject& Named(std::string_view name) { return *Ref(Ui().Host().FindChild(name)); }
    static const std::string& Coins() { return Ui().normalCoinsController->numberText->text; }
    static const std::string& Gems() { return Ui().gemCoinsCoinsController->numberText->text; }
    static UILivesController& Lives() { return *Ui().uiLivesController; }
    static UIHappinesController& Bar() { return *Ui().uiHappinessController; }
    static HappinessManagerService& Happiness() { return Service<HappinessManagerService>(); }

    // Notes the event in place of all who would act on it.
    template<class... Args> void Overhear(Event<Args...>& event, std::string name) {
        event.Clear();
        Note(event, std::move(name));
    }
    template<class... Args> void Note(Event<Args...>& event, std::string name) {
        listening += event.Subscribe([this, name](Args...) { told.push_back(name); });
    }
    Names Told() { return std::exchange(told, {}); }

    GenericTrailsGenerator& Aim(TrailElementType kind, const ITrailReceiver& counter, int quantity) {
        auto& selector = InScene<GeneratorTrailsSelector>();
        auto& generator = *selector.GetTrailElementDataByTrailElementType(kind).GeneratorTrailsGenerator;
        generator.Initialization();
        generator.SetQuantityToUpdate(quantity);
        generator.UpdateTrailPosition(counter.GetTrailReceiver(), counter.GePunchableElement(), {},
                                      selector.ParentToInstantiate());
        generator.OnDoSoundAction = [this](const std::string& key) { told.push_back(key); };
        return generator;
    }
    void Fly(TrailElementType kind, const ITrailReceiver& counter, int quantity, int each) {
        Aim(kind, counter, quantity)
            .GenerateTrails(Service<GameDataGetterManager>().GetSpriteForTrailElement(kind),
                            TrailsUtils::GenerateTrailDataList(quantity, each), {}, {}, false);
    }

    Names told;
    Connections listening;
};

TEST_F(HomeScreen, EveryButtonActsOnceOnEveryShapeOfScreen) {
    Progress().Coins() = 12450;
    Progress().Lives() = 0;
    GoHome();
    Happiness().AddHappiness(300);
    auto& achievements = The<SetAchievementsButtonVisibilityEvent>();
    achievements.showButton = true;
    achievements.alertQuantity = 2;
    achievements.Fire();
    Ui().uIAchievementsController->Init();
    Ui().Init();
    EXPECT_EQ(Ui().uIAchievementsController->achievementsButtonView->alertQuantity->text, "2");

    const std::pair<std::string, Event<> HomeHUD::*> buttons[]{
        {"play", &HomeHUD::OnBtnHomePlay},       {"shop", &HomeHUD::OnOpenShop},
        {"adopt", &HomeHUD::OnOpenAdoptDogList}, {"search", &HomeHUD::OnSearchDog},
        {"settings", &HomeHUD::OnSettings},      {"achievements", &HomeHUD::OnShowAchievements},
        {"lives", &HomeHUD::OnBuyMoreLives},     {"coins", &HomeHUD::OnNeedMoreCoinsPanel},
        {"gems", &HomeHUD::OnBuyPremiumCoins},   {"happiness", &HomeHUD::OnHappinessBarTap}};
    for (auto& [name, event] : buttons) Overhear(*Ui().homeHUD.*event, name);
    for (Vector2 size : {Vector2{1024, 768}, {1600, 720}}) {
        The<Screen>().Resize(size);
        Wait(0.6);
        Picture("hud-" + ToText(static_cast<int>(size.x)));
        for (auto& [name, event] : buttons) {
            Tap(name);
            EXPECT_THAT(Told(), ElementsAre(name));
        }
    }
}

TEST_F(HomeScreen, TheYardsButtonsComeWithTheFirstWinAndTheLevelEndsWithTheCampaign) {
    Progress().MaxLevelWon() = 0;
    GoHome();
    for (auto* name : {"shop", "adopt", "search"}) EXPECT_FALSE(Named(name).IsActive()) << name;
    Progress().MaxLevelWon() = 1;
    ComeBack();
    Until([] { return Ui().HomeIsShown(); });
    for (auto* name : {"shop", "adopt", "search"}) EXPECT_TRUE(Named(name).IsActive()) << name;

    auto& level = *Ui().gameLevelButton;
    EXPECT_EQ(level.levelTxt->text, "2");
    level.Init(50, 50, false);
    EXPECT_EQ(level.levelTxt->text, "50");
    level.ActivateInfiniteMode();
    level.Init(50, 50, true);
    EXPECT_EQ(level.levelTxt->text, "");
    EXPECT_TRUE(level.buttonInfiniteImage->IsEnabled());
}

TEST_F(HomeScreen, TheShopsBadgeCountsWhatWasNotSeen) {
    GoHome();
    auto& products = Service<ProductsManager>();
    auto& badge = *Ui().shopBtnAlertController;
    ASSERT_GT(products.GetNewUnlockedProductsQuantity(), 0);
    EXPECT_TRUE(badge.unlockedAlertIcon->IsActive());
    EXPECT_EQ(badge.quantityUnlockedText->text, ToText(products.GetNewUnlockedProductsQuantity()));
    for (auto* product : products.GetProductsUnlocked()) products.UpdateViewedProduct(product->id);
    Ui().RecalculateShopAlertQuantityAfterClosingShop();
    EXPECT_FALSE(badge.unlockedAlertIcon->IsActive());
}

TEST_F(HomeScreen, EveryReturnIsAnnouncedHoweverShortTheAbsence) {
    GoHome();
    Note(Ui().OnUIHomeShown, "shown");
    Note(Ui().OnUIHomeHidden, "hidden");
    for (bool fast : {false, true})
        for (int frames : {1, 5, 40}) {
            Ui().HideHome(fast, false);
            game->process.RunFrames(frames);
            Ui().ShowHome(false);
            Wait(0.8);
            EXPECT_THAT(Told(), ElementsAre("hidden", "shown")) << fast << " " << frames;
        }
}

TEST_F(HomeScreen, ACinematicLeavesOnlyTheSkipButton) {
    GoHome();
    Overhear(Ui().homeHUD->OnSkipBlackStripes, "skip");
    Overhear(Ui().homeHUD->OnBtnHomePlay, "play");
    auto play = Ui().canvas->ToScreen(Named("play").Position() + Vector3{0, 0.45f, 0});
    Ui().HideHome(false, true);
    Ui().ShowSkip();
    Wait(0.6);
    EXPECT_FALSE(Canvas::HitTest(play));
    Happiness().AddHappiness(100, Progress().AdoptedDogsList().front());
    Wait(1);
    Picture("cinematic");
    auto skip = Ui().canvas->ToScreen(Named("skip").Position());
    Touch(skip);
    Ui().HideSkip();
    Ui().ShowHome(true);
    Wait(0.5);
    Touch(skip);    // too late: "Play" is there
    Wait(0.1);
    EXPECT_FALSE(Named("skip").IsActive());
    Touch(skip);
    EXPECT_THAT(Told(), ElementsAre("skip", "play"));
}

TEST_F(HomeScreen, ALockedZoneSpeaksOnceAtATime) {
    GoHome();
    auto messages = [] { return The<Scenes>().FindAll<UnlocksAtLevelMessage>(); };
    Ui().ShowUnlocksAtLevel(3);
    Wait(1);
    Ui().ShowComingSoonMessage();
    Picture("zone");
    ASSERT_EQ(messages().size(), 1u);
    EXPECT_EQ(messages()[0]->unlockAtLevelLabel->text, "Opens at happiness level 3");
    EXPECT_TRUE(messages()[0]->zoneIcon->sprite);
    EXPECT_EQ(Heard("UiZoneBlocked"), 1);
    Wait(1.2);
    Ui().ShowComingSoonMessage();
    ASSERT_EQ(messages().size(), 1u);
    EXPECT_FALSE(messages()[0]->zoneIcon->Host().IsActive());
    EXPECT_EQ(Heard("UiZoneBlocked"), 2);
    for (const Sprite* icon : Service<GameDataGetterManager>().SpriteZoneIconList) EXPECT_TRUE(icon);
}

TEST_F(HomeScreen, TheBackKeyAsksToQuitOnlyInAnIdleYard) {
    GoHome();
    Overhear(Ui().homeHUD->OnShowQuitConfirmationPopup, "quit");
    Tap("play");
    UntilOpen(PopUpType::LevelInfo);
    PressBack();
    UntilIdle();
    Ui().BlockBackButton();
    PressBack();
    Ui().AllowBackButton();
    auto& tutorial = RunTutorial();
    PressBack();
    tutorial.Host().DestroyNow();
    EXPECT_THAT(Told(), ElementsAre());
    PressBack();
    EXPECT_THAT(Told(), ElementsAre("quit"));
}

// ---- Counters and trails

TEST_F(HomeScreen, CoinsEndAtWhatTheSavegameHolds) {
    Progress().Coins() = 120;
    Session().retrievedCoinsInLastLevel = 20;
    SetOut();
    Until([] { return The<Scenes>().FindFirst<TrailElement>(); });
    EXPECT_EQ(Coins(), "100");
    UntilIdle();
    EXPECT_EQ(Coins(), "120");
    EXPECT_EQ(Named("coin counter").Need<ShowCoinsNumberView>().updateText->text, "+20");

    // A sale tells its total while a reward is still in flight.
    Progress().Coins() += 200;
    Fly(TrailElementType::Coins, *Ui().normalCoinsController, 200, 20);
    Wait(0.7);
    Picture("coins");
    Progress().Coins() += 50;
    for (int frame = 0; frame < 180; ++frame) {
        // The counter is told again and again while it counts, and never leaps.
        if (frame % 10 == 0 && frame < 30) Service<ProductsManager>().ThrowUpdateCoinsEvent();
        int before = *ParseInt(Coins());
        game->process.RunFrames(1);
        EXPECT_LE(*ParseInt(Coins()) - before, 20);
    }
    EXPECT_EQ(Coins(), "370");

    // Nobody tells of these.
    Progress().Coins() = 70;
    Progress().PremiumCoins() = 7;
    The<InitializeHomeUIControllerEvent>().Fire();
    Wait(0.6);
    EXPECT_EQ(Coins() + " " + Gems(), "70 7");
}

TEST_F(HomeScreen, TheGemsAreMarkedFromTheBeginningOfASaleToItsEnd) {
    Dictionary published;
    published.Set(RemoteConfigStrings::ShopSalesStartDate, (Now() + TimeSpan::FromHours(1)).ToText());
    published.Set(RemoteConfigStrings::ShopSalesEndDate, (Now() + TimeSpan::FromHours(3)).ToText());
    Restart(Now(), WriteJson(published));
    GoHome();
    for (bool isOnSale : {false, true, false}) {
        EXPECT_EQ(Ui().gemCoinsCoinsController->discount->IsActive(), isOnSale);
        SetClock(Now() + TimeSpan::FromHours(2));
        Tap("play");
        Answer(PopUpType::LevelInfo, "close");
        UntilIdle();
    }
}

TEST_F(HomeScreen, GemsArriveOneByOneAndAreCountedTogether) {
    Progress().PremiumCoins() = 10;
    GoHome();
    Progress().PremiumCoins() += 25;
    Note(The<UpdatePremiumCoinsWithAmountByTrailsEvent>().OnFire, "counted");
    Fly(TrailElementType::PremiumCoins, *Ui().gemCoinsCoinsController, 25, 10);
    Wait(0.45);
    for (auto& expected : std::vector<Names>{{}, {"UiGoalCount"}, {"UiGoalCount"}, {"UiGoalCount", "counted"}}) {
        EXPECT_EQ(Told(), expected);
        Wait(0.1);
    }
    Wait(0.5);
    EXPECT_EQ(Gems(), "35");
    EXPECT_EQ(Ui().gemCoinsCoinsController->punchableElement->LocalScale(), (Vector3{1, 1, 1}));
    EXPECT_FALSE(The<Scenes>().FindFirst<TrailElement>());
}

TEST_F(HomeScreen, AnIconFliesOnceAndEveryBatchEnds) {
    GoHome();
    auto end = [this] { told.push_back("end"); };
    for (auto kind : {TrailElementType::Coins, TrailElementType::InGameElements}) {
        auto& generator = Aim(kind, *Ui().gameLevelButton, 0);
        generator.GenerateTrail(nullptr, 1, end);
        Wait(0.4);
        generator.GenerateTrail(nullptr, 1, end);
        Wait(2);
        EXPECT_THAT(Told(), ElementsAre("UiGoalCount", "UiGoalCount", "end"));
        Aim(kind, *Ui().gameLevelButton, 0).GenerateTrails(nullptr, {}, {}, end, false);
        Wait(0.1);
        EXPECT_THAT(Told(), ElementsAre("end"));
    }
}

TEST_F(HomeScreen, LivesCountDownButNeverBelowZero) {
    GoHome();
    auto& label = Lives().labelText->text;
    Lives().StartRefreshCoroutine({.elapsedLiveRegenerationSeconds = 90});
    EXPECT_EQ(label, "28:30");
    EXPECT_TRUE(Lives().buttonImg->IsActive() && Lives().button->interactable);
    Wait(1.05);
    EXPECT_EQ(label, "28:29");
    SetClock(Now() + TimeSpan::FromSeconds(360));    // while the device sleeps
    Wait(1.05);
    EXPECT_EQ(label, "22:28");
    Lives().StartRefreshCoroutine({.elapsedLiveRegenerationSeconds = 1799, .lives = 1});
    Wait(3.1);
    EXPECT_EQ(label, "00:00");
    EXPECT_FALSE(Lives().buttonImg->IsActive() || Lives().button->interactable);

    Progress().Lives() = 0;
    Progress().AddInfiniteLivesMinutes(26 * 60 + 6);
    Note(The<UpdateInfiniteTimeEvent>().OnFire, "time");
    Fly(TrailElementType::InfiniteMinuteLife, Lives(), 2, 1);
    Wait(1.3);
    Picture("unlimited");
    EXPECT_THAT(Told(), ElementsAre("UiGoalCount", "time", "UiGoalCount", "time"));
    EXPECT_EQ(label, "01d 02h 05m");
    EXPECT_TRUE(Lives().infiniteSymbol->IsActive());
    Progress().InfiniteLivesEndDate() = Now() + TimeSpan::FromHours(6);
    The<UpdateInfiniteTimeEvent>().Fire();
    SetClock(Progress().InfiniteLivesEndDate() - TimeSpan::FromSeconds(3 * 3600 + 30));
    Wait(1.05);
    EXPECT_EQ(label, "03h 00m");
    SetClock(Progress().InfiniteLivesEndDate());
    Wait(1.05);
    EXPECT_EQ(label, "Full");
    EXPECT_EQ(Lives().quantityText->text, ToText(Progress().MaxLives()));
    EXPECT_FALSE(Lives().infiniteSymbol->IsActive());
}

TEST_F(HomeScreen, TheTimeToTheNextLifeIsRightAsSoonAsTheYardComesToRest) {
    GoHome();
    auto noon = DateTime::Of(2024, 5, 7, 12);
    SetClock(noon);
    Progress().Lives() = 0;
    Wait(0.1);
    SetClock(noon + TimeSpan::FromSeconds(90.5));
    The<InitializeHomeUIControllerEvent>().Fire();
    Wait(0.1);
    EXPECT_EQ(Lives().labelText->text, "28:30");
}

TEST_F(HomeScreen, TheHappinessBarRisesAfterItsHeartsAndIsFullAtTheLastLevel) {
    GoHome();
    auto& fill = Bar().fillImage->fillAmount;
    auto& required = Happiness().happinessRequiredByLevel;
    auto missing = [] { return Happiness().GetHappinessRequiredForNextLevel() - Progress().HappinessInLevel(); };
    for (int level : {1, 2}) {
        bool hasSource = level == 2;
        Happiness().AddHappiness(missing() + required[level] / 2,
                                 hasSource ? Progress().AdoptedDogsList().front() : HappinessSource());
        Wait(hasSource ? 1.95 : 0.45);
        EXPECT_EQ(Heard("UiDogHappyCount"), hasSource ? 5 : 0);
        EXPECT_EQ(Bar().levelText->text, ToText(level));
        Wait(0.1);
        EXPECT_EQ(Bar().levelText->text, ToText(level + 1));
        Wait(0.5);
        Picture("level-up");
        EXPECT_EQ(fill, 1);
        Wait(1.4);
        EXPECT_EQ(fill, 0.5f);
        EXPECT_EQ(Bar().pointsText->text, "");
    }

    Happiness().AddHappiness(-required[2] / 4, std::make_shared<ProductBrought>());
    Wait(0.6);
    EXPECT_EQ(Bar().pointsText->text, ToText(-required[2] / 4));
    EXPECT_EQ(fill, 0.25f);

    // The second change comes in the middle of the first.
    Happiness().AddHappiness(missing());
    Wait(1);
    Happiness().AddHappiness(1'000'000);
    Wait(3.5);
    EXPECT_EQ(Bar().levelText->text, ToText(Progress().HappinessLevel()));
    EXPECT_EQ(Happiness().GetHappinessRequiredForNextLevel(), 0);
    EXPECT_EQ(fill, 1);
}

// ---- Menus

TEST_F(HomeScreen, TheMenusRestDuringADragAndAcceptActsOnce) {
    GoHome();
    Progress().Coins() = 5000;
    auto& product = *Service<ProductsManager>().GetProductsUnlocked().at(0);
    auto cell = Builder().GetAllPlacementPossibleInsideAPlacementGrid(&Grid(), {8, 8}).at(0);
    auto record = Service<ProductsManager>().BuyProduct(product, {Grid().ID(), cell});
    ComeBack();
    UntilIdle();
    auto& element = *Ref(Builder().GetBuilderElement(*record));
    auto& edit = InScene<ContextualMenuController>();
    auto& buy = InScene<ContextualMenuBuyController>();
    auto& input = *Home().builderInputController;
    input.OnItemSelected.Clear();
    Overhear(edit.OnRotate, "turn");
    Overhear(edit.OnSell, "sell");
    Overhear(edit.OnCancel, "done");
    Overhear(buy.OnRotate, "turn new");
    Overhear(buy.OnCancel, "cancel");
    Overhear(buy.OnAccept, "accept");
    Ui().HideHome(true, false);
    LookAt(element.Host().Position());

    auto tryOut = [&](const Names& buttons) {
        Wait(0.6);
        Picture("menu-" + buttons.back());
        auto point = OnScreen(element.Host().Position());
        The<Touches>().Feed(1, TouchPhase::Began, point);
        Wait(0.6);
        ASSERT_TRUE(input.CurrentObjectMovable());
        for (auto& name : buttons) Named(name).Need<Button>().Click();
        EXPECT_THAT(Told(), ElementsAre());
        The<Touches>().Feed(1, TouchPhase::Ended, point);
        Wait(0.1);
        for (auto& name : buttons) Tap(name);
        EXPECT_EQ(Told(), buttons);
    };
    edit.SelectBuilderElement(&element);
    tryOut({"turn", "sell", "done"});
    edit.Hide();
    buy.Show(element, product);
    tryOut({"turn new", "cancel", "accept"});
    Tap("accept");
    EXPECT_THAT(Told(), ElementsAre());
    EXPECT_EQ(buy.happinessLabel->text, "+" + ToText(product.happinessGain));
    buy.Show(element, product);
    Tap("accept");
    EXPECT_THAT(Told(), ElementsAre("accept"));
}

}    // namespace
}    // namespace game
