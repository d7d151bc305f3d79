#include "Tween.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

#include <limits>

namespace engine {

struct RunningTween {
    enum class State { Running, Complete, Killed };
    struct Member {
        double start;
        std::shared_ptr<RunningTween> tween;
    };

    double Length() const { return seconds > 0 ? delay + seconds * rounds : delay; }
    bool Lives();
    void GoTo(double newTime);
    void Apply(double part);
    void End();
    void Complete();
    void Kill();
    void KillOf(const Object& target);
    void Release();

    double seconds = 0, delay = 0, rounds = 1;
    bool backAndForth = false, unscaled = false;
    Ease ease = defaultEase;
    std::vector<Ref<Object>> targets;
    std::function<TweenPlan::Step()> begin;
    std::function<void()> onStep, onComplete, onKill;
    std::vector<Member> members;    // of a sequence, by their starts

    State state = State::Running;
    bool begun = false;
    double time = 0;        // since it was started
    double position = 0;    // in rounds
    double played = 0;      // how far a sequence has brought its members, in seconds
    TweenPlan::Step step;
};

static void Call(const std::function<void()>& call) {
    if (call) Guarded(call);
}

bool RunningTween::Lives() {
    if (std::ranges::any_of(targets, [](auto& target) { return !target; })) state = State::Killed;
    return state != State::Killed;
}

// Brings the tween to this time, which may be an earlier one for the members of a sequence that repeats. Any callback
// may end the tween.
void RunningTween::GoTo(double newTime) {
    time = newTime;
    double inside = time - delay;
    if (!Lives() || (!begun && inside < -Clock::tolerance)) return;
    bool isFirst = !std::exchange(begun, true);
    if (isFirst) {
        if (seconds == 0) rounds = 1;
        if (begin) Guarded([this] { step = begin(); }, begin);
    }

    bool ends = time + Clock::tolerance >= Length();
    double next = ends ? rounds : std::max(inside, 0.0) / std::max(seconds, Clock::tolerance);
    if (next == position && !isFirst) return;
    if (!ends) state = State::Running;
    double round = std::min(std::floor(next), rounds - 1), before = std::floor(std::exchange(position, next));
    auto partAt = [this](double inRound, double part) {
        return backAndForth && std::fmod(inRound, 2) == 1 ? 1 - part : part;
    };
    if (round > before) Apply(partAt(before, 1));
    Apply(partAt(round, next - round));
    if (!Lives()) return;
    Call(onStep);
    if (ends && Lives()) End();
}

void RunningTween::Apply(double part) {
    float eased = Eased(ease, static_cast<float>(part));
    if (step) Guarded([&] { step(eased); }, step);
    if (members.empty()) return;

    double from = std::exchange(played, eased * seconds);
    auto lead = [this](Member& member) {
        if (state != State::Killed) member.tween->GoTo(played - member.start);
    };
    if (played >= from) std::ranges::for_each(members, lead);
    else std::ranges::for_each(members | std::views::reverse, lead);
}

void RunningTween::End() {
    if (state != State::Running) return;
    state = State::Complete;
    Call(onComplete);
    Call(onKill);
}

void RunningTween::Complete() {
    if (state != State::Running) return;
    if (std::isinf(rounds)) rounds = std::floor(position) + 1;
    GoTo(Length());
}

void RunningTween::Kill() {
    if (state != State::Running) return;
    state = State::Killed;
    for (auto& member : members) member.tween->Kill();
    Call(onKill);
}

void RunningTween::KillOf(const Object& target) {
    if (std::ranges::any_of(targets, [&](auto& own) { return own.Get() == &target; })) {
        Kill();
        state = State::Killed;    // also a member that was complete, lest it run again
    }
    for (auto& member : members) member.tween->KillOf(target);
}

// What the callbacks hold may be the tween itself, and would keep it for ever.
void RunningTween::Release() {
    begin = {};
    step = {};
    onStep = onComplete = onKill = {};
    for (auto& member : std::exchange(members, {})) member.tween->Release();
}

// ---- All running tweens

struct Tweens {
    Tweens() { connection = Process::Current().On(Phase::Tweens).Subscribe(this, &Tweens::Step); }
    ~Tweens() {
        for (auto& tween : running) tween->Release();
    }

    void Start(const std::shared_ptr<RunningTween>& tween) {
        if (tween->Length() > 0) return running.push_back(tween);
        tween->GoTo(0);
        tween->Release();
    }

