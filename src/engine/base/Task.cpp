#include "Task.h"

#include "Clock.h"
#include "Process.h"

namespace engine {

Answers::Answers() { connections += Process::Current().On(Phase::Answers).Subscribe(this, &Answers::Deliver); }

void Answers::Post(std::function<void()> call, double realSeconds) {
    auto& clock = The<Clock>();
    waiting.push_back({std::move(call), clock.RealNow() + realSeconds, clock.Frame()});
}

void Answers::Deliver() {
    auto& clock = The<Clock>();
    auto isDue = [&](Waiting& one) { return one.frame < clock.Frame() && one.due <= clock.RealNow(); };
    std::vector<Waiting> now;
    for (auto& one : waiting)
        if (isDue(one)) now.push_back(std::exchange(one, {}));
    std::erase_if(waiting, [](auto& one) { return !one.call; });
    for (auto& one : now) Guarded(one.call);
}

void PostAnswer(std::function<void()> call, double realSeconds) {
    if (Process::IsRunning()) The<Answers>().Post(std::move(call), realSeconds);
}

}    // namespace engine
