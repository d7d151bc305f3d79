#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

struct LevelGame;

// Outlasts all scenes and keeps the goals and limits of one level, for the windows that show them without its board.
// What it keeps is never active: those goals count nothing.
class Blackboard : public Component {
public:
    static Blackboard* Instance();    // made at its first use; null without its template

    void LoadNextLevel(const LevelGame* level);              // ahead of time
    SceneObject* GetWincondition(const LevelGame& level);    // holds goals and limits; null when the file can't be read
    std::string PathForLevelName(const std::string& levelName) const;

    std::string levelsPath = "Assets/Prefabs/Metagame/Levels/LevelsJSON/";
    std::string levelsExtension = ".json";

private:
    bool IsCached(const std::string& levelName) const { return cachedLevel && cachedLevel->name == levelName; }
    void StartLoading(const std::string& levelName);
    void Cache(const std::string* text, const std::string& levelName);

    Ref<SceneObject> cachedLevel;    // named after its level
    TextAsset levelOp;

    static inline Ref<Blackboard> instance;
};

}    // namespace game
