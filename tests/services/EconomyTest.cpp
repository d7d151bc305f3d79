/*
 * Tests lives, dogs, happiness and rewards with real services running in a StartedGame. The
 * fixtures build on EconomyTest, which owns the game and gives access to its savegame as progress;
 * a derived fixture starts its service as a member. A test puts the savegame or the clock into a
 * known state, calls the service, then looks at the savegame, at the events raised and at what was
 * reported. Reported() hands out only what came since its last call, so the place of each such
 * call matters.
 */
#include "app/events/GameEvents.h"
#include "services/economy/BoostersService.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/economy/HappinessManagerService.h"
#include "services/economy/LivesManagerService.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "tests/services/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;
using testing::IsEmpty;

struct EconomyTest : testing::Test {
    // Counts what is heard on a channel.
    template<class Channel> void CountIn(int& count) {
        // The counter is captured by reference, so it has to outlive the last event raised on the
        // channel.
        connections += The<Channel>().OnFire.Subscribe([&] { ++count; });
    }

    // Stays the first member: progress refers into it, and the derived fixtures start their
    // services from it.
    StartedGame game;
    SavegameManagerService& progress = game.progress;
    Connections connections;
};

// ---- Lives

struct LivesTest : EconomyTest {
    // Moves only the clock. A running service notices the new time in the next game.Run() or when
    // it is called. Fractions work: 1 / 60.0 is one second.
    void Later(double minutes) { The<Clock>().LocalNow(The<Clock>().LocalNow() + TimeSpan::FromSeconds(minutes * 60)); }
    // Writes the savegame directly, past the service, so no event or report comes from the setup.
    // MaxLives has to be right beforehand, as the lives are counted down from it. A negative
    // sinceMinutes puts the start into the future.
    void Missing(int lives, double sinceMinutes) {
        progress.Lives() = progress.MaxLives() - lives;
        progress.IsGeneratingLive() = true;
        progress.LiveGenerationStartedTime() = The<Clock>().LocalNow() - TimeSpan::FromSeconds(sinceMinutes * 60);
    }

    LivesManagerService& lives = game.Start<LivesManagerService>("lives-manager");
};

TEST_F(LivesTest, ComeBackWhileTheGameIsClosed) {
    // A life takes 30 minutes. With 3 missing, 95 minutes give 3 lives and leave 5 minutes, the
    // 300 seconds, but generation stops at 5 lives. With 4 missing, 65 minutes give 2 lives and
    // the rest counts towards the next. A start that lies 90 minutes ahead gives nothing and
    // counts as 0 elapsed. The last case is 90 years, about 2.8 billion seconds, which is more
    // than a 32-bit int holds.
    struct {
        int missing;
        double minutes;
        int lives;
        bool goesOn;
        int elapsedSeconds;
    } cases[] = {{3, 95, 5, false, 300}, {4, 65, 3, true, 300}, {4, 29 + 59 / 60.0, 1, true, 1799},
                 {4, 30, 2, true, 0},    {4, -90, 1, true, 0},  {1, 60 * 24 * 365 * 90.0, 5, false, 0}};
    for (auto& expected : cases) {
        Missing(expected.missing, expected.minutes);
        lives.RefreshLives();
        EXPECT_EQ(lives.GetLives(), expected.lives) << expected.minutes;
        EXPECT_EQ(progress.IsGeneratingLive(), expected.goesOn) << expected.minutes;
        EXPECT_EQ(lives.ElapsedLiveRegenerationSeconds(), expected.elapsedSeconds) << expected.minutes;
    }
}

TEST_F(LivesTest, TheFirstOnesComeWhenTheServicesAreThere) {
    Missing(4, 65);
    // Set after Missing(), which needs the real maximum to arrive at 1 life. Starting the refresh
    // has to bring the maximum back to 5 before the 65 minutes are turned into 2 lives.
    progress.MaxLives() = 0;
    lives.StartRefreshLives();
    EXPECT_EQ(lives.MaxRechargeableLives(), 5);
    EXPECT_EQ(lives.GetLives(), 3);
    // 5 minutes were left over from the 65, so 24 more make 29 and give nothing yet; the one after
    // that completes the 30.
    Later(24);
    game.Run(2);
    EXPECT_EQ(lives.GetLives(), 3);
    Later(1);
    game.Run(2);
    EXPECT_EQ(lives.GetLives(), 4);
}

