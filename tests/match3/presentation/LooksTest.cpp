#include "content/board/Effects.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/tiles/BombTile.h"
#include "match3/board/tiles/DestroyTilesByColor.h"
#include "match3/presentation/board/BH_BoardAnimations.h"
#include "match3/presentation/effects/EffectsController.h"
#include "match3/presentation/views/BH_TileView.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

// Saves pictures of the liveliest moments of play, to be looked at.
struct LooksTest : PlayFixture {
    LooksTest() {
        RegisterEffects();
        service.BoardAnimations = &game.Add<BH_BoardAnimations>();
        ControllerManager::Instance()->controllers.emplace_back(&game.Add<EffectsController>());
        AddFinder();
        spawnersOnTop = true;

        The<Screen>().Resize({600, 600});
        auto& camera = game.AddChild("Camera");
        camera.LocalPosition({3.5f, -3.5f, -20});
        auto& view = camera.Add<Camera>();
        view.size = 4.6f;
        view.clears = true;
        view.background = Colour::Hex(0x9fc7a0);

        for (auto [letter, color, picture] : {std::tuple{'R', TileColorType::Red, "red"},
                                              {'G', TileColorType::Green, "green"},
                                              {'B', TileColorType::Blue, "blue"},
                                              {'Y', TileColorType::Yellow, "yellow"},
                                              {'P', TileColorType::Pink, "pink"},
                                              {'W', TileColorType::White, "white"}})
            Draw(AddTile<BH_DefaultTile>(letter, TileType::NORMAL, color), picture);
        Draw(AddTile<BombTile>('1', TileType::SPECIAL_BOMB), "bomb", "Bomb");
        Draw(AddTile<DestructibleComboTile>('2', TileType::SPECIAL_ROW), "row-rocket", "Row");
        Draw(AddTile<DestructibleComboTile>('3', TileType::SPECIAL_COLUMN), "column-rocket", "Column");
        Draw(AddTile<BH_RainbowColorTile>('4', TileType::SPECIAL_BOMB_COLOR), "color-bomb", "Rainbow");
        Draw(AddTile<DestructibleComboTile>('5', TileType::SPECIAL_AIRPLANE), "airplane", "Airplane");
    }

    void Draw(DefaultTile& tile, const std::string& picture, const std::string& effect = {}) {
        auto& view = tile.Host().AddChild("View");
        Enliven(view.Add<BH_TileView>(), tile.color);
        view.AddChild(picture).Add<SpriteRenderer>(The<Sprites>().Load("tiles/" + picture));
        if (!effect.empty()) tile.destroyEffectPrefab = Template("effects/" + effect);
    }

    void ShowWithSpawners(std::string_view text) {
        auto& board = AddBoard(text);
        for (auto* spawner : board.Host().FindAllBelow<TileSpawnerBehaviour>(Include::All))
            spawner->tileSpawnRules = {std::make_shared<TileSpawnRule>()};
        Play(board);
    }

    void Film(const std::string& name, std::initializer_list<int> frames) {
        int shown = 0;
        for (int frame : frames) {
            RunFrames(frame - std::exchange(shown, frame));
            EXPECT_TRUE(The<Drawing>().TakePicture().Save("looks-" + name + "-" + std::to_string(frame) + ".png"));
        }
    }
};

constexpr std::string_view calm =
    "RGBYPWRG / BYPWRGBY / PWRGBYPW / RGBYPWRG / BYPWRGBY / PWRGBYPW / RGBYPWRG / BYPWRGBY";

TEST_F(LooksTest, AMatchOfFiveMakesAColourBomb) {
    std::string text(calm);
    text.replace(text.find("BYPWRGBY"), 8, "BYPWWYWW");
    text.replace(text.find("PWRGBYPW"), 8, "PWRGYWPG");
    ShowWithSpawners(text);
    service.TryToMoveTileFromInput(&Tile(2, 5), TileMoveDirection::Up);
    Film("match", {24, 34});
    RunUntilSettled();
    EXPECT_TRUE(logic->CurrentBoardData->Host().FindBelow<BH_RainbowColorTile>()) << Text();
}

TEST_F(LooksTest, Specials) {
    for (char special : {'1', '2', '3', '4', '5'}) {
        std::string text(calm);
        text[text.find("RGBYPWRG", 20) + 3] = special;
        ShowWithSpawners(text);
        Tile(3, 3).DestroyTile(logic);
        Film(std::string("special-") + special, {10});
        RunUntilSettled();
        ExpectSound();
    }
}

// Anything may be going on when the next special goes off.
TEST_F(LooksTest, WhateverHappensTheBoardSettles) {
    auto any = [](int count) { return The<Random>().Range(0, count); };
    for (int round = 0; round < 12; ++round) {
        The<Random>().Seed(static_cast<std::uint32_t>(round));
        std::string text(calm);
        for (auto& letter : text)
            if (std::isalpha(letter) && any(4) == 0) letter = "12345"[any(5)];
        ShowWithSpawners(text);
        for (int i = 0; i < 25; ++i) {
            Ref tile = Piece(any(8), any(8)).Tile();
            if (tile) service.TryToMoveTileFromInput(tile.Get(), static_cast<TileMoveDirection>(any(4)));
            if (tile && any(5) == 0) tile->RaiseEventTileTap();
            RunFrames(any(30));
        }
        RunUntilSettled();
        ExpectSound();
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false))
            EXPECT_FALSE(piece->owner || piece->IsLocked() || !piece->Tile()) << piece->Host().name;
        if (HasFailure()) FAIL() << "in round " << round << " from " << text;
    }
}

}    // namespace
}    // namespace game
