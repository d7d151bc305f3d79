#include "CurrentlyPlayingState.h"

#include "match3/board/play/AbstractTileInput.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/powerups/BH_PowerUpButton.h"
#include "match3/flow/powerups/BH_PowerUpsViewController.h"
#include "match3/flow/powerups/PowerUpsController.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/presentation/hud/GameHUD.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/tournament/OnlineModeUtils.h"

namespace game {

void CurrentlyPlayingState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    GameFsm().ArmFirstMoveCharge();
    Session().HasDoneAGameTutorialBefore = false;
    auto& logic = Logic();
    if (logic.IsWon()) return OnWinPendingHandler();
    if (logic.Phase() == EndPhase::Lost) return GameFsm().GoToOutOfMovesState();

    listening += logic.OnWinPending.Subscribe(this, &CurrentlyPlayingState::OnWinPendingHandler);
    listening += logic.OnLosePending.Subscribe([this] { BlockTileTap(); });
    listening += logic.OnLoseFinished.Subscribe(&GameFsm(), &GameFSM::GoToOutOfMovesState);
    if (logic.Phase() == EndPhase::Playing) ResumePlay();
}

void CurrentlyPlayingState::ResumePlay() {
    auto& machine = GameFsm();
    machine.powerUpsViewController->RefreshCharges();    // a shop may have brought some
    machine.powerUpsViewController->EnableButtons();
    if (auto* reshuffle = FindController<BoardShuffleController>()) reshuffle->Pause(false);
    listening += BH_PowerUpButton::OnNotEnoughCharges.Subscribe([&machine](PowerUpType type) {
        if (CanBeInterrupted()) machine.ShowBuyPowerShop(type);
    });
    listening += machine.gameHUD->OnShowSettings.Subscribe([&machine] {
        if (CanBeInterrupted()) machine.GoToSettingsState();
    });
    listening += machine.gameHUD->OnShowQuitLevelConfirmationPopup.Subscribe([&machine] {
        if (CanBeInterrupted()) machine.GoToConfirmationExitLevelState();
    });
    UnblockTileTap();
}

void CurrentlyPlayingState::Exit(FSMState* nextState) {
    BlockTileTap();
    BaseGameState::Exit(nextState);
}

// A goal that is met reports a frame after the board has settled. Nobody is to walk away from that win, nor from the
// announcement of the next board.
bool CurrentlyPlayingState::CanBeInterrupted() {
    if (!AbstractTileInput::Instance()->IsWorking()) return false;
    if (auto* powerUps = FindController<PowerUpsController>(); powerUps && powerUps->IsAnyRunning()) return false;
    return Match3BoardGameLogic::IsBoardStable() && Logic().Phase() == EndPhase::Playing && !Logic().IsGoalMet();
}

void CurrentlyPlayingState::OnWinPendingHandler() {
    SavedTogether win(Progress());    // one save for everything that the calls below book for the win
    GameFsm().EndAttempt();
    if (OnlineModeUtils::ModeCanBePlayed()) GameFsm().GoToSaveProgressionOnlineModeWinState();
    else if (Logic().IsEndlessMode()) GameFsm().GoToEndlessModeWinState();
    else GameFsm().GoToNormalModeWinState();
}

}    // namespace game
