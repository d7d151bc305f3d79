#pragma once

#include "services/analytics/AnalyticRecorders.h"

namespace game {

// Sends events to the backend, and with each how far the player has come.
class FirebaseRecorder : public IAnalitycRecorder {
public:
    void RecordEvent(const AnalyticGameEvent& event) override;
};

}    // namespace game
