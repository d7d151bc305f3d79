#include "match3/board/setup/LevelLoader.h"

#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/flow/goals/MoveLoseCondition.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

class LevelLoading : public testing::Test {
protected:
    LevelLoading() {
        container.LocalScale({2, 2, 2});
        loader.Init(game, container);
        loader.readLevel = [this](std::string_view text, std::string_view) { return Read(std::string(text)); };
        loader.currentLevel = [this] { return level.levelName.empty() ? nullptr : &level; };
        loader.pathForLevelName = [](const std::string& name) { return name + ".json"; };
        loader.OnSetLevelData = [this](LevelBoardData& data) {
            EXPECT_EQ(&data, loader.LevelBoardData.Get());
            calls.push_back("data");
        };
        loader.OnInitComponents = [this] { calls.push_back("components"); };
        for (auto* name : {"L1", "L2", "board"}) WriteFile(process.assetFolder / (name + std::string(".json")), name);
    }
    ~LevelLoading() override { std::filesystem::remove_all(process.assetFolder); }

    // A text is the name of the level that it describes. "board" is a single board, "broken" nothing.
    SceneObject* Read(const std::string& text) {
        read.push_back(text);
        if (text == "broken") return nullptr;
        auto& root = The<Scenes>().Add(text);
        if (text == "board") root.Add<BoardData>();
        else root.Add<LevelBoardData>();
        return &root;
    }

    std::string Load() {
        loader.LoadLevel();
        return loader.LevelBoardData ? loader.LevelBoardData->Host().name : "";
    }

    Process process{{}, std::filesystem::temp_directory_path() / ("levels-" + std::to_string(getpid()))};
    SceneObject& game = The<Scenes>().Add("Game");
    SceneObject& container = The<Scenes>().Add("Boards");
    LevelGameLoader& loader = The<Scenes>().Add("Loader").Add<LevelGameLoader>();
    LevelGame level;
    std::vector<std::string> read, calls;
};

TEST_F(LevelLoading, PlacedBoardsGetARoot) {
    auto& first = game.AddChild("First").Add<BoardData>();
    auto& second = game.AddChild("Second").Add<BoardData>();
    second.InfiniteModeInfo.maxValue = 4;
    EXPECT_EQ(Load(), "Level");
    EXPECT_THAT(loader.LevelBoardData->BoardDatas(), ElementsAre(Ref(&first), Ref(&second)));
    EXPECT_EQ(loader.LevelBoardData->InfiniteModeInfo.maxValue, 4);
    EXPECT_EQ(loader.LevelBoardData->Host().Parent(), &container);
    EXPECT_THAT(calls, ElementsAre("data", "components"));
    EXPECT_TRUE(read.empty());
}

TEST_F(LevelLoading, ALevelIsReadOnceUntilAnotherIsPlayed) {
    level.levelName = "L1";
    EXPECT_EQ(Load(), "L1");
    Ref first = &loader.LevelBoardData->Host();
    EXPECT_EQ(first->LocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(Load(), "L1");
    EXPECT_EQ(&loader.LevelBoardData->Host(), first.Get());
    level.levelName = "L2";
    EXPECT_EQ(Load(), "L2");
    process.RunFrame(0.1);
    EXPECT_FALSE(first);
    EXPECT_THAT(read, ElementsAre("L1", "L2"));
}

TEST_F(LevelLoading, ASingleBoardIsALevelToo) {
    level.levelName = "board";
    EXPECT_EQ(Load(), "Level");
    EXPECT_EQ(loader.LevelBoardData->BoardDatas().size(), 1u);
}

TEST_F(LevelLoading, ATextOfItsOwnGoesFirstIfItCanBeRead) {
    level.levelName = "L1";
    loader.levelAsset = "Other";
    EXPECT_EQ(Load(), "Other");
    loader.levelAsset = "broken";
    EXPECT_EQ(Load(), "L1");
}

TEST_F(LevelLoading, WithoutALevelNobodyIsTold) {
    EXPECT_EQ(Load(), "");
    level.levelName = "missing";
    LogCapture log;
    EXPECT_EQ(Load(), "");
    EXPECT_TRUE(log.HasPart("missing.json"));
    EXPECT_TRUE(calls.empty());
}

TEST_F(LevelLoading, ALimitOutsideAllBoardsIsThatOfTheLevel) {
    auto& board = game.AddChild("Board").Add<BoardData>();
    board.Host().AddChild("Limit").Add<MoveLoseCondition>();
    Load();
    loader.LevelBoardData->InitComponent();
    EXPECT_FALSE(loader.LevelBoardData->globalLoseCondition);
    auto& limit = loader.LevelBoardData->Host().AddChild("Limit").Add<MoveLoseCondition>();
    loader.LevelBoardData->InitComponent();
    EXPECT_EQ(loader.LevelBoardData->globalLoseCondition.Get(), &limit);
}

}    // namespace
}    // namespace game
