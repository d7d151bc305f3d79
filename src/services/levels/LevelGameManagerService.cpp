#include "LevelGameManagerService.h"

#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "services/config/RemoteConfigManager.h"

namespace game {

static const TypeTable levelGameManagerTypes{
    Type::Of<LevelGameManagerService, LoadableComponent>("Services.LevelGameManagerService")};

void LevelGameManagerService::ExecuteAfterRemoteConfig() {
    levelABCDTest = Service<RemoteConfigManager>().GetIntValue(RemoteConfigStrings::LevelABCDTest, 0);
}

int LevelGameManagerService::GetTotalLevels() const {
    return levelGameList ? static_cast<int>(levelGameList->levels.size()) : 0;
}

std::vector<int> LevelGameManagerService::GetIdLevelsForInfiniteMode() const {
    std::vector<int> ids;
    if (levelGameList)
        for (auto& level : levelGameList->levels)
            if (level.usedInInfiniteMode) ids.push_back(level.id);
    return ids;
}

static void ApplyVariant(LevelGame& level, const LevelTestDesign& design, std::size_t variant) {
    if (variant >= design.levelNames.size()) variant = 0;
    if (variant < design.levelNames.size()) level.levelName = design.levelNames[variant];
    if (variant < design.tutorials.size()) level.inGameTutorialConfig = design.tutorials[variant].value_or(nullptr);
    if (variant < design.skipTutorial.size() && level.inGameTutorialConfig)
        level.inGameTutorialConfig->SkipTutorial = design.skipTutorial[variant];
}

const LevelGame* LevelGameManagerService::GetLevel(int level) {
    auto* found = levelGameList ? FindEntry(levelGameList->levels, &LevelGame::id, level) : nullptr;
    auto* design = FindEntry(levelTestDesignList, &LevelTestDesign::levelNumber, level);
    if (found && design) ApplyVariant(*found, *design, static_cast<std::size_t>(levelABCDTest));
    return found;
}

}    // namespace game
