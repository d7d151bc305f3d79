#pragma once

#include "app/services/ServiceLocator.h"
#include "content/board/LevelLogic.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/input/Recognizers.h"
#include "engine/scene/Scenes.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/LockChecker.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "services/config/RemoteConfigManager.h"
#include "services/session/GameSessionData.h"

#include <gmock/gmock.h>

namespace game {

// A level from the text of its file, with the rules, effects, speeds and published values of the real game but without a
// screen. It is played by gestures.
class PlayedLevel {
public:
    PlayedLevel(const std::string& text, int number, std::uint32_t seed, int retries = 0) {
        The<Random>().Seed(seed);
        auto& locator = ServiceLocator::Instance();
        The<GameSessionData>().CurrentLevel = number;
        locator.RegisterModel(&The<GameSessionData>());
        locator.RegisterService(&The<RemoteConfigManager>());
        locator.RegisterService(&The<DataAssets>().Load<Match3DataLoaderService>("services/match3-data-loader.json"));
        auto& loader = logic.Host().Add<LevelLoader>();
        loader.levelAsset = text;
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;

        BoardShuffleController::MovesDone = 0;
        for (auto* move : {&Swaps().OnCountNewMovement, &Swaps().OnCurrentLoseCondition})
            connections += move->Subscribe([] { ++BoardShuffleController::MovesDone; });
        connections += Match3BoardRenderer::OnBoardFinishedSetup.Subscribe([this](Match3BoardRenderer&) {
            Moves().firstRowInReach = Board().numRows - std::clamp(Board().NumVisibleRows, 1, Board().numRows);
        });    // as the camera does
        logic.Init();
        logic.SetLevelLoader(loader);
        logic.LoadLevel();
        logic.ShowHideBoard(true);
        logic.StartGame(retries);
    }

    BoardData& Board() const { return *logic.CurrentBoardData; }
    TileMovementService& Swaps() const { return *logic.TileMovementService; }
    static PossibleMatchesController& Moves() { return *FindController<PossibleMatchesController>(); }
    bool IsPlaying() const { return logic.Phase() == EndPhase::Playing; }
    bool TakesTouches() const { return input.IsActive(); }    // not while the next board comes

    void Drag(DefaultTile& tile, TileMoveDirection direction) {
        static constexpr std::array<Vector2, 4> ways{Vector2{-30, 0}, {0, 30}, {30, 0}, {0, -30}};
        input.Need<DragRecognizer>().OnGesture.Raise(
            {DragPhase::Started, &tile.Host(), ways.at(static_cast<std::size_t>(direction))});
    }
    void Tap(DefaultTile& tile) { input.Need<TapRecognizer>().OnGesture.Raise({&tile.Host(), {}}); }

    bool IsSettled() const {
        bool changesBoard = !TakesTouches() && !logic.IsGameOver();
        return Match3BoardGameLogic::IsBoardStable() && !LockChecker::Instance()->IsLocked() && !changesBoard &&
               !FindController<BoardShuffleController>()->IsBoardReshuffling;
    }

    // Tells whether the board has come to rest within a minute. A board that follows has its own.
    bool RunUntilSettled() {
        constexpr int mostFrames = 60 * 60, quietFrames = 12;    // a reshuffle begins 0.1 s after the board is stable
        for (int frame = 0, quiet = 0; frame < mostFrames; ++frame) {
            int board = logic.CurrentBoardCount();
            process.RunFrames(1);
            if (logic.CurrentBoardCount() != board) frame = 0;
            quiet = IsSettled() ? quiet + 1 : 0;
            if (quiet == quietFrames) return true;
        }
        return false;
    }

    LogCapture log;
    Process process;
    Match3BoardGameLogic& logic =
        (ReadPublishedValues(), RegisterLevelContent(), AddLevelLogic(The<Scenes>().Add("Game Logic")));

protected:
    Connections connections;

private:
    void ReadPublishedValues() {
        The<RemoteConfigManager>().Init(false);
        while (The<RemoteConfigManager>().IsFetching()) process.RunFrames(1);
    }

    SceneObject& input = TilePlayerInput::Instance()->Host();
};

}    // namespace game
