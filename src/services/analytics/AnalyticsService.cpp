#include "AnalyticsService.h"

#include "data/BoosterInfo.h"
#include "data/PowerUpInfo.h"
#include "services/analytics/FirebaseRecorder.h"
#include "services/analytics/FTUEBasicRecorder.h"
#include "services/analytics/GenericParameterAdderHelper.h"
#include "services/analytics/VantorAnalyticsManagerService.h"
#include "services/online/FirebaseConnector.h"
#include "services/session/GameConfig.h"

namespace game {

static const TypeTable analyticsTypes{
    Type::Of<AnalyticsService, LoadableComponent>("Services.AnalyticsService"),
    Type::Of<VantorAnalyticsManagerService, LoadableComponent>("Services.VantorAnalyticsManagerService")};

void AnalyticsService::Execute() {
    LoadableComponent::Execute();
    auto adder = std::make_unique<GenericParameterAdderHelper>(*powerUpInfoList, *boosterInfoList, *gameConfig);
    auto ftueRecorder = std::make_unique<FTUEBasicRecorder>(*adder);
    analyticManager = std::make_unique<AnalyticManager>(std::move(adder), std::make_unique<FirebaseRecorder>(),
                                                        std::move(ftueRecorder));
    analyticManager->Initialize();

    auto& connector = The<FirebaseConnector>();
    auto report = [this](const char* action) {
        return [this, action] { Analytics().RecordEvent(AnalyticEvents::SocialAction(action)); };
    };
    signIns = {};
    signIns += connector.OnSignInWithFirebaseOk.Subscribe(report("LOGIN"));
    signIns += connector.OnSignedOut.Subscribe(report("LOGOUT"));
}

}    // namespace game
