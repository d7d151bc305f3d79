#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class LoadTournamentDataState : public BaseHomeState {
public:
    enum class Params { CameFromSettings, CameFromShowInstructionsState };

    void Enter(const Parameters* parameters) override;
};

class CheckStatusOnlineModeLeaderboardCountdownState : public BaseHomeState {
public:
    enum class Params { ForceShowing, CameFromLeaderboard, CameFromCheckButtonState };

    void Enter(const Parameters* parameters) override;
};

class CheckNewStateAfterLeaderboardState : public BaseHomeState {
public:
    enum class Params { CountdownEnded };

    void Enter(const Parameters* parameters) override;
};

class ShowJoinTournamentPopupState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class ShowStartingDududodizuVivoPopupState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class ShowLeaderboardState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

}    // namespace game
