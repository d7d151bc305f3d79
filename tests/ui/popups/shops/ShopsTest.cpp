#include "data/Bundle.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "services/session/GameConfigReaderService.h"
#include "services/shop/InitialPacksService.h"
#include "tests/match3/states/LevelFlow.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"
#include "ui/popups/gemshop/HardCoinsShopDiscountController.h"
#include "ui/popups/gemshop/HardCoinsShopPopup.h"
#include "ui/popups/gemshop/ShopItems.h"
#include "ui/popups/messages/ErrorPopup.h"
#include "ui/popups/offers/OfferTexts.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

#include <deque>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;

// The shops of the shipped game, over its start screen. The gem shop is run as a state would run it.
struct ShopsTest : LevelFlowTest {
    void Start(DateTime now, const std::string& saleBegins = {}, const std::string& saleEnds = {}) {
        shop.reset();
        Dictionary values;
        values.Set(RemoteConfigStrings::ShopSalesStartDate, saleBegins);
        values.Set(RemoteConfigStrings::ShopSalesEndDate, saleEnds);
        values.Set(RemoteConfigStrings::ShopSalesDiscount, "25");
        Reopen(now, WriteJson(values));
        Wait(1);
    }
    void Enter() {
        shop.emplace();
        auto leave = [this] {
            ++ends;
            shop->CleanHardCoinShopPopup();
            shop->CleanDisabledHardCoinShopPopup();
        };
        listening += shop->OnExitHandler.Subscribe(leave);
        listening += shop->OnBundleGranted.Subscribe([this, leave](const Bundle& bundle, auto dog) {
            granted.push_back(bundle.id + (dog ? " with a dog" : ""));
            shop->HardCoinsShopPopup()->Close(leave);
        });
        shop->Enter();
        Wait(0.6);
    }
    void ShowAll() {
        Tap("show more");
        Wait(0.6);
    }
    static Bundle& BundleOf(std::string_view id) { return **std::ranges::find(Shop().BundleList(), id, &Bundle::id); }
    static void Offer(std::string_view id) { Service<InitialPacksService>().SetShowBundleInStore(true, BundleOf(id)); }

    static SceneObject& Top() { return PopUpManager::Instance()->PopUpStack().back()->Host(); }
    static HardCoinsShopPopup& GemShop() { return Top().Need<HardCoinsShopPopup>(); }
    template<class Item> static Texts Titles() {
        Texts titles;
        for (auto* item : Top().FindAllBelow<Item>()) titles.push_back(item->title->text);
        return titles;
    }
    static Texts Shown(std::string_view name) {    // what the visible labels of a name say
        Texts texts;
        for (auto* label : Top().FindAllBelow<Label>())
            if (label->Host().name == name) texts.push_back(label->text);
        return texts;
    }
    static Rect OnScreen(const ElementPart& element) { return engine::OnScreen(element.OwnArea()); }
    static bool IsSeen(const ElementPart& element) {
        auto place = OnScreen(element);
        auto size = The<Screen>().Size();
        return std::ranges::all_of(std::array{place.Min(), place.Max()}, [&](Vector2 corner) {
            return corner.x >= 0 && corner.y >= 0 && corner.x <= size.x && corner.y <= size.y;
        });
    }
    void Swipe() {
        auto size = The<Screen>().Size();
        Touch(size * Vector2(0.9f, 0.5f), size * Vector2(0.1f, 0.5f));
        Wait(1);
    }

    // On the narrowest and the widest screens, lying and upright, no text is a term, and each text and button comes
    // into view at one of so many steps of scrolling.
    void Look(const std::string& name, int steps = 0) {
        auto before = The<Screen>().Size();
        for (Vector2 size : {Vector2{960, 720}, {1600, 720}, {720, 960}, {540, 1200}}) {
            The<Screen>().Resize(size);
            Wait(0.1);
            Picture(Format("{0}-{1}", name, size.x));
            std::vector<const ElementPart*> unseen;
            for (auto* label : Top().FindAllBelow<Label>()) {
                EXPECT_THAT(label->text, testing::Not(testing::ContainsRegex("KeyId|[{\\]"))) << name;
                unseen.push_back(label);
            }
            std::ranges::copy(Top().FindAllBelow<Button>(), std::back_inserter(unseen));
            auto* view = Top().FindBelow<ScrollView>();
            for (int step = 0; step <= steps; ++step) {
                if (step > 0) view->NormalisedPosition({static_cast<float>(step) / steps, 0});
                std::erase_if(unseen, [](auto* element) { return IsSeen(*element); });
            }
            if (steps > 0) view->NormalisedPosition({});
            for (auto* element : unseen) ADD_FAILURE() << name << ": " << element->Host().name << " at " << size.x;
        }
        The<Screen>().Resize(before);
        Wait(0.1);
    }

