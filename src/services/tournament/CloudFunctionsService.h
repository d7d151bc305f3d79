#pragma once

#include "app/services/LoadableComponent.h"
#include "platform/Backend.h"

namespace game {

// The game's side of the online tournament's backend; nobody else names its functions. The backend knows the caller by
// the sign-in.
//
// Every operation returns at once. Its handler gets the ended call in a later frame, also one that failed or took too
// long, so it tests for success first. onTimeOut runs in its place when the call could not even be started.
class CloudFunctionsService : public LoadableComponent {
public:
    using Call = Task<Value>;
    using Action = std::function<void()>;

    static constexpr double timeoutSeconds = 30;

    void Execute() override;

    void PlayerJoinTournament(Call::Handler actionAfterJoin, Action onTimeOut);
    void GetScoreOfPlayer(Call::Handler action, Action onTimeOut);
    void GetBucketDataOfPlayer(Call::Handler action, Action onTimeOut);
    void GetCycleRemainingTime(Call::Handler action, Action onTimeOut);

    // These calls have no time limit.
    void SaveScoreOfPlayer(int score, int level, Action onTimeOut, Call::Handler action);    // adds to the total
    void PlayerHasCheckedPrize();
    void AddMockedDataOfPlayer(const platform::Texts& data);    // for testers: a point of a made-up rival

    std::string GetPlayerName() const;    // as the others see it

    platform::Functions* functions = nullptr;    // the backend's, from Execute on

private:
    std::optional<Call> Start(const std::string& name, const platform::Texts& arguments, const Action& onTimeOut = {});
    void CallInTime(const std::string& name, const platform::Texts& arguments, Call::Handler action,
                    const Action& onTimeOut);
};

// An entry of an answer. Null when the answer is no dictionary, lacks the key or holds another kind of value there.
template<class T> const T* EntryOf(const Value& answer, std::string_view key) {
    auto* dictionary = answer.As<Dictionary>();
    auto* entry = dictionary ? dictionary->Find(key) : nullptr;
    return entry ? entry->As<T>() : nullptr;
}

}    // namespace game
