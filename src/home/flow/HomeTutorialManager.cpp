#include "HomeTutorialManager.h"

#include "app/services/ServiceLocator.h"
#include "services/config/RemoteConfigManager.h"
#include "services/config/RemoteConfigStrings.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static const TypeTable homeTutorialTypes{
    Type::Of<TutorialSet, DataAsset>("Data.Tutorial.TutorialSet"),
    Type::Of<HomeTutorialManager, LoadableComponent>("Services.HomeTutorialManager")};

std::string HomeTutorialManager::GetHomeTutorialId(const HomeTutorialConfig* config) {
    return config ? std::to_string(static_cast<int>(config->tutorialName)) + config->tutorialNameString : "";
}

const HomeTutorialConfig* HomeTutorialManager::GetTutorialConfigByName(HomeTutorialName name) const {
    auto found = std::ranges::find(homeTutorialSet->tutorials, name, &HomeTutorialConfig::tutorialName);
    return found == homeTutorialSet->tutorials.end() ? nullptr : &*found;
}

static bool IsCompleted(const HomeTutorialConfig* config) {
    auto& viewed = Service<SavegameManagerService>().TutorialViewedList();
    return std::ranges::find(viewed, HomeTutorialManager::GetHomeTutorialId(config)) != viewed.end();
}

bool HomeTutorialManager::IsTutorialCompleted(HomeTutorialName name) const {
    return IsCompleted(GetTutorialConfigByName(name));
}

std::optional<HomeTutorialConfigDataInfo> HomeTutorialManager::GetTutorialDataInfoByZone(TutorialZone zone) const {
    // Among those that are due, the one for the lowest level comes first.
    const HomeTutorialConfig* due = nullptr;
    for (auto& config : homeTutorialSet->tutorials)
        if (config.enabled && config.zone == zone && !IsCompleted(&config) && (!due || config.minLevel < due->minLevel))
            due = &config;
    if (!due) return std::nullopt;
    bool isSpared = sparesFirstTutorial ||
                    !Service<RemoteConfigManager>().GetBooleanValue(RemoteConfigStrings::AdoptDogTutorialActive);
    bool avoids = due->tutorialName == HomeTutorialName::AdoptDogTutorial && isSpared;
    return HomeTutorialConfigDataInfo{due, avoids};
}

void HomeTutorialManager::SaveTutorialAsCompleted(HomeTutorialName name) {
    auto* config = GetTutorialConfigByName(name);
    if (!config || IsCompleted(config)) return;
    auto& progress = Service<SavegameManagerService>();
    progress.TutorialViewedList().push_back(GetHomeTutorialId(config));
    progress.Save();
}

}    // namespace game
