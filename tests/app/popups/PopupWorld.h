#pragma once

#include "app/popups/GameDataGetterManager.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "content/popups/Popups.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/sound/SoundPlayerService.h"

namespace game {

// A running game with nothing in it but what popups need.
struct PopupWorld {
    PopupWorld() {
        auto& locator = ServiceLocator::Instance();
        locator.RegisterModel(&session);
        locator.RegisterService(&progress);
        locator.RegisterService(&sound);
        locator.RegisterService(&tutorials);
        locator.RegisterService(&dogs);
        locator.RegisterService(&The<DataAssets>().Load<GameDataGetterManager>("services/game-data-getter.json"));
        for (auto* name : {"Yard", "Level"})
            The<Scenes>().Register(-1, name, [](Scene& scene) {
                auto& camera = scene.Add("Main Camera");
                camera.tag = "MainCamera";
                camera.Add<Camera>();
            });
        The<Scenes>().Load("Yard");
        RegisterPopups();
        process.RunFrames(3);
        manager = &Copy(*The<Templates>().Find<PopUpManager>("PopUpManager"));
        manager->Init();
        sound.configuration = &The<DataAssets>().Load<SoundManagerConfiguration>("catalogue/sounds.json");
        sound.Execute();
    }
    void Pass(double seconds) { process.RunFrames(static_cast<int>(seconds * 60)); }

    LogCapture log;
    Process process;
    GameSessionData session;
    SavegameManagerService progress;
    SoundPlayerService sound;
    HomeTutorialManager tutorials;
    DogsDataManagerService dogs;
    Ref<PopUpManager> manager;
};

}    // namespace game
