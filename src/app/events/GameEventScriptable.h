#pragma once

#include "data/Engine.h"
#include "engine/base/Process.h"
#include "engine/scene/SceneObject.h"

namespace game {

// A channel between objects that don't know each other. There is one of each kind; it keeps its payload until the next
// firing. Who has something to tell writes the payload and fires:
//
//     auto& coins = The<UpdateCoinsEvent>();
//     coins.CoinsValue = total;
//     coins.Fire();
class GameEventScriptable : public Object {
public:
    void Fire() const { OnFire.Raise(); }

    Event<> OnFire;
};

// Answers a channel while it is enabled and its object is active.
class GameEventListener : public Component {
public:
    GameEventListener(GameEventScriptable& channel, std::function<void()> response)
        : gameEventScriptable(channel),
          response(std::move(response)) {}

    void OnEnable() override { firings = gameEventScriptable.OnFire.Subscribe(response); }
    void OnDisable() override { firings = {}; }

private:
    GameEventScriptable& gameEventScriptable;
    std::function<void()> response;
    Connection firings;
};

// Lets a component answer a channel, whose payload the operation may take:
//
//     Answer<UpdateCoinsEvent>(counter, &CoinsController::UpdateCoins);
//
// The copies of a template answer for themselves.
template<std::derived_from<GameEventScriptable> Channel, std::derived_from<Component> T, class Operation>
GameEventListener& Answer(T& component, Operation operation) {
    return component.Host().template Add<GameEventListener>(The<Channel>(),
                                                            [component = Ref<T>(&component), operation] {
                                                                if constexpr (std::invocable<Operation, T&, Channel&>)
                                                                    std::invoke(operation, *component, The<Channel>());
                                                                else std::invoke(operation, *component);
                                                            });
}

}    // namespace game
