#pragma once

#include "data/Engine.h"
#include "data/WaglyConstants.h"
#include "engine/base/Record.h"
#include "services/analytics/AnalyticRecorders.h"

namespace game {

struct FTUERegistry {
    int FtueStep = 0;
    std::string UiName;    // the landmark's identifier
    static Members Fields(auto list) {
        return list(Field("FtueStep", &FTUERegistry::FtueStep), Field("UiName", &FTUERegistry::UiName));
    }
};

struct FTUEContainer {
    std::vector<FTUERegistry> FtueRegistries;
    static Members Fields(auto list) { return list(Field("FtueRegistries", &FTUEContainer::FtueRegistries)); }
};

// Numbers the landmarks of the player's first hours in the order in which they are reached, and records each once.
class FTUEBasicRecorder : public IFTUERecorder {
public:
    static constexpr const char* FTUE_PLAYERPREF_KEY = "FTUE_PPref_Key";      // preferences
    static constexpr int MAX_LEVEL_FTUE = WaglyConstants::LAST_LEVEL_FTUE;    // recorded until a higher level is won
    static constexpr int maxSteps = WaglyConstants::LAST_FTUE;

    explicit FTUEBasicRecorder(IParameterAdderHelper& adder) : GenericParametersAdder(adder) {}

    bool RecordFTUE(AnalyticEvents::FtueLandmark& landmark, IAnalitycRecorder& recorder) override;
    void SaveFTUE() override;
    void LoadFTUE() override;

    IParameterAdderHelper& GenericParametersAdder;
    FTUEContainer Registries;
};

}    // namespace game
