#include "services/sound/SoundPlayerService.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Types.h"
#include "engine/scene/Scenes.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static const TypeTable soundPlayerTypes{Type::Of<SoundPlayerService, LoadableComponent>("Services.SoundPlayerService")};

void SoundPlayerService::Execute() {
    LoadableComponent::Execute();
    auto& sources = The<Scenes>().Add("Sound");
    The<Scenes>().KeepAcrossScenes(sources);
    auto& music = sources.Add<SoundSource>();
    auto& effects = sources.Add<SoundSource>();
    auto& ambient = sources.Add<SoundSource>();
    for (auto* source : {&music, &ambient}) source->Volume(0);    // the first track fades in from silence
    soundManager.emplace(configuration ? configuration->Tracks() : TrackTable(), music, effects, ambient);
    recorderReporter.emplace(*soundManager);

    savegameChanges = Service<SavegameManagerService>().OnSavegameReplaced.Subscribe([this] { ApplySettings(); });
    ApplySettings();
}

void SoundPlayerService::ApplySettings() {
    auto& progress = Service<SavegameManagerService>();
    SoundConfigurable().Configure({{"MusicEnabled", progress.MusicEnabled()}, {"FxEnabled", progress.FxEnabled()}});
}

void PostSound(std::string_view key, const SoundParameters& parameters) {
    auto* service = FindService<SoundPlayerService>();
    if (!key.empty() && service && service->IsReady()) service->SoundListener().PostEvent(key, parameters);
}

}    // namespace game
