#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

// Remote values that are published as JSON.
namespace game {

struct GemCost {
    std::vector<int> GemsCost;    // of the first continue in a level, of the second ...
    static Members Fields(auto list) { return list(Field("GemsCost", &GemCost::GemsCost)); }
};

struct RoadMapPhaseRemoteData {
    std::vector<int> BundleIndexes;    // places in the list of all bundles
    static Members Fields(auto list) { return list(Field("BundleIndexes", &RoadMapPhaseRemoteData::BundleIndexes)); }
};

}    // namespace game
