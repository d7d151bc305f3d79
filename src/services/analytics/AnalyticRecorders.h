#pragma once

#include "data/Engine.h"

#include <string>

// What the analytics are put together from.
namespace game {

class AnalyticGameEvent;
namespace AnalyticEvents {
struct FtueLandmark;
}

class IParameterAdderHelper {
public:
    virtual ~IParameterAdderHelper() = default;
    virtual void AddParametersToEvent(AnalyticGameEvent& event) = 0;
};

class IAnalitycRecorder {
public:
    virtual ~IAnalitycRecorder() = default;
    virtual void RecordEvent(const AnalyticGameEvent& event) = 0;
    virtual void StartSDK() {}    // for those that need a start
};

class IFTUERecorder {
public:
    virtual ~IFTUERecorder() = default;
    virtual bool RecordFTUE(AnalyticEvents::FtueLandmark& landmark, IAnalitycRecorder& recorder) = 0;    // was it new?
    virtual void SaveFTUE() = 0;
    virtual void LoadFTUE() = 0;
};

class IAnalyticSharedVariables {
public:
    virtual ~IAnalyticSharedVariables() = default;
    virtual std::string& UserLocationOverride() = 0;    // empty when the player is where the scene says
    virtual const std::string& SessionID() const = 0;
    virtual const std::string& UserID() const = 0;
};

}    // namespace game
