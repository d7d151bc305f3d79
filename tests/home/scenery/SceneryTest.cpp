#include "app/sound/EventRecorderReporter.h"
#include "home/builder/scenery/EagleFlyMovement.h"
#include "home/builder/scenery/WaterMovements.h"
#include "home/builder/scenery/WindMillSound.h"
#include "home/builder/scenery/YardTools.h"
#include "services/sound/SoundPlayerService.h"
#include "tests/services/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

struct SceneryTest : testing::Test, StartedGame {
    using StartedGame::Run;
    SceneObject& yard = The<Scenes>().Add("Yard");
};

TEST_F(SceneryTest, TheWindmillGoesThroughItsSoundsOnceUnlockedAndFadesWithDistance) {
    auto& sounds = Start<SoundPlayerService>("sound-player").RecorderReporter();
    auto posted = [&](const std::string& key) {
        int count = 0;
        for (auto* record : {&sounds.RecordResolved(), &sounds.RecordUnresolved()})
            if (auto found = record->find(key); found != record->end()) count += found->second.begin()->second;
        return count;
    };
    auto& mill = yard.Add<WindMillSound>();
    mill.defaultCameraTransform = &yard.AddChild("Camera");
    mill.soundsOnBank = 3;
    for (auto [distance, volume] : {std::pair{0.0f, 0.5f}, {4, 0.3f}, {10, 0.05f}}) {
        mill.defaultCameraTransform->Position({0, 30, distance});
        EXPECT_FLOAT_EQ(mill.GetVolume(), volume);
    }
    mill.UnlockWindMillSound();
    mill.UnlockWindMillSound();
    Run(63);
    EXPECT_THAT((std::array{posted("WindMillSound_0"), posted("WindMillSound_1"), posted("WindMillSound_2")}),
                testing::ElementsAre(2, 1, 1));
}

TEST_F(SceneryTest, TheEagleCrossesHidesAndComesAgain) {
    auto& eagle = yard.Add<EagleFlyMovement>();
    auto &alongX = yard.AddChild("Along x"), &alongZ = yard.AddChild("Along z");
    alongX.Position({0, 9, 0});
    eagle.spriteHorizontal = &alongX;
    eagle.spriteVertical = &alongZ;
    eagle.verticalEagleMovement = {{3, 0, -10}, {3, 0, -10}, 10};
    eagle.horizontalEagleMovement = {{-10, 0, 0}, {-10, 0, 5}, 10};
    eagle.hiddenTime = 3;
    process.RunFrames(180);
    EXPECT_LT((alongZ.Position() - Vector3{3, 9, 0}).Length(), 0.2f);
    EXPECT_FALSE(alongX.IsActive());
    process.RunFrames(330);
    EXPECT_FALSE(alongX.IsActive() || alongZ.IsActive());
    process.RunFrames(60);
    EXPECT_NE(alongX.IsActive(), alongZ.IsActive());
}

TEST_F(SceneryTest, ALanternNeverDriftsOff) {
    yard.Position({5, 0, 20});
    auto& lantern = yard.AddChild("Lantern");
    yard.Add<SmallLanternWaterMovement>().lantern = &lantern;
    Run(200);
    float least = 100, most = 0;
    for (int step = 0; step < 250; ++step) {
        process.RunFrame(0.1);
        least = std::min(least, lantern.Position().z);
        most = std::max(most, lantern.Position().z);
        ASSERT_GT((lantern.LocalRotation() * Vector3{0, 1, 0}).y, 0.999f);
    }
    EXPECT_NEAR(least, 19, 0.01);
    EXPECT_NEAR(most, 21, 0.01);
}

TEST_F(SceneryTest, TheToolsLayTilesAndSettleGrass) {
    SceneObject grass("Grass"), sand("Sand");
    auto& generator = yard.Add<TileMapYardGenerator>();
    generator.yardParent = &yard;
    generator.baseTile = &grass;
    generator.dimensions = {2, 3};
    generator.tileSize = 2;
    generator.replacementTiles = {{&sand, {{1, 2}}}};
    generator.GenerateTileMapYard();
    ASSERT_EQ(yard.Children().size(), 6u);
    EXPECT_EQ(yard.Children().back()->name, "(1,2)[Sand]");
    EXPECT_EQ(yard.Children().back()->Position(), (Vector3{2, 0, 4}));

    auto &tilted = yard.Children()[0]->AddChild("Tilted"), &level = yard.Children()[0]->AddChild("Level");
    tilted.LocalRotation(Rotation::Of({30, 0, 0}));
    tilted.Position({0, 1, 0});
    level.Position({0, 1, 0});
    yard.Add<GrassDetailsOnFloorPlacer>().PlaceOnFloor();
    EXPECT_NEAR(tilted.Position().y, 0, 1e-4);
    EXPECT_EQ(level.Position(), (Vector3{0, 1, 0}));

    generator.RemoveTileMapYard();
    generator.replacementTiles.push_back({&grass, {{1, 2}}});
    generator.GenerateTileMapYard();
    EXPECT_TRUE(yard.Children().empty());
}

}    // namespace game
