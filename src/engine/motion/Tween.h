#pragma once

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/motion/Ease.h"

#include <functional>
#include <memory>

namespace engine {

struct RunningTween;

// Names a started tween. It may be kept for as long as one likes: a tween that has ended does nothing more.
// A routine waits for it by
//     while (tween.IsRunning()) co_await NextFrame{};
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<RunningTween> tween) : tween(std::move(tween)) {}

    bool IsRunning() const;
    bool IsComplete() const;    // reached its end: one that was killed never does
    void Kill();                // leaves everything where it is
    void Complete();            // jumps to the end, an endless one to the end of its round

private:
    std::shared_ptr<RunningTween> tween;
};

// A change over time that is being described. It starts at the end of its statement, or when it is kept as a Tween,
// unless it was put into a Sequence:
//     Move(object, {1, 2, 0}, 0.3).Ease(Ease::OutBack).OnComplete([..] {...});
// Without duration and delay it also ends there, with its end value and its callbacks.
class TweenPlan {
public:
    using Step = std::function<void(float part)>;

    // Begin reads the start values when the first step is due, and returns what brings about a part of the change.
    TweenPlan(double seconds, std::function<Step()> begin);
    TweenPlan(TweenPlan&&) noexcept = default;
    ~TweenPlan() { Start(); }

    Tween Start();
    operator Tween() { return Start(); }

    static constexpr int endless = -1;

    TweenPlan&& Ease(engine::Ease ease);
    TweenPlan&& Delay(double seconds);
    TweenPlan&& Loops(int rounds = endless);           // each from the start
    TweenPlan&& BackAndForth(int rounds = endless);    // every second one backwards
    TweenPlan&& Unscaled();                            // runs in real time

    // The tween ends with any of its targets, without calling anybody. Tweens such as Move have the moved object as a
    // target already; add the owner of what the callbacks use.
    TweenPlan&& Target(Object& target);

    TweenPlan&& OnStep(std::function<void()> call);
    TweenPlan&& OnComplete(std::function<void()> call);
    TweenPlan&& OnKill(std::function<void()> call);    // when it ends, complete or not

protected:
    friend class Sequence;
    std::shared_ptr<RunningTween> tween;
};

// Tweens that run one after the other or side by side. One whose target goes drops out; the others keep their times.
class Sequence : public TweenPlan {
public:
    Sequence();

    Sequence&& Append(TweenPlan&& next);     // after everything that is there
    Sequence&& Join(TweenPlan&& another);    // together with the one appended last
    Sequence&& Insert(double at, TweenPlan&& another);
    Sequence&& Wait(double seconds);

private:
    double lastStart = 0;
};

// These end tweens without completing them. They can be called from anywhere, also from a tween's own callback.
void KillTweensOf(const Object& target);
void KillAllTweens();

// Calls once, after this time. With a target, unless that has gone.
TweenPlan DelayedCall(double seconds, std::function<void()> call);

template<class T> T Between(const T& from, const T& to, float part) {
    if (part == 1) return to;
    if constexpr (std::is_integral_v<T>) return from + static_cast<T>(std::llround((to - from) * double{part}));
    else return Mix(from, to, part);
}

template<class R, class T> std::decay_t<T> ValueSetBy(const std::function<R(T)>&);
template<class Set> using ValueOfSetter = decltype(ValueSetBy(std::function(std::declval<Set>())));

// Changes any value through its setter, whose parameter tells the type: a number, a vector, a colour, a rotation.
//     Change(0, 1, 0.5, [=](float alpha) { group->Alpha(alpha); }).Target(*group);
// The start value may be read by a getter when the first step is due.
template<class Get, class Set> requires std::invocable<Get>
TweenPlan Change(Get get, ValueOfSetter<Set> to, double seconds, Set set) {
    return TweenPlan(seconds, [=] {
        return [=, from = ValueOfSetter<Set>(get())](float part) mutable {
            Guarded([&] { set(Between(from, to, part)); }, set);    // the type of this lambda is beyond reading
        };
    });
}
template<class Set>
TweenPlan Change(ValueOfSetter<Set> from, ValueOfSetter<Set> to, double seconds, Set set) {
    return Change([=] { return from; }, to, seconds, std::move(set));
}

}    // namespace engine