TEST_F(LivesTest, AWonLevelGivesItsLifeBack) {
    int heard = 0;
    CountIn<OnLiveAddedEvent>(heard);
    lives.StartRefreshLives();
    // Throws away what starting has reported, so that the check for an empty list further down
    // covers only the taking and giving back.
    game.Reported();
    lives.SubtractLive();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(The<OnLiveAddedEvent>().livesRegenerationMinutes, 30);
    EXPECT_FALSE(lives.LifeWasRestored());
    game.Run(2);
    Later(10);
    game.Run(2);
    // The second call must change nothing: one life was taken, so only one can be returned. With 5
    // lives again, generation has to stop too.
    lives.RestoreLive();
    lives.RestoreLive();
    game.Run(2);
    EXPECT_EQ(lives.GetLives(), 5);
    EXPECT_FALSE(progress.IsGeneratingLive());
    EXPECT_THAT(game.Reported(), IsEmpty()) << "no life has come back by itself";

    // The second half starts below the maximum, with 3 lives and a life 20 minutes under way.
    // Giving the taken life back must also bring back the old start time, or the player would lose
    // those 20 minutes.
    Missing(2, 20);
    auto started = progress.LiveGenerationStartedTime();
    lives.SubtractLive();
    game.Run(2);
    EXPECT_GT(progress.LiveGenerationStartedTime(), started) << "a taken life starts the clock anew";
    lives.RestoreLive();
    EXPECT_EQ(progress.LiveGenerationStartedTime(), started);
    EXPECT_EQ(lives.GetLives(), 3);
}

TEST_F(LivesTest, UnlimitedOnesCantBeTaken) {
    Missing(4, 0);
    progress.AddInfiniteLivesMinutes(10);
    // Lands exactly on the end of the unlimited time, which still counts; one second later it is
    // over. GetLives() shows 5 meanwhile, although the savegame holds 1.
    Later(10);
    lives.SubtractLive();
    EXPECT_EQ(lives.GetLives(), 5) << "the last moment counts";
    // Nothing was taken, so there is nothing left to give back.
    EXPECT_TRUE(lives.LifeWasRestored());
    Later(1 / 60.0);
    EXPECT_FALSE(lives.InfiniteLivesActivated());
    // With no unlimited time left, taking from 0 must stay at 0 and not go negative.
    progress.Lives() = 0;
    lives.SubtractLive();
    EXPECT_EQ(lives.GetLives(), 0);
}

TEST_F(LivesTest, BoughtOnesFillUp) {
    int heard = 0;
    CountIn<OnLiveAddedEvent>(heard);
    Missing(3, 10);
    lives.RefreshLives();
    // Goes from 2 to 3 lives, still below 5, so the 10 minutes already waited (600 seconds) must
    // survive.
    lives.AddLives(1, false, false);
    EXPECT_EQ(lives.ElapsedLiveRegenerationSeconds(), 600);
    EXPECT_TRUE(progress.IsGeneratingLive()) << "the next life keeps its progress";
    // 3 + 5 would be 8, but without the last flag the sum is cut to the maximum of 5.
    lives.AddLives(5, false, false);
    EXPECT_EQ(lives.GetLives(), 5);
    EXPECT_FALSE(progress.IsGeneratingLive());
    // Adding nothing raises no event: two are expected after three additions.
    lives.AddLives(0, false, false);
    EXPECT_EQ(heard, 2);
    // With the last flag set, the lives may pass the maximum: 5 + 2 = 7.
    lives.AddLives(2, false, true);
    EXPECT_EQ(lives.GetLives(), 7);
    EXPECT_EQ(game.Reported().size(), 4u);
}

// ---- Dogs

struct DogsTest : EconomyTest {
    std::vector<int> Ids() const {
        std::vector<int> ids;
        for (auto& dog : progress.AdoptedDogsList()) ids.push_back(dog->id);
        return ids;
    }
    void Own(int id, DogType type = DogType::Pug) {
        progress.AdoptedDogsList().push_back(std::make_shared<AdoptedDog>(AdoptedDog{id, type}));
    }

    DogsDataManagerService& dogs = game.Start<DogsDataManagerService>("dogs-data-manager");
};

