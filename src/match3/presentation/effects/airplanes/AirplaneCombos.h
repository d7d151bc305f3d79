#pragma once

#include "match3/presentation/effects/airplanes/TargetElementEffect.h"

namespace game {

// Two airplanes in combination: they clear the eight cells around the origin, and affectedRatio of them fly.
class BH_AirplaneComboDestroyEffect : public TargetDestroyElementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

protected:
    void CalculateAffectedElements() override;
    void InstanceTravellers() override;
};

// An airplane in combination with another special, which it carries to its goal.
class BH_AirplaneDropEffect : public TargetDropElementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    std::vector<SoundBySourceType> soundBySourceTypeList;

    static Members Fields(auto list) {
        return Extend<TargetDropElementEffect, &BH_AirplaneDropEffect::soundBySourceTypeList>(list);
    }

protected:
    void InstanceTraveller() override;
};

}    // namespace game
