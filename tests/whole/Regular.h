#pragma once

#include "data/RewardTypes.h"
#include "tests/whole/Ledger.h"

namespace game {

struct Dog;
struct ProductInfo;

// A player who comes back day after day, knows the game's pastimes, and keeps books. Unless it says otherwise, each
// pastime begins and ends in the idle yard. None counts on luck: what needs an outcome goes on until it has come.
class Regular : public Player {
public:
    using Player::Player;

    // ---- Coming and going
    void ComeHome();                  // from anywhere; the counters are compared with the books
    void Leave();                     // quits, and writes the day into the diary
    void ReturnOn(int dayOfMonth);    // in the morning
    void SumUp() const;               // prints what they have done

    // ---- Levels
    void WinLevels(int count);    // with retries, and with tools and continues where a level resists
    void WinUpTo(int level);
    void WinUntil(const std::function<bool()>& isDone, std::string_view what);
    void EnterLevel(bool withBoosters = false);    // ends at the first free move
    void WinThisLevel();                           // from there
    void Abandon(std::string_view way);            // from there, after a move: by "quit" or by "retry"
    void UsePowerUp();                             // in a level; one that has run out is bought
    void Retry(bool withBoosters = false);         // from the popup that offers it; ends at the first free move
    void BuyLives();                               // on their popup

    // ---- The yard
    void Build(const ProductInfo& product);
    void Adopt(const Dog& dog);
    void Sell(const ProductInfo& product);
    void SpendCoins();                              // on what is new and cheapest, as far as they go
    void TakeBundle(std::string_view goodShown);    // the largest of the gem shop that holds only this
    void SignIn();                                  // in the settings, as far as what comes of it

    // ---- Rewards and events
    void CollectRewards();    // all that wait behind the yard's buttons, which are these:
    void CollectAchievements();
    void CollectJourney();
    void CollectPass();
    void CollectRoadMap();
    void TakeOffers();    // each kind once
    void ActivatePass();
    void JoinTournament();
    bool FinishTournament();    // waits for its end; tells whether it is won

    Event<std::string_view> OnDeal;    // before the tap by which something is bought, sold or claimed

    std::map<int, std::function<void()>> episodes;    // what they do in a level, before they set about winning it
    Ledger ledger{*this};
    std::vector<std::string> diary;
    bool readsDiaryAloud = false;
    std::map<std::string, int> deeds;    // how often each was done

private:
    void ChooseBoosters(bool wanted);
    bool PlayOut();    // ends on the popup that offers another try, unless the level is won
    void Continue();
    void AcceptLoss();
    void PayGems(const Label& price);    // by the popup's button; more are fetched if they don't suffice
    void OpenByButton(Component* button, PopUpType popup);

    DateTime attemptBegan;
};

}    // namespace game