TEST_F(DogsTest, TheFirstOneCostsLessThanANewPlayerHas) {
    auto byLevel = dogs.GetDogsByLevel();
    auto* first = byLevel.front();
    EXPECT_EQ(first->dogType, DogType::Labrador);
    EXPECT_EQ(first->unlocksAtLevel, 0);
    EXPECT_GT(byLevel[1]->unlocksAtLevel, 0);
    // An assertion rather than an expectation, since the adoption below makes no sense if the dog
    // can't be paid for.
    ASSERT_TRUE(dogs.CanAdoptDog(*first));

    auto dog = dogs.StartDogAdoption(DogType::Labrador, dogs.initialDogName);
    EXPECT_EQ(dog->dogName, "Toby");
    EXPECT_EQ(dogs.GetAdoptedDogsList(), std::vector{dog});
    EXPECT_EQ(progress.Coins(), 100 - first->price);
    EXPECT_EQ(The<UpdateCoinsEvent>().CoinsValue, progress.Coins());
    EXPECT_THAT(game.Reported(), ElementsAre("spend_virtual_currency COIN", "unlock_dog 10"));

    // Costs nothing, so only the unlocking is reported and no spending. The ids go on counting: 1,
    // then 2.
    dogs.AdoptDogWithRandomNameWithoutCost(DogType::FrenchBulldog);
    EXPECT_THAT(game.Reported(), ElementsAre("unlock_dog 8"));
    EXPECT_THAT(Ids(), ElementsAre(1, 2));
    dogs.RemoveDogs();
    EXPECT_THAT(Ids(), ElementsAre(2));
    EXPECT_THROW(dogs.AdoptDogWithoutCost(DogType::Empty, "Nobody"), std::invalid_argument);
}

TEST_F(DogsTest, OldSavegamesAreRepairedWheneverTheyCome) {
    auto old = std::make_shared<Savegame>();
    // A dog with id 0 gets a number after the highest one in use, here 3, so the two become 4 and
    // 5 while the order stays.
    for (int id : {0, 0, 3}) old->adoptedDogsList.push_back(std::make_shared<AdoptedDog>(AdoptedDog{id}));
    old->dogViewedList = {19, 999, 6};
    // The service is already running here, so the repair has to follow the replacing of the
    // savegame and not just the start. The unknown breed 999 is dropped from the viewed list.
    progress.OverrideSavegameFile(old);
    EXPECT_THAT(Ids(), ElementsAre(4, 5, 3));
    EXPECT_THAT(progress.DogTypesViewedList(), ElementsAre(DogType::Pug, DogType::Beagle));
}

TEST_F(DogsTest, AnUnlockedBreedIsNewUntilItIsViewed) {
    auto& beagle = *dogs.GetDog(DogType::Beagle);
    EXPECT_TRUE(dogs.DogHasBeenViewed(*dogs.GetDog(DogType::Labrador)));
    EXPECT_EQ(dogs.GetNewUnlockedDogsQuantity(), 0) << "the first one is never shown as new";
    // Looking at a locked breed must leave no mark, or it would not count as new once its level is
    // reached.
    dogs.UpdateViewedDog(DogType::Beagle);
    progress.MaxLevelWon() = beagle.unlocksAtLevel;
    EXPECT_EQ(dogs.GetNewUnlockedDogsQuantity(), 1) << "it was locked when it was looked at";
    EXPECT_FALSE(dogs.DogHasBeenViewed(beagle));
    dogs.UpdateViewedDog(DogType::Beagle);
    EXPECT_TRUE(dogs.DogHasBeenViewed(beagle));
    EXPECT_EQ(dogs.GetNewUnlockedDogsQuantity(), 0);
}

// ---- Happiness

struct HappinessTest : EconomyTest {
    // Runs after the member initializers, so the service has already started when its table is
    // replaced by round numbers.
    HappinessTest() {
        happiness.happinessRequiredByLevel = {100, 200, 300};
        happiness.OverrideHappiness(90);
    }
    std::pair<int, int> Level() const { return {progress.HappinessLevel(), progress.HappinessInLevel()}; }

    HappinessManagerService& happiness = game.Start<HappinessManagerService>("happiness-manager");
};

TEST_F(HappinessTest, RaisesAndLowersTheLevel) {
    int heard = 0;
    CountIn<HappinessQuantityChangedEvent>(heard);
    EXPECT_EQ(happiness.HappinessRemainingRequired(), 10);
    EXPECT_TRUE(happiness.TierUpLevelWithGainedHappiness(10));
    EXPECT_FALSE(happiness.TierUpLevelWithGainedHappiness(9));
    // From 90 in level 1, adding 250 makes 340 = 100 + 200 + 40, so level 3 with 40. Taking 60
    // leaves 280 = 100 + 180, so level 2 with 180. Taking 1000 stops at the bottom, level 1 with
    // 0.
    struct {
        int added;
        std::pair<int, int> level;
    } steps[] = {{250, {3, 40}}, {-60, {2, 180}}, {-1000, {1, 0}}};
    for (auto& [added, level] : steps) {
        happiness.AddHappiness(added);
        EXPECT_EQ(Level(), level);
    }
    // The total isn't stopped at zero like the level: it ends at -720.
    EXPECT_EQ(progress.TotalHappiness(), 90 + 250 - 60 - 1000);
    EXPECT_EQ(heard, 3);
}

