#include "app/events/GameEvents.h"
#include "home/flow/shopping/DogArrivalStates.h"
#include "liveops/roadmap/RoadMapsService.h"
#include "tests/home/events/PlayedEvents.h"
#include "ui/events/roadmap/RoadMapItem.h"
#include "ui/events/roadmap/RoadMapPopup.h"
#include "ui/events/roadmap/RoadMapUIController.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game {
namespace {

using testing::ElementsAre;

struct RoadOfOffers : PlayedEvents {
    // The published calendar with another row of bundles, for a player whom no other event greets yet.
    void Publish(const std::string& bundles) {
        Dictionary values;
        for (auto& [key, value] : platform::PublishedCalendar(Now())) values.Set(key, value);
        values.Set("RoadMapPrizesIndex", R"({"BundleIndexes":[)" + bundles + "]}");
        values.Set("RoadMapLevelRequired", std::string("3"));
        Restart(Now(), WriteJson(values));
    }

    static Button* HudButton() {
        auto* button = The<Scenes>().FindFirst<RoadMapLiveOpButton>();
        return button ? &button->Host().Need<Button>() : nullptr;
    }
    void OpenRoadMap() { OpenBy(HudButton(), PopUpType::RoadMapPopup); }
    static RoadMapPopup& Map() { return InScene<RoadMapPopup>(); }
    static std::vector<RoadMapItem*> Cards() {
        auto cards = Map().Host().FindAllBelow<RoadMapItem>();
        std::ranges::sort(cards, {}, [](auto* card) { return card->Host().LocalPosition().x; });
        return cards;
    }
    // Each card from the left: its number, in brackets while it is locked, a star for each product, and its arrow.
    static std::string Row() {
        std::string row;
        for (auto* card : Cards()) {
            row += card->locker->IsActive() ? "[" + card->number->text + "]" : card->number->text;
            row.append(card->Host().FindAllBelow<ProductReceivedItemView>().size(), '*');
            if (card->RoadMapArrow()->IsActiveInScene()) row += " > ";
        }
        return row;
    }
    static float Middle() {
        return (Cards().front()->Host().LocalPosition().x + Cards().back()->Host().LocalPosition().x) / 2;
    }
    void Take(double secondsAfter = 1.2) {    // with a double tap
        auto& button = Cards().front()->button->Host();
        TapTwice(button);
        EXPECT_FALSE(button.IsActive());
        Wait(secondsAfter);
    }
    static std::vector<int> Taken() { return Progress().RoadMapData().indexesOfClaimedPrizes; }
};

TEST_F(RoadOfOffers, IsWalkedToItsEndAcrossARestartAndEveryPrizeArrivesOnce) {
    GoHome();
    EXPECT_FALSE(HudButton());
    Progress().MaxLevelWon() = 24;
    Progress().Save();
    Restart();
    EnterYard();
    Picture("road-map-button");
    int coins = Progress().Coins(), gems = Progress().PremiumCoins();

    OpenRoadMap();
    Picture("road-map-start");
    EXPECT_EQ(Row(), "1* > [2]** > [3]** > [4]*** > ");
    game->Tap(*Cards()[1]->button);
    The<ForceUpdateRoadMapPopupEvent>().Fire();
    Wait(0.7);
    EXPECT_EQ(Row(), "1* > [2]** > [3]** > [4]*** > ");
    Take(0.25);
    Picture("road-map-lift");
    Wait(0.45);
    Picture("road-map-slide");
    Wait(0.5);
    EXPECT_EQ(Row(), "2** > [3]** > [4]*** > [5]** > ");
    Take();
    EXPECT_EQ(Row(), "3** > [4]*** > [5]** > [6]***");
    Take();
    EXPECT_EQ(Row(), "4*** > [5]** > [6]***");
    EXPECT_NEAR(Middle(), 0, 0.1);
    PressBack();
    UntilIdle();
    EXPECT_EQ(Home().homeUIController->normalCoinsController->numberText->text, std::to_string(coins + 350));

    Restart();
    EnterYard();
    The<Translations>().Language("fr");
    OpenRoadMap();
    Picture("road-map-three");
    EXPECT_EQ(Row(), "4*** > [5]** > [6]***");
    EXPECT_NEAR(Middle(), 0, 0.1);
    for (int offer = 4; offer <= 6; ++offer) Take();
    UntilIdle();
    EXPECT_FALSE(HudButton());
    EXPECT_THAT(Taken(), ElementsAre(0, 1, 2, 3, 4, 5));
    EXPECT_EQ(Progress().Coins(), coins + 650);
    EXPECT_EQ(Progress().PremiumCoins(), gems + 140);

    Restart();
    EnterYard();
    EXPECT_FALSE(HudButton());
}

TEST_F(RoadOfOffers, AShortRoadIsShownAndNothingStaysOfAnOpeningThatWasClosedInMidLift) {
    Publish("1,3,2");
    GoHome();
    OpenRoadMap();
    EXPECT_EQ(Row(), "1* > [2]** > [3]**");
    auto rewards = []() -> auto& { return Cards().front()->fadeAndMoveReceivedProductsAfterClaimController->Host(); };
    auto place = rewards().LocalPosition();
    Cards().front()->durationMovement = 5;    // outlasts the closing
    Take(0.1);
    Tap("close");
    UntilIdle();

    OpenRoadMap();
    Wait(5);
    EXPECT_EQ(Row(), "2** > [3]**");
    EXPECT_EQ(rewards().LocalPosition(), place);
    EXPECT_EQ(rewards().Need<Group>().opacity, 1);
    EXPECT_THAT(Taken(), ElementsAre(0));
}

TEST_F(RoadOfOffers, ARowOfOneKindCanBeTakenInHaste) {
    Publish("1,3,5,1,3,16");
    GoHome();
    int coins = Progress().Coins();
    OpenRoadMap();
    for (int offer = 0; offer < 2; ++offer) Take(0.55);
    Wait(0.6);
    Picture("road-map-large-bundle");
    EXPECT_THAT(Row(), testing::StartsWith("3** > [4]* > [5]** > [6]*"));
    EXPECT_NEAR(Middle(), 0, 0.1);
    EXPECT_EQ(Progress().Coins(), coins + 350);
}

TEST_F(RoadOfOffers, ADogOnTheRoadComesIntoTheYard) {
    Publish("18,1");
    GoHome();
    OpenRoadMap();
    Take();
    EXPECT_TRUE(IsAt<AddDogToYardState>());
    UntilIdle();
    EXPECT_EQ(Dogs().currentDogs.size(), 2u);
    OpenRoadMap();
    EXPECT_EQ(Row(), "2*");
}

TEST_F(RoadOfOffers, TheYardGoesOnWhenTimeRunsOutWhileItIsOpen) {
    Publish("1,2,3,4");
    GoHome();
    OpenRoadMap();
    SetClock(*DateTime::Parse(Service<RoadMapsService>().GetViewData().endDate) + TimeSpan::FromSeconds(1));
    UntilIdle();
    EXPECT_FALSE(HudButton());
    EXPECT_THAT(Taken(), ElementsAre());
}

TEST_F(RoadOfOffers, ForcedActiveWithoutViewDataItHoldsNobodyUp) {
    Publish("1");
    Progress().RoadMapData().indexesOfClaimedPrizes = {0};
    Service<RoadMapsService>().ExecuteAfterRemoteConfig();
    Progress().RoadMapData().indexesOfClaimedPrizes = {};
    Service<RoadMapsService>().forceActivation = true;
    GoHome();
    EXPECT_FALSE(HudButton());
}

}    // namespace
}    // namespace game
