#pragma once

#include "app/services/LoadableComponent.h"
#include "data/Leaderboard.h"
#include "data/OnlineTypes.h"
#include "engine/base/Task.h"

#include <set>

namespace game {

struct UserScoreInTimeData;

// The leaderboard of the player's tournament. The rivals of the bucket have played their hour before: the savegame
// keeps how their scores grew, and that is replayed at the time that has passed in the player's own hour.
class LeaderboardService : public LoadableComponent {
public:
    using Action = std::function<void()>;
    using ErrorAction = std::function<void(FirebaseReadingErrors)>;
    using Rows = std::vector<UserScoreData>;

    void Execute() override;
    const std::vector<ProductReceived>& GetCurrentReward() const { return tournamentRewardData->receivedProducts; }

    // From the backend into the savegame. An answer goes to the callbacks of the latest request; one that can't be read
    // is an error and changes nothing.
    void GetUsersFromFirebaseInSameBucket(Action bucketDataRetrieved, ErrorAction errorWhileRetrievingUsers);
    void RetrieveCurrentScoreOfPlayer(ErrorAction onError, Action onRetrieved);    // doesn't save
    void TimeoutError();
    void TimeOutRetrieveCurrentScoreOfPlayer();
    static std::optional<UserScoreInTimeData> CreateNewScoreData(const Value& point);

    // The board at this moment
    Rows Ranking() const;                       // as it is shown and decided: the player wins a tie for the first place
    Rows RetrieveSortedCurrentUsers() const;    // with the player, who loses any tie
    Rows CalculateScoreDataList() const;        // the rivals alone, unsorted
    static std::string IdOfPlayer();

    // The best first, of equal ones the earlier; one row for each id.
    static Rows GetSortedList(const Rows& users, int usersToShow);
    static const UserScoreData* GetMaximumScoreData(const std::set<std::string>& ids,
                                                    const Rows& users);    // the best user whose id isn't among these
    static Rows GetRandomBoard(int numUsersToReceive);                     // made up, to try screens with

    int RetrievedAmountInLevel = 0;    // points of the level being played; they count when it is won

    TournamentRewardData* tournamentRewardData = nullptr;

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &LeaderboardService::tournamentRewardData>(list);
    }

private:
    void ParseBucketDataReceivedFromServer(const Task<Value>& call);
    void ParseScoreOfPlayer(const Task<Value>& call);

    Action onBucketDataRetrieved, onScoreHasBeenRetrieved;
    ErrorAction onErrorRetrievingUser, onErrorRetrievingUserScore;
    Connection signOuts;
};

}    // namespace game