TEST_F(HappinessTest, HasNoLevelBehindTheLast) {
    // Brings the total to 600, the sum of all three levels. The last level then stays full at 300
    // instead of turning into a fourth.
    happiness.AddHappiness(600 - 90);
    EXPECT_EQ(Level(), std::pair(3, 300));
    EXPECT_TRUE(happiness.PlayerIsInLastLevel());
    EXPECT_FALSE(happiness.TierUpLevelWithGainedHappiness(1000));
    EXPECT_EQ(happiness.GetHappinessRequiredForNextLevel(), 0);
}

TEST_F(HappinessTest, ASavegameFromBehindTheLastLevelFindsItsWayBack) {
    progress.HappinessLevel() = 4;
    progress.HappinessInLevel() = 50;
    EXPECT_TRUE(happiness.PlayerIsInLastLevel());
    // The 50 in level 4 are used up first, and the other 10 come off the full third level: 300 -
    // 10 = 290.
    happiness.AddHappiness(-60);
    EXPECT_EQ(Level(), std::pair(3, 290));
}

// Uses no fixture, because HappinessTest would replace the level table that the service starts
// with.
TEST(Happiness, TheFirstDaysStayBelowTheSecondLevel) {
    StartedGame game;
    auto& happiness = game.Start<HappinessManagerService>("happiness-manager");
    auto& dogs = game.Start<DogsDataManagerService>("dogs-data-manager");
    happiness.IncreaseHappinessTireJump();
    happiness.AddHappiness(dogs.GetDog(DogType::Labrador)->happiness);
    EXPECT_EQ(game.progress.HappinessLevel(), 1);
}

// ---- Rewards

TEST_F(EconomyTest, EveryKindOfRewardArrives) {
    game.Start<BoostersService>("boosters");
    auto& rewards = game.Start<ProductReceivedManagerService>("product-received-manager");
    int coinsHeard = 0, timeHeard = 0;
    CountIn<UpdateCoinsEvent>(coinsHeard);
    CountIn<UpdateInfiniteTimeEvent>(timeHeard);
    using enum ProductReceivedType;
    std::vector<ProductReceived> items{
        {.productReceivedType = Coins, .quantity = 50},
        {.productReceivedType = PremiumCoins, .quantity = 3},
        {.productReceivedType = Booster, .boosterType = BoosterType::Disc, .quantity = 2},
        {.productReceivedType = PowerUp, .powerupType = PowerUpType::RainbowBall, .quantity = 4},
        {.productReceivedType = InfiniteMinuteLife, .quantity = 60}};
    rewards.AddProductReceivedList(items, {.itemCollectedSource = ItemCollectedSource::DAILYREWARD});
    // The same items again, now with trails and a multiplier. The multiplier applies to boosters
    // alone: 2 + 2 * 3 = 8 discs, but 4 + 4 = 8 power-ups.
    rewards.AddProductReceivedList(items, {.itemCollectedSource = ItemCollectedSource::ARCHIEVEMENT,
                                           .productName = "7",
                                           .useTrailsToIncrementCoinsQuantity = true,
                                           .useTrailsToIncrementInfiniteTimeQuantity = true,
                                           .boosterMultiplier = 3});
    EXPECT_EQ(progress.Coins(), 200);
    EXPECT_EQ(progress.PremiumCoins(), 16);
    EXPECT_EQ(Service<BoostersService>().GetBoosterNumCharges(BoosterType::Disc), 8);
    EXPECT_EQ(progress.GetPowerUpCharges(static_cast<int>(PowerUpType::RainbowBall)), 8);
    EXPECT_EQ(progress.InfiniteLivesEndDate().Hour(), 14);
    // Two lists arrived but one event is expected on each channel: with the trail flags set, the
    // service leaves the counters on screen to the trails.
    EXPECT_EQ(coinsHeard, 1);
    EXPECT_EQ(timeHeard, 1);
    auto sent = The<platform::LocalBackend>().journal.Entries("event");
    ASSERT_EQ(sent.size(), 4u);
    EXPECT_EQ(sent[0].values.at(3).second, "DAILYREWARD");
    // A product name is appended to the source with an underscore.
    EXPECT_EQ(sent[3].values.at(3).second, "ARCHIEVEMENT_7");
}

}    // namespace game
