#pragma once

#include "match3/presentation/effects/shapes/LineDestroyElementEffect.h"
#include "match3/presentation/effects/shapes/RocketPair.h"

namespace game {

// The rocket: a line with its sound and its picture. With an expansiveRatio it pushes the tiles that it passes.
class BH_LineDestroyElementEffect : public LineDestroyElementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    Template row_H;    // the picture of the rocket, made for a row

    static Members Fields(auto list) {
        return Extend<LineDestroyElementEffect, &BH_LineDestroyElementEffect::row_H>(list);
    }

protected:
    void CalculateAffectedElements() override;
    void GetNeighboursElements() override;
    void DestroyAffectedElements() override;

private:
    void InstantiateParticles();
    RocketPair::Course CourseOf(BoardCoord way) const;
};

}    // namespace game
