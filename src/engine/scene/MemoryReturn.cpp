#include "MemoryReturn.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

MemoryReturn::MemoryReturn() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 4 << 20);    // large pictures go back at once, all else when it is trimmed
#endif
    connections += The<Scenes>().OnUnloaded.Subscribe([this](const Scene&) { framesToWait = framesAfterScene; });
    connections += Process::Current().OnFrameBegins.Subscribe(this, &MemoryReturn::CountFrame);
}

void MemoryReturn::CountFrame() {
    bool isDue = framesToWait > 0 && --framesToWait == 0;
    if (isDue) OnReturning.Raise();
#ifdef __GLIBC__
    // Memory is returned again and again, since short-lived pictures settle in the gaps that the scene has left. Each
    // time costs up to 10 ms.
    constexpr int framesBetweenTrims = 300;
    if (isDue || The<Clock>().Frame() % framesBetweenTrims == 0) malloc_trim(0);
#endif
}

}    // namespace engine
