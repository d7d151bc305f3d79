#pragma once

#include "engine/base/Clock.h"
#include "match3/flow/endparty/BH_FinalPartyController.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "tests/match3/Bot.h"
#include "tests/match3/PlayedLevel.h"

namespace game {

// One try of the bot, or of another player, at a level, without boosters or continues.
class BotGame : public PlayedLevel {
public:
    enum class End { Lost, Won, Stuck, Unsettled };    // stuck: no move is seen, or the board doesn't take it

    BotGame(const std::string& text, int number, std::uint32_t seed, int retries = 0)
        : PlayedLevel(text, number, seed, retries) {
        for (auto* move : {&Swaps().OnCountNewMovement, &Swaps().OnCurrentLoseCondition})
            connections += move->Subscribe([this] { ++moves; });
        for (auto* blow : {&Match3BoardElement::OnStartElementHit, &Match3BoardElement::OnStartElementDestroy})
            connections += blow->Subscribe([this](Match3BoardElement&) { beganAlone |= linesOfStart == SIZE_MAX; });
    }

    End Play(const std::function<std::optional<BotMove>()>& choose = Bot::Choose) {
        constexpr int mostWaits = 15, mostMoves = 500;
        // The first look for a move takes the game a second, and a reshuffle or a loss may follow from it.
        for (int waits = 0; waits < mostWaits && moves < mostMoves;) {
            if (!RunUntilSettled()) return End::Unsettled;
            if (!IsPlaying()) return logic.IsWon() ? End::Won : End::Lost;
            int before = moves;
            auto move = choose();
            if (move && waits == 0) Think(move->secondsToThink);
            if (move && IsPlaying() && IsSettled()) {
                Make(*move);
                process.RunFrames(20);    // a swap counts when its tiles have arrived
            }
            waits = moves > before ? 0 : waits + 1;
        }
        return End::Stuck;
    }

    void Make(const BotMove& move) {
        linesOfStart = std::min(linesOfStart, log.lines.size());
        auto& tile = *Board()[move.cell]->Tile();
        if (move.direction) Drag(tile, *move.direction);
        else Tap(tile);
    }

    // What was wrong: an error, or before the first move a warning or a match.
    std::string Complaint() const {
        for (std::size_t i = 0; auto& [level, text] : log.lines)
            if (level >= (i++ < linesOfStart ? LogLevel::Warning : LogLevel::Error)) return text;
        return beganAlone ? "there was a match from the beginning" : "";
    }

    // What the final party would add to the level's coins now.
    static int Bonus() {
        BH_FinalPartyController party;
        party.Init();
        return party.CalculateExtraCoins();
    }

    bool IsTimed() const { return dynamic_cast<TimeLoseCondition*>(logic.CurrentLoseCondition()); }
    int Left() const { return logic.CurrentLoseCondition() ? logic.CurrentLoseCondition()->GetLoseCondLeft() : 0; }
    double Seconds() const { return The<Clock>().Now() + secondsSkipped; }    // that a human would have played

    int moves = 0;

private:
    void Think(double seconds) {
        if (IsTimed()) process.RunFrames(static_cast<int>(seconds * 60));
        else secondsSkipped += seconds;
    }

    bool beganAlone = false;
    double secondsSkipped = 0;
    std::size_t linesOfStart = SIZE_MAX;    // of the log
};

}    // namespace game
