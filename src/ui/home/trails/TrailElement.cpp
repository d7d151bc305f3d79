#include "TrailElement.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

float TrailRange::Draw() const { return The<Random>().Range(min, max); }

void TrailElement::Init(const Sprite* sprite, int amount, Ease ease, float seconds) {
    image->sprite = sprite;
    quantity->text = Format("+{0}", amount);
    quantity->Enabled(false);
    EaseType = ease;
    TimeTravel = seconds;
    status = true;
}

void TrailElement::TravelTo(const SceneObject& destination, Arrival onArrival) {
    status = false;
    StartRoutine(Travel(destination.Position(), std::move(onArrival)));
}

Routine TrailElement::Travel(Vector3 destination, Arrival onArrival) {
    co_await TravelToCoroutine(destination);
    Host().Destroy();
    onArrival(*this);
    PostSound(soundToPlay);
}

Routine TrailElement::TravelToCoroutine(Vector3 destination) {
    Tween flight = Move(Host(), destination, TimeTravel).Ease(EaseType);
    while (flight.IsRunning()) co_await NextFrame{};
}

Routine CoinTrailElement::TravelToCoroutine(Vector3 destination) {
    float swell = randomPunchOffset.Draw(), seconds = punchDuration.Draw();
    PunchScale(Host(), {swell, swell, 1}, seconds, static_cast<int>(punchForce.Draw()));
    co_await NextFrame{};
    co_await Seconds{seconds};
    Tween flight = Jump(Host(), destination, jumpPower, numberOfJumps, TimeTravel + SpeedOffset).Ease(EaseType);
    while (flight.IsRunning()) co_await NextFrame{};
}

}    // namespace game