    std::optional<GenericHardCoinShop> shop;
    Connections listening;
    Texts granted;
    int ends = 0;
};

const DateTime noon = DateTime::Of(2024, 5, 6, 12);

// ---- The gem shop

TEST_F(ShopsTest, TheBasicListPrefersSingleProductsFromItsThirdPlaceOn) {
    // A priority each; m: several products, h: hidden, s: a special pack that is not on offer.
    struct Case {
        Texts catalogue;
        int size;
        Texts expected;
    };
    ProductReceivedDataSo one, several;
    one.productReceivedList.resize(1);
    several.productReceivedList.resize(2);
    for (auto& [catalogue, size, expected] :
         std::vector<Case>{{{"4", "5", "6m", "7m", "8", "9"}, 4, {"9", "8", "5", "4"}},
                           {{"9", "8", "7m", "6m", "5m", "4m", "3"}, 4, {"9", "8", "4m", "3"}},
                           {{"9m", "8m", "7", "6m", "5"}, 4, {"9m", "8m", "7", "6m"}},
                           {{"5b", "9h", "5a", "8s", "5c"}, 5, {"5b", "5a", "5c"}},
                           {{"9", "8", "7m"}, 5, {"9", "8"}},
                           {{}, 5, {}}}) {
        std::deque<Bundle> made;
        std::vector<Bundle*> bundles;
        for (auto& id : catalogue) {
            auto& bundle = *bundles.emplace_back(&made.emplace_back());
            bundle.id = id;
            bundle.priority = id[0] - '0';
            bundle.productReceivedDataSo = id.contains('m') ? &several : &one;
            bundle.showInStore = !id.contains('h');
            bundle.isSpecialPackBundle = id.contains('s');
        }
        Texts ids;
        for (auto* bundle : GenericHardCoinShop::GetBasicBundleList(bundles, size)) ids.push_back(bundle->id);
        EXPECT_EQ(ids, expected);
    }
}

TEST_F(ShopsTest, ItShowsAFewBundlesThenAllAndBeginsAnewEachTime) {
    Start(noon);
    Texts few{"Handful of Gems", "Pouch of Gems", "Bowl of Gems", "Chest of Gems", "Mountain of Gems"};
    Enter();
    EXPECT_EQ(Titles<UniqueItemInfo>(), few);
    EXPECT_THAT(Shown("quantity"), ElementsAre("20", "60", "130", "280", "600"));
    EXPECT_THAT(Shown("text"), testing::Contains("More\noffers"));
    Look("basic");
    auto place = OnScreen(*Top().FindBelow<UniqueItemInfo>()->iconLabel).position;
    Swipe();
    EXPECT_EQ(OnScreen(*Top().FindBelow<UniqueItemInfo>()->iconLabel).position, place);

    ShowAll();
    EXPECT_THAT(Titles<PackItemInfo>(), ElementsAre("Picnic Pack", "Party Pack", "Champion Pack"));
    EXPECT_THAT(Shown("quantity"), testing::IsSupersetOf({"400", "x4000", "x3"}));
    auto all = few;
    all.insert(all.end(), {"Bag of Coins", "Chest of Coins"});
    EXPECT_EQ(Titles<UniqueItemInfo>(), all);
    EXPECT_FALSE(Top().FindBelow<ShowMoreShop>());
    EXPECT_TRUE(IsSeen(*Top().FindBelow<PackItemInfo>()->priceButton));
    Look("all", 8);
    Swipe();
    Swipe();
    Picture("all-end");
    EXPECT_TRUE(IsSeen(*Top().FindAllBelow<UniqueItemInfo>().back()->iconLabel));
    PressBack();
    Wait(0.5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Popup(), PopUpType::None);

    Enter();
    EXPECT_EQ(Titles<UniqueItemInfo>(), few);
    EXPECT_THAT(Titles<PackItemInfo>(), IsEmpty());
    EXPECT_NEAR(OnScreen(*Top().FindBelow<UniqueItemInfo>()->iconLabel).position.x, place.x, 0.1);
    Tap("close");
    Wait(0.5);
    EXPECT_EQ(ends, 2);
    EXPECT_THAT(granted, IsEmpty());
}

