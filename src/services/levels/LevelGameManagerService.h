#pragma once

#include "app/services/LoadableComponent.h"
#include "data/LevelGame.h"

namespace game {

// The variants of one level that are tried out on groups of players. Each list has an entry for each variant.
struct LevelTestDesign {
    int levelNumber = 0;
    std::vector<std::string> levelNames;
    std::vector<bool> skipTutorial;
    std::vector<std::optional<InGameTutorialConfig*>> tutorials;    // a variant may have none
    static Members Fields(auto list) {
        return Named<&LevelTestDesign::levelNumber, &LevelTestDesign::levelNames, &LevelTestDesign::skipTutorial,
                     &LevelTestDesign::tutorials>(list);
    }
};

// The levels of the campaign, each in the variant that the remote configuration has chosen for this player.
class LevelGameManagerService : public LoadableComponent, public IExecutableAfterRemoteConfig {
public:
    void ExecuteAfterRemoteConfig() override;

    int GetTotalLevels() const;
    std::vector<int> GetIdLevelsForInfiniteMode() const;

    // Null for a number that no level has. A level that lacks the chosen variant is played in its first.
    const LevelGame* GetLevel(int level);

    LevelGameList* levelGameList = nullptr;
    std::vector<LevelTestDesign> levelTestDesignList;

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &LevelGameManagerService::levelGameList,
                      &LevelGameManagerService::levelTestDesignList>(list);
    }

private:
    int levelABCDTest = 0;    // the variant
};

}    // namespace game
