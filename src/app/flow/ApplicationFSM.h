#pragma once

#include "app/fsm/FSM.h"
#include "app/services/LoadableComponent.h"
#include "data/AssetReferences.h"
#include "engine/scene/Scenes.h"

namespace game {

class GameSessionData;

// Shows a scene by way of "Loading", which puts it in the place of all others.
class SceneState : public FSM::FSMState {
public:
    explicit SceneState(std::string scene) : scene(std::move(scene)) {}
    void Enter(const Parameters& parameters) override;

private:
    std::string scene;
};

class GameState : public SceneState {
public:
    GameState() : SceneState("Playground") {}
};

class HomeState : public SceneState {
public:
    HomeState() : SceneState("HomeResort2D") { recursiveState = true; }    // the yard can be loaded anew
    void Enter(const Parameters& parameters) override;                     // and reads the next level ahead
};

// Goes on at once to the state that it is handed.
class LoadingScreenState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;
};

// Shows the splash screen, and has the first scene to play ready behind it.
class SplashState : public FSM::FSMState {
public:
    SplashState() { recursiveState = true; }    // a restart comes here again
    void Enter(const Parameters& parameters) override;

private:
    void LoadSplash(GameSessionData& session);
    void ChooseFirstScene();
    void LoadBehindSplash(GameSessionData& session, const std::string& scene);

    std::shared_ptr<SceneLoad> splash;
    Connection splashLoaded, sceneLoaded;
    Connections valuesArrived;
};

// Decides which scene the game shows: the splash screen, the yard or a level.
class ApplicationFSM : public FSM {
public:
    enum class StateVariablesIdentifiers { StateVariable };    // parameter: the state after the loading screen

    void Init();
    void GoToSplashState();    // only from the start screen
    void GoToHomeState() { ChangeState(&homeState); }
    void GoToGameState() { ChangeState(&gameState); }
    void GoToGameLoadingState();

    game::SplashState& SplashState() { return splashState; }

private:
    HomeState homeState;
    GameState gameState;
    game::SplashState splashState;
    LoadingScreenState loadingScreenState;
};

// Makes the application's state machine, and hands it out.
class ApplicationFSMService : public LoadableComponent {
public:
    void Execute() override;
    game::ApplicationFSM& ApplicationFSM() const { return *machine; }

    Template applicationFSM;

    static Members Fields(auto list) { return Extend<LoadableComponent, &ApplicationFSMService::applicationFSM>(list); }

private:
    Ref<game::ApplicationFSM> machine;
};

// In the scene "Loading": puts the scene to be shown in the place of all others.
class LoadingController : public Component {
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    std::string target;
};

}    // namespace game