TEST_F(ShopsTest, AVisitGivesOneBundleHoweverOftenItIsTapped) {
    Start(noon);
    int gems = Progress().PremiumCoins();
    for (int visit = 1; visit <= 2; ++visit) {
        Enter();
        auto items = Top().FindAllBelow<UniqueItemInfo>();
        for (int finger : {0, 1})
            for (auto phase : {TouchPhase::Began, TouchPhase::Ended})
                The<Touches>().Feed(finger, phase, OnScreen(*items[finger]->iconLabel).Centre());
        Wait(0.02);
        Tap("take");
        PressBack();
        Wait(0.5);
        EXPECT_EQ(Progress().PremiumCoins(), gems + 20 * visit);
        EXPECT_EQ(ends, visit);
    }

    // The second tap on "show more" meets other goods.
    Enter();
    auto point = OnScreen(*Top().FindBelow<ShowMoreShop>()->openExtendedButton).Centre();
    for (int tap = 0; tap < 6; ++tap) {
        Touch(point);
        Wait(0.02);
    }
    EXPECT_EQ(granted.size(), 2);
    Start(noon);
    EXPECT_EQ(Progress().PremiumCoins(), gems + 40);
}

TEST_F(ShopsTest, APackOnOfferHasItsOwnDiscountAndBringsItsDogOnce) {
    Start(noon, "05/06/2024 00:00:00", "05/08/2024 00:00:00");
    Progress().MaxLevelWon() = 3;
    int gems = Progress().PremiumCoins();
    for (auto* id : {"nice-to-meet-you", "weekend-power", "treasure-offer"}) Offer(id);
    Enter();
    auto packs = Top().FindAllBelow<PackItemInfo>();
    ASSERT_EQ(packs.size(), 2);
    EXPECT_EQ(packs[0]->title->text, "Nice to Meet You!");
    EXPECT_EQ(packs[0]->discountText->text, "60% MORE FUN");
    EXPECT_EQ(packs[0]->packBG->sprite->name, "shop/pack-special");
    EXPECT_EQ(packs[0]->gemProductReceivedItemView->quantityLabel->text, "30");
    EXPECT_EQ(packs[0]->contentParent->Children().size(), 3);    // neither gems nor dog
    Look("offers");
    ShowAll();
    auto* picnic = Top().FindAllBelow<PackItemInfo>().at(3);
    EXPECT_EQ(picnic->discountText->text, "25% MORE FUN");
    EXPECT_EQ(picnic->packBG->sprite->name, "shop/pack");
    Look("offers-all", 16);

    Tap("take");
    Wait(0.5);
    EXPECT_THAT(granted, ElementsAre("nice-to-meet-you with a dog"));
    EXPECT_EQ(Progress().PremiumCoins(), gems + 30);
    Service<InitialPacksService>().SetShowBundleInStore(false, BundleOf("weekend-power"));
    Enter();
    EXPECT_THAT(Titles<PackItemInfo>(), ElementsAre("Buried Treasure"));
    Look("offer");
}

TEST_F(ShopsTest, ASaleIsShownWhileItRunsAlsoIfItBeginsLater) {
    Start(noon, "05/06/2024 13:00:00", "05/07/2024 17:04:05");
    auto isMarked = [] { return GemShop().uiCoinsController->discount->IsActive(); };
    auto hasTitle = [] { return GemShop().saleBanner->title->IsActive(); };
    auto reopenAt = [this](DateTime now) {
        PressBack();
        Wait(0.5);
        SetClock(now - TimeSpan::FromSeconds(1));    // the clock runs on, and seconds are rounded down
        Enter();
    };
    Enter();
    EXPECT_THAT(Shown("percent"), IsEmpty());
    EXPECT_THAT(Shown("time left"), IsEmpty());
    EXPECT_TRUE(hasTitle() && !isMarked());

    reopenAt(DateTime::Of(2024, 5, 6, 14));
    EXPECT_EQ(Shown("percent"), Texts(5, "25% MORE FUN"));
    EXPECT_THAT(Shown("time left"), ElementsAre("1d 3:04:05"));
    EXPECT_TRUE(!hasTitle() && isMarked());
    EXPECT_EQ(DiscountText(25, "réduction"), "25% RÉDUCTION");
    Look("sale");

    reopenAt(DateTime::Of(2024, 5, 7, 17, 4, 2));
    EXPECT_THAT(Shown("time left"), ElementsAre("0:00:03"));
    Wait(1);
    EXPECT_THAT(Shown("time left"), ElementsAre("0:00:02"));
    Wait(3);
    EXPECT_THAT(Shown("time left"), IsEmpty());
    EXPECT_THAT(Shown("percent"), IsEmpty());
    EXPECT_TRUE(hasTitle() && !isMarked());

    Start(noon, "05/06/2024 00:00:00", "soon");
    Enter();
    EXPECT_TRUE(hasTitle() && !isMarked());
}

