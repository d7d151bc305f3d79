#pragma once

#include "app/overlay/FadeService.h"
#include "content/board/LevelLogic.h"
#include "content/level/hud/LevelHud.h"
#include "content/stage/Backgrounds.h"
#include "content/stage/LevelCamera.h"
#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/BH_BGsController.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/hud/GameUIController.h"
#include "tests/app/WholeGame.h"

namespace game {

// A shipped level with the game's HUD and popups, but without the states that would open them. Its goal and its limit
// can be replaced.
struct FramedLevel : WholeGame {
    explicit FramedLevel(int number = 4, const std::string& goal = {}, const std::string& limit = {}) {
        The<Random>().Seed(1);
        Pass(1);
        GameSessionData::Find()->CurrentLevel = number;
        The<Scenes>().Register(99, "Framed Level", [this](Scene& scene) { Build(scene); });
        The<Scenes>().Load(99);
        Pass(0.2);

        auto text = *ReadAsset(Format("levels/L{0:D3}.json", number));
        Replace(text, "\"wc\":", "\"lc\":", goal);
        Replace(text, "\"lc\":", "\"bp\":", limit);
        auto& loader = logic->Host().Add<LevelLoader>();
        loader.levelAsset = text;
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
        backgrounds->Init();
        hud->screen.Init();
        cameras->Init();
        logic->Init();
        logic->SetLevelLoader(loader);
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        logic->StartGame(0);
        Service<IFadeService>().Hide();
    }

    // So many tiles of each colour, and a goal of each other kind if asked for.
    static std::string Goals(std::vector<std::pair<int, int>> coloursAndAmounts, bool withOtherKinds = false) {
        std::string parts =
            !withOtherKinds ? "" : R"({"n": "A", "i": "BH_ChainedTileWinCondition", "ep": {"MinTiles": 6}},
            {"n": "B", "i": "BH_LampTileWinCondition", "ep": {"MinTiles": 4}},
            {"n": "C", "i": "BH_RemoveBorderLayerWinCondition", "ep": {"MinBorderLayer": 14}},)";
        for (auto [colour, amount] : coloursAndAmounts)
            parts += R"({"$type": "Tilewick.Serialization.DestroyTileWinConditionSO, Game", "n": "Tiles",
                "i": "BH_RemoveTileWinCondition", "checkC": true, "checkT": true, "c": )" +
                     ToText(colour) + R"(, "min": )" + ToText(amount) + "},";
        parts.pop_back();
        return R"({"$type": "Tilewick.Serialization.CombinedWinConditionSO, Game", "n": "Goal",
            "i": "CombinedWinCondition", "conds": [)" +
               parts + "]}";
    }

    // What the items of a goal list say: a number, or "done".
    static std::vector<std::string> Numbers(const WinConditionController& goals) {
        std::vector<std::string> numbers;
        for (auto* item : goals.container->FindAllBelow<AbstractWinConditionHUD>())
            numbers.push_back(item->textQuantityLabel->Host().IsActive() ? item->textQuantityLabel->text : "done");
        return numbers;
    }

    using WholeGame::Tap;
    void Tap(const Component& screen, std::string_view button) { Tap(screen.Host().FindChild(button)->Need<Button>()); }
    void PressBack() {
        The<Touches>().FeedKey(Key::Back);
        process.RunFrames(1);
    }

    // On the narrowest and the widest screens, lying and upright, no text is a term and no text or button is cut off.
    void Look(const Component& screen, const std::string& name) {
        auto before = The<Screen>().Size();
        for (Vector2 size : {Vector2{960, 720}, {1600, 720}, {720, 960}, {540, 1200}, {1076, 1038}}) {
            The<Screen>().Resize(size);
            process.RunFrames(3);
            for (auto* label : screen.Host().FindAllBelow<Label>()) {
                EXPECT_THAT(label->text, testing::Not(testing::ContainsRegex("KeyId|LiveOps/|[{]"))) << name;
                ExpectOnScreen(*label, name);
            }
            for (auto* button : screen.Host().FindAllBelow<Button>())
                if (button->Host().name != "tap through") ExpectOnScreen(*button, name);
            settings::SavePicture(Format("{0}-{1}", name, size.x));
        }
        The<Screen>().Resize(before);
        process.RunFrames(2);
    }

    Ref<Match3BoardGameLogic> logic;
    std::optional<LevelHud> hud;

private:
    void Build(Scene& scene) {
        logic = &AddLevelLogic(scene.Add("Game Logic"));
        cameras = &AddLevelCamera(scene.Add("Cameras"), *logic->Host().FindBelow<ControllerManager>());
        backgrounds = &AddBackgrounds(scene.Add("Backgrounds"));
        hud.emplace(AddLevelHud(scene.Add("HUD"), *cameras->Host().FindBelow<Camera>()));
    }

    static void Replace(std::string& text, std::string_view key, std::string_view nextKey, const std::string& value) {
        auto begin = text.find(key) + key.size();
        if (!value.empty()) text.replace(begin, text.find(nextKey) - begin, value + ",");
    }

    static void ExpectOnScreen(const ElementPart& element, const std::string& name) {
        auto size = The<Screen>().Size();
        for (auto corner : element.OwnArea().WorldCorners()) {
            auto point = element.Host().FindAbove<Canvas>()->ToScreen(corner);
            EXPECT_TRUE(point.x >= 0 && point.y >= 0 && point.x <= size.x && point.y <= size.y)
                << name << ": " << element.Host().name << " on " << size.x << " x " << size.y;
        }
    }

    Ref<BH_BoardCameraController> cameras;
    Ref<BH_BGsController> backgrounds;
};

}    // namespace game
