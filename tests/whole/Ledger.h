#pragma once

#include "tests/whole/Player.h"

#include <set>

namespace engine {
class Image;
class Label;
}    // namespace engine

namespace game {

// A player's own books. All that is entered was read off the screen: a price, or the picture and the number of a
// reward. Wherever the game shows a counter, it has to agree with them, and so has the savegame. So has what the game has
// reported, at every look at the yard.
//
// What a popup hands over by itself is entered without being asked for. A counter's first reading opens its account,
// so the gifts of the tutorials are taken on trust.
class Ledger {
public:
    using Good = std::string;    // known by its picture
    static inline const Good coins = "interface/coin", gems = "interface/gem";

    explicit Ledger(Player& player);

    // ---- Entering
    void Enter(const Good& good, int amount);
    void Enter(const Image& picture, const Label& amount);    // nothing for what is given for a time
    void EnterRewards(const SceneObject& shownIn);
    void LoseLife(DateTime attemptBegan, bool isReported = true);    // not when the game is killed
    void FillUpLives();
    static int Number(const Label& label);

    // ---- Comparing. A difference is noted once, and the books go on from what is shown.
    void CheckYard();        // while it is idle
    void CheckBoosters();    // on the uppermost popup
    void CheckPowerUps();    // while the player can move

    struct Account {
        int balance = 0, received = 0, spent = 0;
        int reported = 0;    // the balance by the reports, of coins and gems alone
    };
    std::map<Good, Account> accounts;
    int livesLost = 0, levelsWon = 0, comparisons = 0;
    std::vector<std::string> differences;
    bool isSetAside = false;    // while the game shows somebody else's progress

    std::set<PopUpType> popupsOpened;

private:
    void Watch();
    void SeeOpen(SceneObject& popup);
    void Check(const Good& good, const Label& counter, int saved);
    void CheckLives();
    void ReadReports();    // since the last look
    void CheckReports();

    // A life that is taken begins the wait for the next one anew, at a moment that no screen shows.
    struct Lives {
        int least = 0, most = 0;
        DateTime readAt;
        TimeSpan untilNext;    // as shown then
        bool wasOneTaken = false;
    };

    struct Reports {
        std::int64_t newest = 0;
        int livesLost = 0, levelsWon = 0;
        std::set<std::string> levelsBegun;    // that haven't ended
    };

    Player& player;
    std::optional<Lives> lives;
    Reports reports;
    int livesInDoubt = 0;    // of the lost ones: the first move may have been free
    DateTime lastUnlimited;
    std::vector<Ref<UIManager>> popupsOpen;
    Ref<SceneObject> wrappedPresent;    // shows its amounts when it can be collected
    std::string entries;                // since the last look at the yard
    Connection frames;
};

}    // namespace game
