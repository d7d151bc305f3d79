#pragma once

#include "match3/flow/goals/AbstractWinCondition.h"

#include <algorithm>

namespace game {

// Several goals, all of which have to be met. Optional ones are.
class CombinedWinCondition : public AbstractWinCondition {
public:
    float CalculateObjectiveProgress() override {
        if (Conditions.empty()) return 0;
        auto all = static_cast<float>(Conditions.size());
        return (all - static_cast<float>(GetObjectivesLeft())) / all;
    }
    bool Check() override { return GetObjectivesLeft() == 0; }
    int GetObjectivesLeft() override {
        return static_cast<int>(std::ranges::count_if(
            Conditions, [](auto& part) { return !part || (!part->isOptional && !part->Check()); }));
    }

    std::vector<Ref<AbstractWinCondition>> Conditions;
};

}    // namespace game