TEST_F(ShopsTest, SwitchedOffItLeavesAMessage) {
    Start(noon);
    The<DataAssets>().Load<GameConfig>("catalogue/game-config.json").gemsShopEnabled = false;
    for (int visit = 1; visit <= 2; ++visit) {
        Enter();
        EXPECT_EQ(Top().Need<ErrorPopup>().message->text, Translate("ConnectionErrorTitleKeyId"));
        Look("error");
        Tap("close");
        Wait(0.5);
        EXPECT_EQ(ends, visit);
        EXPECT_EQ(Popup(), PopUpType::None);
    }
}

TEST_F(ShopsTest, EveryBundleHasAPictureOfItsOwn) {
    std::set<std::string> pictures;
    for (auto* bundle : Shop().BundleList()) {
        auto art = ReadAsset("art/" + bundle->bundleIcon.Name() + ".svg");
        EXPECT_TRUE(art && pictures.insert(*art).second) << bundle->id;
    }
}

TEST_F(ShopsTest, InALevelItLeadsBackToTheOfferAndPaysForTheContinue) {
    The<Screen>().Resize({540, 960});
    Progress().PremiumCoins() = 0;
    Begin(6, Columns(1).Text());
    Clear(1);
    Answer(PopUpType::OutOfMoves, "PlayOnKeyId");
    Answer(PopUpType::HardCoinsShopPopup, "close");
    Answer(PopUpType::OutOfMoves, "PlayOnKeyId");
    UntilOpen(PopUpType::HardCoinsShopPopup);
    ShowAll();
    Picture("in-a-level");
    int coins = Progress().Coins();
    Tap("take");    // the picnic pack
    Tap("take");
    UntilIn<CurrentlyPlayingState>();
    EXPECT_EQ(Progress().PremiumCoins(), 50 - 9);
    EXPECT_EQ(Progress().Coins(), coins + 500);
    EXPECT_EQ(Left(), 5);
    Wait(1);
    EXPECT_EQ(Popup(), PopUpType::None);
    Clear(2);
    EXPECT_EQ(Left(), 4);
}

// ---- The booster shop

TEST_F(ShopsTest, TheBoosterShopShowsEachPackageAndSellsItOnce) {
    Start(noon);
    auto& packages = Service<GameConfigReaderService>().GameConfig().boosterPackageList;
    auto& popup = PopUpManager::Instance()->PreloadPopUp<BoosterShopPopup>(PopUpType::BoosterShop);
    Texts answers;
    listening += popup.OnBuy.Subscribe([&](const BoosterPackage& package) { answers.push_back(package.id); });
    listening += popup.OnCancel.Subscribe([&] { answers.push_back("cancel"); });
    auto open = [&](int package, bool discount, int multiplier) {
        popup.SetPopup(packages.at(package), discount, multiplier);
        PopUpManager::Instance()->Show(PopUpType::BoosterShop, false);
        Wait(0.6);
    };

    open(0, true, 2);
    EXPECT_THAT(Shown("multiplied"), ElementsAre("x6"));
    EXPECT_EQ(popup.prizeLabel->text, "9");
    EXPECT_TRUE(popup.premiumCoinsController->discount->IsActive());
    Look("booster-pass");
    for (auto* button : {"buy", "buy", "close"}) Tap(button);
    Wait(0.5);

    open(2, false, 1);
    EXPECT_THAT(Shown("multiplied"), IsEmpty());
    EXPECT_EQ(popup.quantityLabel->text, "<size=48>x</size>3");
    EXPECT_EQ(popup.nameLabel->text, "Rainbow");
    EXPECT_EQ(popup.boosterImage->sprite->name, "tiles/color-bomb");
    EXPECT_EQ(popup.prizeLabel->text, "15");
    EXPECT_FALSE(popup.premiumCoinsController->discount->IsActive());
    Look("booster");
    PressBack();
    Wait(0.5);
    EXPECT_THAT(answers, ElementsAre("mixed", "cancel"));
}

}    // namespace
}    // namespace game
