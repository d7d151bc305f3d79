#include "Steps.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/scene/Focus.h"

namespace engine {

// A frame that took very long doesn't cause ever more physics steps.
static constexpr int mostPhysicsSteps = 10;

Steps::Steps() {
    auto& process = Process::Current();
    connections += process.OnFrameBegins.Subscribe([this] { routines.BeginFrame(The<Clock>().Now()); });
    connections += process.On(Phase::Start).Subscribe(this, &Steps::Start);
    connections += process.On(Phase::Frame).Subscribe(this, &Steps::Frame);
    connections += process.On(Phase::Physics).Subscribe(this, &Steps::Physics);
    connections += process.On(Phase::Routines).Subscribe([this] { routines.OnFrame(); });
    connections += process.On(Phase::Late).Subscribe(this, &Steps::Late);
    connections += process.On(Phase::EndOfFrame).Subscribe([this] { routines.OnEndOfFrame(); });
    connections += process.On(Phase::Removals).Subscribe(this, &Steps::Removals);
}

Steps::~Steps() = default;

void Steps::Add(Component& component) {
    component.step = working.size();
    working.push_back(&component);
    if (!component.started) starting.push_back(&component);
}

void Steps::Remove(Component& component) { working[component.step] = nullptr; }

// Components that begin to work during these calls are left out until the next time.
template<class Call> void Steps::ForEach(Call call) {
    for (std::size_t i = 0, count = working.size(); i < count; ++i)
        if (auto* component = working[i]; component && component->started)
            Guarded([&] { call(*component); }, *component);
}

void Steps::Start() {
    for (auto& component : std::exchange(starting, {})) {
        if (!component || !component->working || component->started) continue;
        component->started = true;
        Guarded([&] { component->OnStart(); }, *component);
    }
}

void Steps::Frame() {
    ForEach([](Component& component) {
        if (component.hasFrameStep) component.OnFrame();
    });
}

void Steps::Physics() {
    physicsTime = std::min(physicsTime + The<Clock>().Delta(), mostPhysicsSteps * Clock::physicsStep);
    for (; physicsTime >= Clock::physicsStep; physicsTime -= Clock::physicsStep)
        ForEach([](Component& component) {
            if (component.hasPhysicsStep) component.OnPhysicsStep();
        });
}

void Steps::Late() {
    ForEach([](Component& component) {
        if (component.hasLateStep) component.OnLateFrame();
    });
}

void Steps::TellFocus(bool gained) {
    auto& focus = The<Focus>();
    if (std::exchange(focus.held, gained) != gained) focus.OnChanged.Raise(gained);
    ForEach([=](Component& component) { component.OnFocus(gained); });
}
void Steps::TellQuit() {
    ForEach([](Component& component) { component.OnQuit(); });
}

void Steps::Removals() {
    // A removal can cause others, which go in the same frame.
    auto isDue = [now = The<Clock>().Now()](Leaving& one) { return one.due <= now; };
    for (auto next = std::ranges::find_if(leaving, isDue); next != leaving.end();
         next = std::ranges::find_if(leaving, isDue)) {
        auto one = std::move(*next);
        leaving.erase(next);
        if (one.object) one.object->DestroyNow();
        else if (one.component) one.component->Host().DestroyNow(*one.component);
    }
    // Their destructors may destroy others, which go in the next frame.
    std::exchange(goneObjects, {});
    std::exchange(goneComponents, {});

    std::erase(working, nullptr);
    for (std::size_t i = 0; i < working.size(); ++i) working[i]->step = i;
}

}    // namespace engine
