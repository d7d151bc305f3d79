#include "HomeFSM.h"

#include "app/events/GameEvents.h"
#include "app/flow/ApplicationFSM.h"
#include "app/overlay/FadeService.h"
#include "app/overlay/LoadingFXController.h"
#include "app/services/ServiceLocator.h"
#include "app/sound/SoundPlayerService.h"
#include "app/startup/InitGameLoader.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Label.h"
#include "home/builder/loading/YardLoader.h"
#include "home/builder/zones/GridZoneController.h"
#include "home/builder/zones/ZoneResortView.h"
#include "home/products/AreasManager.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "ui/home/camera/VirtualCameraSelector.h"

namespace game {

static int NextLevel() { return Service<SavegameManagerService>().MaxLevelWon() + 1; }

void HomeFSM::OnStart() {
    fsmName = "Home FSM";
    auto* session = GameSessionData::Find();
    if (session && session->previousSceneType != SceneType::None) InitializeFSM();
    else Keep(initializeGameInAnyScene->OnInitializationFinished.Subscribe(this, &HomeFSM::InitializeFSM));
}

void HomeFSM::InitializeFSM() {
    nextLevelLabel->text = Format(Translate("LevelWithParameterKeyId"), NextLevel());
    bool musicEnabled = Service<SavegameManagerService>().MusicEnabled();
    Service<SoundPlayerService>().SoundConfigurable().Configure({{"MusicEnabled", musicEnabled}});
    PostSound("PlayMusicHome");
    LoadGarden();
    IntroduceGarden();
    Browse();
}

void HomeFSM::LoadGarden() {
    GameSessionData::Find()->ResetLoadedInSplashVariables();
    Service<IFadeService>().Hide();
    yardLoading->loader.Load(true);
}

void HomeFSM::IntroduceGarden() {
    if (Service<AreasManager>().IsAreaUnlocked(AreaName::WindMill)) The<UnlockWindMillSoundEvent>().Fire();
    if (auto* overlay = LoadingFXController::Instance(); overlay->loadingType == LoadingType::exiting)
        overlay->HideLoading();
}

void HomeFSM::Browse() {
    virtualCameraSelector->EnableMove();
    Keep(gridZoneController->OnGridExpansionShadowTapped.Subscribe([](ZoneResortView& zone) {
        zone.SetTriggerLockerAnimator("tap");
        PostSound("UiZoneBlocked");
    }));
}

void HomeFSM::PlayNextLevel() {
    auto& session = *GameSessionData::Find();
    session.CurrentLevel = NextLevel();
    session.previousSceneType = SceneType::ResortScene;
    Service<ApplicationFSMService>().ApplicationFSM().GoToGameState();
}

}    // namespace game
