#include "CloudMessageListener.h"

#include "app/services/ServiceLocator.h"
#include "services/online/FirebaseConnector.h"

namespace game {

void CloudMessageListener::StartListen() {
    StopListenCloud();
    auto& connector = Service<FirebaseConnector>();
    if (connector.ServiceInitialized()) SubscribeToCloud();
    else initialization = connector.OnInitCompleted.Subscribe(this, &CloudMessageListener::SubscribeToCloud);
}

void CloudMessageListener::SubscribeToCloud() {
    initialization.Disconnect();
    auto& messaging = The<platform::Backend>().messaging;
    connections += messaging.OnTokenReceived([this](auto&) {
        LogInfo("Received a registration token");
        TokenReceived.Raise();
    });
    connections += messaging.OnMessageReceived.Subscribe(this, &CloudMessageListener::OnMessageReceived);
}

void CloudMessageListener::OnMessageReceived(const platform::Message& message) {
    LogInfo("Received a new message from: " + message.sender);
    MessageReceived.Raise(message);
}

}    // namespace game
