#include "Blackboard.h"

#include "data/LevelGame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"
#include "level/LevelGameObjectSerializer.h"

namespace game {

Blackboard* Blackboard::Instance() {
    if (instance) return instance.Get();
    auto* pattern = The<Templates>().Find<Blackboard>("Application/Blackboard");
    if (!pattern) return nullptr;
    instance = &Copy(*pattern);
    instance->Host().name = "Blackboard";
    The<Scenes>().KeepAcrossScenes(instance->Host());
    return instance.Get();
}

std::string Blackboard::PathForLevelName(const std::string& levelName) const {
    return levelsPath + levelName + levelsExtension;
}

void Blackboard::LoadNextLevel(const LevelGame* level) {
    if (!level || IsCached(level->levelName)) return;
    StartLoading(level->levelName);
    levelOp.Then([self = Ref(this), name = level->levelName](const std::string* text) {
        if (self) self->Cache(text, name);
    });
}

SceneObject* Blackboard::GetWincondition(const LevelGame& level) {
    if (!IsCached(level.levelName)) {
        StartLoading(level.levelName);
        Cache(levelOp.Wait(), level.levelName);
    }
    return cachedLevel.Get();
}

// Lets go of the text that was loading before, so that its answer never comes.
void Blackboard::StartLoading(const std::string& levelName) {
    if (cachedLevel) cachedLevel->Parent()->Destroy();
    cachedLevel = nullptr;
    levelOp = The<DataAssets>().LoadText(PathForLevelName(levelName));
}

void Blackboard::Cache(const std::string* text, const std::string& levelName) {
    if (!text) return;
    auto& holder = Host().AddChild("level_info");
    holder.Active(false);
    cachedLevel =
        LevelGameObjectSerializer::DeserializeLevelDataInfoToGameObjectFromStringText(*text, &holder, levelName);
    if (cachedLevel) cachedLevel->name = levelName;
    else holder.Destroy();
}

}    // namespace game
