#pragma once

#include "services/analytics/AnalyticRecorders.h"
#include "services/analytics/IAnalyticListener.h"

#include <memory>

namespace game {

// Completes events and passes them on to the recorders.
class AnalyticManager : public IAnalyticListener {
public:
    AnalyticManager(std::unique_ptr<IParameterAdderHelper> adder, std::unique_ptr<IAnalitycRecorder> recorder,
                    std::unique_ptr<IFTUERecorder> ftueRecorder);

    void Initialize();
    void RecordEvent(AnalyticGameEvent&& event, bool addGenericParameters) override;
    void RecordFTUE(AnalyticEvents::FtueLandmark&& landmark) override;
    void SaveTFUE() { IftueRecorder->SaveFTUE(); }
    void LoadFTUE() { IftueRecorder->LoadFTUE(); }

    const std::unique_ptr<IParameterAdderHelper> GenericParametersAdder;
    const std::unique_ptr<IAnalitycRecorder> EventRecorder;
    const std::unique_ptr<IFTUERecorder> IftueRecorder;
    std::unique_ptr<IAnalyticSharedVariables> SharedVariables;    // from Initialize on
};

}    // namespace game
