#pragma once

#include "data/Engine.h"
#include "platform/Backend.h"

namespace game {

// Passes on the messages that the backend pushes to this device, from when the connector is ready.
class CloudMessageListener : public Object {
public:
    CloudMessageListener() { StartListen(); }
    void StartListen();
    void StopListenCloud() {
        initialization.Disconnect();
        connections.Disconnect();
    }

    Event<> TokenReceived;    // the device is known to the backend: once in every run
    Event<const platform::Message&> MessageReceived;

private:
    void SubscribeToCloud();
    void OnMessageReceived(const platform::Message& message);

    Connection initialization;
    Connections connections;
};

}    // namespace game
