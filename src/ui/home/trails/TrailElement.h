#pragma once

#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "ui/home/trails/TrailInterfaces.h"

#include <string>

namespace engine {
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

// The limits of a value that is left to chance.
struct TrailRange {
    float min = 0, max = 0;
    float Draw() const;
};

// One icon of a reward on its way to a counter or button. It ends where it arrives.
class TrailElement : public Component, public ITrailMovable {
public:
    void Init(const Sprite* sprite, int amount, Ease ease, float seconds);

    void TravelTo(const SceneObject& destination, Arrival onArrival) override;
    void SetSpeedOffset(float seconds) override { SpeedOffset = seconds; }
    void SetStatus(bool isStillToBeLaunched) override { status = isStillToBeLaunched; }
    bool GetStatus() const override { return status; }

    Ref<Label> quantity;
    Ref<Image> image;
    std::string soundToPlay;    // at its arrival; may be empty

protected:
    virtual Routine TravelToCoroutine(Vector3 destination);

    float TimeTravel = 1, SpeedOffset = 0;    // in seconds
    Ease EaseType = Ease::Linear;

private:
    Routine Travel(Vector3 destination, Arrival onArrival);

    bool status = false;
};

// Wobbles where it appears, then jumps.
class CoinTrailElement : public TrailElement {
public:
    float jumpPower = 1;
    int numberOfJumps = 1;
    TrailRange randomPunchOffset, punchDuration, punchForce;

protected:
    Routine TravelToCoroutine(Vector3 destination) override;
};

}    // namespace game