    // Tweens that start during these steps have their own first step in the next frame.
    void Step() {
        auto& clock = The<Clock>();
        for (std::size_t i = 0, count = running.size(); i < count; ++i) {
            auto tween = running[i];
            if (tween->state != RunningTween::State::Running || !tween->Lives()) continue;
            tween->GoTo(tween->time + (tween->unscaled ? clock.RealDelta() : clock.Delta()));
        }
        std::vector<std::shared_ptr<RunningTween>> ended;
        std::erase_if(running, [&](auto& tween) {
            if (tween->state == RunningTween::State::Running) return false;
            ended.push_back(tween);
            return true;
        });
        for (auto& tween : ended) tween->Release();
    }

    template<class Call> void ForEach(Call call) {
        for (std::size_t i = 0, count = running.size(); i < count; ++i)
            if (auto tween = running[i]; tween->state == RunningTween::State::Running) call(*tween);
    }

    std::vector<std::shared_ptr<RunningTween>> running;    // in the order in which they were started
    Connection connection;
};

void KillTweensOf(const Object& target) {
    The<Tweens>().ForEach([&](RunningTween& tween) { tween.KillOf(target); });
}
void KillAllTweens() {
    The<Tweens>().ForEach([](RunningTween& tween) { tween.Kill(); });
}

// ---- A started tween

bool Tween::IsRunning() const { return tween && tween->Lives() && tween->state == RunningTween::State::Running; }
bool Tween::IsComplete() const { return tween && tween->state == RunningTween::State::Complete; }
void Tween::Kill() {
    if (tween) tween->Kill();
}
void Tween::Complete() {
    if (IsRunning()) tween->Complete();
}

// ---- A tween that is being described

TweenPlan::TweenPlan(double seconds, std::function<Step()> begin) : tween(std::make_shared<RunningTween>()) {
    tween->seconds = std::max(seconds, 0.0);
    tween->begin = std::move(begin);
}

Tween TweenPlan::Start() {
    auto started = std::exchange(tween, nullptr);
    if (started) The<Tweens>().Start(started);
    return Tween(started);
}

TweenPlan&& TweenPlan::Ease(engine::Ease ease) {
    tween->ease = ease;
    return std::move(*this);
}
TweenPlan&& TweenPlan::Delay(double seconds) {
    tween->delay = std::max(seconds, 0.0);
    return std::move(*this);
}
TweenPlan&& TweenPlan::Loops(int rounds) {
    tween->rounds = rounds == endless ? std::numeric_limits<double>::infinity() : std::max(rounds, 1);
    return std::move(*this);
}
TweenPlan&& TweenPlan::BackAndForth(int rounds) {
    tween->backAndForth = true;
    return Loops(rounds);
}
TweenPlan&& TweenPlan::Unscaled() {
    tween->unscaled = true;
    return std::move(*this);
}
TweenPlan&& TweenPlan::Target(Object& target) {
    tween->targets.emplace_back(&target);
    return std::move(*this);
}
TweenPlan&& TweenPlan::OnStep(std::function<void()> call) {
    tween->onStep = std::move(call);
    return std::move(*this);
}
TweenPlan&& TweenPlan::OnComplete(std::function<void()> call) {
    tween->onComplete = std::move(call);
    return std::move(*this);
}
TweenPlan&& TweenPlan::OnKill(std::function<void()> call) {
    tween->onKill = std::move(call);
    return std::move(*this);
}

TweenPlan DelayedCall(double seconds, std::function<void()> call) {
    return TweenPlan(seconds, nullptr).OnComplete(std::move(call));
}

// ---- Sequences

Sequence::Sequence() : TweenPlan(0, nullptr) { Ease(Ease::Linear); }

Sequence&& Sequence::Insert(double at, TweenPlan&& another) {
    auto member = std::exchange(another.tween, nullptr);
    if (std::isinf(member->rounds)) member->rounds = 1;    // else nothing could follow it
    tween->seconds = std::max(tween->seconds, at + member->Length());
    tween->members.insert(std::ranges::upper_bound(tween->members, at, {}, &RunningTween::Member::start),
                          {at, std::move(member)});
    return std::move(*this);
}
Sequence&& Sequence::Append(TweenPlan&& next) {
    lastStart = tween->seconds;
    return Insert(lastStart, std::move(next));
}
Sequence&& Sequence::Join(TweenPlan&& another) { return Insert(lastStart, std::move(another)); }
Sequence&& Sequence::Wait(double seconds) {
    tween->seconds += seconds;
    return std::move(*this);
}

}    // namespace engine
