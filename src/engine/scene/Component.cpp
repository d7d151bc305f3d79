#include "Component.h"

#include "engine/base/Process.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Steps.h"

namespace engine {

std::string Component::Description() const {
    std::string path;
    for (auto* object = host; object; object = object->Parent()) path = object->name + (path.empty() ? "" : "/") + path;
    return Object::Description() + " of " + path;
}

void Component::Enabled(bool value) {
    enabled = value;
    if (!host) return;
    if (enabled) Work();
    else Rest();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    return host && host->IsActiveInScene() ? The<Steps>().routines.Start(*this, std::move(routine)) : RoutineHandle();
}

void Component::StopRoutines() {
    if (host && host->InScene()) The<Steps>().routines.StopAll(*this);
}

static Routine WaitAndCall(double seconds, std::function<void()> call) {
    co_await Seconds{seconds};
    call();
}

RoutineHandle Component::CallLater(double seconds, std::function<void()> call) {
    return StartRoutine(WaitAndCall(seconds, std::move(call)));
}

void Component::Create() {
    if (created || !host->awake) return;
    created = true;
    Guarded([this] { OnCreate(); }, *this);
}

void Component::Work() {
    if (working || !enabled || !created || !host->awake) return;
    working = true;
    The<Steps>().Add(*this);
    Guarded([this] { OnEnable(); }, *this);
}

void Component::Rest() {
    if (!working) return;
    working = false;
    The<Steps>().Remove(*this);
    Guarded([this] { OnDisable(); }, *this);
}

void Component::End() {
    Rest();
    StopRoutines();
    if (std::exchange(created, false)) Guarded([this] { OnDestroy(); }, *this);
    kept.OwnerGoes();
}

}    // namespace engine
