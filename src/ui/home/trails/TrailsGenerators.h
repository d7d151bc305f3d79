#pragma once

#include "app/util/TrailsUtils.h"
#include "data/RewardTypes.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/trails/TrailElement.h"

namespace game {

// Lets the icons of a reward fly one after the other. It serves one batch at a time:
//
//     generator.Initialization();
//     generator.SetQuantityToUpdate(45);
//     generator.UpdateTrailPosition(counter.GetTrailReceiver(), counter.GePunchableElement(), {}, start);
//     generator.GenerateTrails(coin, TrailsUtils::GenerateTrailDataList(45, 20), {}, [] { GoOn(); }, true);
class GenericTrailsGenerator : public Component, public IUpdatableTrailData {
public:
    using Action = std::function<void()>;

    void Initialization();
    void SetQuantityToUpdate(int quantity) { QuantityToUpdate = quantity; }
    // Without a start, or with an offset of zero, the earlier one stays.
    void UpdateTrailPosition(SceneObject* destination, SceneObject* objectToReceivePunch, Vector3 offset,
                             const SceneObject* whereToInstantiate);

    void SetDestination(SceneObject* destination) override { positionToMoveElements = destination; }
    void SetObjectToReceivePunch(SceneObject* object) override { PunchableElement = object; }
    void SetOffset(Vector3 offset) override { offsetToInstantiate = offset; }
    void SetPositionWhereInstantiate(Vector3 position) override { positionToInstantiateElement->Position(position); }

    // `afterAll` may begin the next batch. Without chunks it is called in the next frame.
    virtual void GenerateTrails(const Sprite* sprite, std::vector<TrailData> chunks, Action afterEach, Action afterAll,
                                bool reverseList);
    void GenerateTrail(const Sprite* sprite, int quantity, Action afterAll);

    int QuantityToUpdate = 0;    // what the counter gains when all have arrived
    std::function<void(const std::string& key)> OnDoSoundAction;

    Ref<SceneObject> positionToInstantiateElement, positionToMoveElements;
    Ref<TrailElement> trailElement;    // the pattern, which may be inactive
    std::string soundName;             // of each arrival
    Ease easeType = Ease::Linear;
    float timeTravel = 1, timeBetweenInstancesOfTrail = 0.1f, punchDuration = 0.1f;    // in seconds
    float punchScale = 0.2f;

protected:
    virtual Routine GenerateTrailsCoroutine(std::vector<Ref<TrailElement>> elements);
    virtual void DoActionOnStartMoving(ITrailMovable&) {}
    virtual void OnCompleteTraveling(ITrailMovable& element);
    virtual void DoActionAfterAllTrailsHaveEnded() {}

    virtual Vector3 OffsetOf(const TrailData&) const { return offsetToInstantiate; }
    virtual float TimeToNextLaunch() const { return timeBetweenInstancesOfTrail; }

private:
    void Punch();
    void Finish();

    Action ActionWhenTrailEnds, TrailsCompletedTravelling;
    std::vector<Ref<TrailElement>> TrailElementsToUse;
    std::size_t quantityOfTrailsEnded = 0;
    Ref<SceneObject> PunchableElement;
    Vector3 offsetToInstantiate;
    Tween punchableElementTween;
};

// Its coins appear in a loose heap and leave it unevenly.
class CoinsTrailsGenerator : public GenericTrailsGenerator {
public:
    void GenerateTrails(const Sprite* sprite, std::vector<TrailData> chunks, Action afterEach, Action afterAll,
                        bool reverseList) override;

    TrailRange randomValueToInstantiate, randomSpeedOffset;    // extra seconds between launches, and for each flight
    TrailRange randomPositionOffsetXAxis, randomPositionOffsetYAxis;

protected:
    void DoActionOnStartMoving(ITrailMovable& element) override { element.SetSpeedOffset(randomSpeedOffset.Draw()); }
    void DoActionAfterAllTrailsHaveEnded() override;
    Vector3 OffsetOf(const TrailData& chunk) const override { return chunk.offset; }
    float TimeToNextLaunch() const override { return timeBetweenInstancesOfTrail + randomValueToInstantiate.Draw(); }
};

class PremiumCoinsTrailsGenerator : public GenericTrailsGenerator {
protected:
    void DoActionAfterAllTrailsHaveEnded() override;
};

// Its icons stand for time with unlimited lives.
class EnergyTrailGenerator : public GenericTrailsGenerator {
protected:
    void OnCompleteTraveling(ITrailMovable& element) override;
};

struct TrailDictionaryElement {
    Ref<GenericTrailsGenerator> GeneratorTrailsGenerator;
    TrailElementType ProductReceivedType{};
};

// Knows the generator for each kind of reward.
class GeneratorTrailsSelector : public Component {
public:
    // Throws unless there is exactly one generator for the type.
    const TrailDictionaryElement& GetTrailElementDataByTrailElementType(TrailElementType type) const;
    SceneObject* ParentToInstantiate() const { return parentToInstantiate.Get(); }

    std::vector<TrailDictionaryElement> trailsData;
    Ref<SceneObject> parentToInstantiate;    // for copies of generators; it lies in the middle of the screen
};

}    // namespace game
