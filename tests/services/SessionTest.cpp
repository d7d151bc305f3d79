#include "services/session/GameConfigReaderService.h"
#include "services/session/GameSessionData.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;
using testing::Pair;

TEST(GameSessionData, AButtonSendsTheOneInItsPlaceToTheEnd) {
    using enum LiveOpType;
    GameSessionData session;
    auto& order = session.ButtonsSiblingOrder;
    session.AddOrderSiblingButton(Welcome, 0);
    session.AddOrderSiblingButton(RoadMap, 0);
    EXPECT_THAT(order, ElementsAre(Pair(Welcome, 1), Pair(RoadMap, 0)));
    session.AddOrderSiblingButton(RoadMap, 0);
    session.AddOrderSiblingButton(RoadMap, 5);
    EXPECT_THAT(order, ElementsAre(Pair(Welcome, 1), Pair(RoadMap, 0)));
    session.AddOrderSiblingButton(RoadMap, 1);
    EXPECT_THAT(order, ElementsAre(Pair(Welcome, 2), Pair(RoadMap, 0)));
    EXPECT_EQ(session.GetValueFromOrderButtonsSibling(WaglyPass), std::nullopt);
}

TEST(GameSessionData, ABoosterIsChosenOnce) {
    GameSessionData session;
    session.AddBoosterTypeEnabled(BoosterType::Disc);
    session.AddBoosterTypeEnabled(BoosterType::Disc);
    session.AddBoosterTypeEnabled(BoosterType::Mixed);
    EXPECT_THAT(session.SelectedBoostersList, ElementsAre(BoosterType::Disc, BoosterType::Mixed));
}

TEST(GameConfig, HasSomethingToOfferForEveryKind) {
    Process process;
    LogCapture log;
    auto& config = The<DataAssets>().Load<GameConfigReaderService>("services/game-config-reader.json").GameConfig();
    EXPECT_THAT(log.lines, testing::IsEmpty());
    EXPECT_FALSE(config.extraMovesContinues.empty());
    EXPECT_EQ(config.specialTilesContinues.size(), config.extraMovesContinues.size());
    for (auto type : {BoosterType::Rainbow, BoosterType::Mixed, BoosterType::Disc}) {
        auto* package = FindEntry(config.boosterPackageList, &BoosterPackage::boosterType, type);
        ASSERT_TRUE(package);
        EXPECT_EQ(package->productReceived.boosterType, type);
    }
    for (auto type : {PowerUpType::ColourBall, PowerUpType::CrossedRocket, PowerUpType::RainbowBall}) {
        auto* package = FindEntry(config.powerUpPackageCostList, &PowerUpPackage::powerUpType, type);
        ASSERT_TRUE(package);
        EXPECT_EQ(package->productReceived.powerupType, type);
    }
}

}    // namespace game
