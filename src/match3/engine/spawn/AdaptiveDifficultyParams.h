#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/base/Record.h"

#include <vector>

// The settings of the adaptive difficulty as level files hold them, by these names.
namespace game {

enum class Blastiness { Adapted, Max, High, Normal, Low, Min };
enum class ProgressProgression { Linear, NonLinearFastEnd, NonLinearSlowEnd };

// When a tile without a colour may come. Each condition has one entry in each list. A bound of -1 doesn't apply.
struct NonColorTilesSpawnCondition {
    TileType tileType{};
    int numConditions = 0;
    int numTilesToSpawnBetween2Consecutives = 0;
    int localMaxTilesPerSession = 0;
    int totalTilesGenerated = 0;
    int otherTilesSpawningCounter = 0;
    std::vector<int> tileInWCMoreThan, tileInBoardLessThan;
    std::vector<float> probability;

    static Members Fields(auto list) {
        using C = NonColorTilesSpawnCondition;
        return list(Field("tileType", &C::tileType), Field("numConditions", &C::numConditions),
                    Field("numTilesToSpawnBetween2Consecutives", &C::numTilesToSpawnBetween2Consecutives),
                    Field("localMaxTilesPerSession", &C::localMaxTilesPerSession),
                    Field("totalTilesGenerated", &C::totalTilesGenerated),
                    Field("otherTilesSpawningCounter", &C::otherTilesSpawningCounter),
                    Field("tileInWCMoreThan", &C::tileInWCMoreThan),
                    Field("tileInBoardLessThan", &C::tileInBoardLessThan), Field("probability", &C::probability));
    }
};

// When the adaptive difficulty ignores how common each colour is on the board.
struct DensityConsiderationPolicy {
    bool ignoreDensity = false;
    int ignoreDensityFromRemainingMoves = 0;
    int ignoreDensityFromRetry = 0;
    bool ignoreDensityOnlyIfVeryBadProgress = false;

    static Members Fields(auto list) {
        using P = DensityConsiderationPolicy;
        return list(Field("ignoreDensity", &P::ignoreDensity),
                    Field("ignoreDensityFromRemainingMoves", &P::ignoreDensityFromRemainingMoves),
                    Field("ignoreDensityFromRetry", &P::ignoreDensityFromRetry),
                    Field("ignoreDensityOnlyIfVeryBadProgress", &P::ignoreDensityOnlyIfVeryBadProgress));
    }
};

struct AdaptiveDifficultyParams {
    std::vector<NonColorTilesSpawnCondition> nonColorSpawnConditions;
    DensityConsiderationPolicy densityConsiderationPolicy;
    float distanceForVeryGoodProgress = 0, distanceForGoodProgress = 0;
    float distanceForBadProgress = 0, distanceForVeryBadProgress = 0;
    float maxDensityAllowed = 0, minDensityAllowed = 0, minDensityAllowedIfWinningCondition = 0;
    unsigned positiveBiasWhenVeryBadProgressAndWhenDensityBelowThreshold = 0;
    float minDensityWCForPositiveBias = 0, maxDensityAllowedWhenProgressIsVeryGood = 0;
    float generalBias = 0;
    float mudPercentageFor0Progress = 0;
    float progressIncrementPerTrigger = 0;
    ProgressProgression expectedProgression{};
    Blastiness blastinessLevel{};

    static Members Fields(auto list) {
        using P = AdaptiveDifficultyParams;
        return list(
            Field("nonColorSpawnConditions", &P::nonColorSpawnConditions),
            Field("densityConsiderationPolicy", &P::densityConsiderationPolicy),
            Field("distanceForVeryGoodProgress", &P::distanceForVeryGoodProgress),
            Field("distanceForGoodProgress", &P::distanceForGoodProgress),
            Field("distanceForBadProgress", &P::distanceForBadProgress),
            Field("distanceForVeryBadProgress", &P::distanceForVeryBadProgress),
            Field("maxDensityAllowed", &P::maxDensityAllowed), Field("minDensityAllowed", &P::minDensityAllowed),
            Field("minDensityAllowedIfWinningCondition", &P::minDensityAllowedIfWinningCondition),
            Field("positiveBiasWhenVeryBadProgressAndWhenDensityBelowThreshold",
                  &P::positiveBiasWhenVeryBadProgressAndWhenDensityBelowThreshold),
            Field("minDensityWCForPositiveBias", &P::minDensityWCForPositiveBias),
            Field("maxDensityAllowedWhenProgressIsVeryGood", &P::maxDensityAllowedWhenProgressIsVeryGood),
            Field("generalBias", &P::generalBias), Field("mudPercentageFor0Progress", &P::mudPercentageFor0Progress),
            Field("progressIncrementPerTrigger", &P::progressIncrementPerTrigger),
            Field("expectedProgression", &P::expectedProgression), Field("blastinessLevel", &P::blastinessLevel));
    }
};

}    // namespace game
