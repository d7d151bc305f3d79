#pragma once

#include "engine/base/Math.h"
#include "ui/home/counters/ITrailReceiver.h"

#include <functional>

namespace game {

// What rewards fly out of.
class ITrailSender {
public:
    virtual ~ITrailSender() = default;
    virtual SceneObject* GetTrailGeneratorPosition() const = 0;
};

// Something whose animator has to rest while arriving rewards make it jump.
class IAnimatorSetter {
public:
    virtual ~IAnimatorSetter() = default;
    virtual void SetAnimatorStatus(bool isEnabled) = 0;
};

// An icon that flies to a counter or button.
class ITrailMovable {
public:
    using Arrival = std::function<void(ITrailMovable&)>;

    virtual ~ITrailMovable() = default;
    virtual void TravelTo(const SceneObject& destination, Arrival onArrival) = 0;
    virtual void SetSpeedOffset(float seconds) = 0;
    virtual void SetStatus(bool isStillToBeLaunched) = 0;
    virtual bool GetStatus() const = 0;
};

// Something that is told from where to where icons fly. Places and offsets are in the world of the interface's camera,
// which is 10 units high.
class IUpdatableTrailData {
public:
    virtual ~IUpdatableTrailData() = default;
    virtual void SetDestination(SceneObject* destination) = 0;
    virtual void SetObjectToReceivePunch(SceneObject* object) = 0;
    virtual void SetOffset(Vector3 offset) = 0;
    virtual void SetPositionWhereInstantiate(Vector3 position) = 0;
};

}    // namespace game
