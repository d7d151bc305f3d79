#include "data/HomeTutorials.h"
#include "data/LevelGame.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

namespace game {

TEST(TutorialCatalogueTest, HoldsEveryHomeTutorialOnce) {
    Process process;
    LogCapture log;
    auto& tutorials = The<DataAssets>().Load<TutorialSet>("catalogue/home-tutorials.json").tutorials;
    for (auto& [name, number] : EnumerationOf<HomeTutorialName>().enumerators) {
        auto isNamed = [&](auto& tutorial) { return static_cast<int>(tutorial.tutorialName) == number; };
        EXPECT_EQ(std::ranges::count_if(tutorials, isNamed), name == "None" ? 0 : 1) << name;
    }
    EXPECT_TRUE(log.lines.empty());
}

TEST(LevelCatalogueTest, ALevelReadsItsTutorialWithTheDefaultsOfItsSteps) {
    Process process;
    LevelGameList list;
    auto problems = ReadJson(R"({"levels":[{"id":1,"levelName":"L001","freefallComboTileFilterList":["SPECIAL_ROW"],
        "inGameTutorialConfig":{"tutorialName":"MatchTutorial",
                                "tutorialSteps":[{"matchTiles":[{"x":2,"y":3}]}, {"hasToSendFtue":false}]}}]})",
                             list);
    EXPECT_EQ(problems, Problems());
    auto& level = list.levels.at(0);
    EXPECT_TRUE(level.freeFallEnabled);
    EXPECT_EQ(level.freefallComboTileFilterList, std::vector{TileType::SPECIAL_ROW});
    auto& steps = level.inGameTutorialConfig->tutorialSteps;
    EXPECT_EQ(steps.at(0).matchTiles, (std::vector{GridCell{2, 3}}));
    EXPECT_EQ(steps.at(0).tutorialAction, StepActionName::None);
    EXPECT_EQ(steps.at(0).powerUpHighLighted, PowerUpOrder::None);
    EXPECT_TRUE(steps.at(0).hasToSendFtue);
    EXPECT_FALSE(steps.at(1).hasToSendFtue);
}

}    // namespace game
