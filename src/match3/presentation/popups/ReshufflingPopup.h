#pragma once

#include "app/popups/BasePopup.h"
#include "match3/engine/board/BoardShuffleController.h"

namespace game {

// Tells the player that the board is being reshuffled. It closes by itself, before that has ended.
class ReshufflingPopup : public BasePopup {
public:
    void OnEnable() override {
        CallLater(0.5, [this] { CloseOnce(); });
        failure = BoardShuffleController::OnBoardShuffleFailed.Subscribe(this, &ReshufflingPopup::CloseOnce);
    }
    void OnDisable() override { failure.Disconnect(); }

private:
    void CloseOnce() {
        if (!uIManager->IsClosing()) Close();
    }

    Connection failure;
};

}    // namespace game
