#include "LevelLoader.h"

#include "engine/scene/Scenes.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/LevelBoardData.h"

namespace game {

void LevelLoader::Init(SceneObject& gameObject, SceneObject& boardContainer) {
    cachedTransform = &gameObject;
    boardVisualContainer = &boardContainer;
}

void LevelLoader::LoadLevel() {
    LevelBoardData = cachedTransform->FindBelow<game::LevelBoardData>();
    if (!LevelBoardData) {
        LevelBoardData = BuildLevel();
        if (!LevelBoardData) return;
        auto& root = LevelBoardData->Host();
        root.Parent(boardVisualContainer.Get(), Keep::LocalPlace);
        root.LocalScale({1, 1, 1});
    }
    for (auto* board : cachedTransform->FindAllBelow<BoardData>())
        LevelBoardData->InfiniteModeInfo = board->InfiniteModeInfo;
    if (OnSetLevelData) OnSetLevelData(*LevelBoardData);
    if (OnInitComponents) OnInitComponents();
}

LevelBoardData* LevelLoader::BuildLevel() {
    if (auto boards = cachedTransform->FindAllBelow<BoardData>(); !boards.empty()) return CreateLevelData(boards);
    auto* root = GetLoadedLevel();
    if (!root) return nullptr;
    auto* level = root->Find<game::LevelBoardData>();
    return level ? level : CreateLevelData(root->Find<BoardData>());
}

LevelBoardData* LevelLoader::CreateLevelData(BoardData* board) {
    if (!board) return nullptr;
    auto& level = The<Scenes>().Add("Level").Add<game::LevelBoardData>();
    level.AddBoardData(*board);
    return &level;
}

LevelBoardData* LevelLoader::CreateLevelData(const std::vector<BoardData*>& boards) {
    game::LevelBoardData* level = nullptr;
    for (auto* board : boards) {
        if (level) level->AddBoardData(*board);
        else level = CreateLevelData(board);
        level->InfiniteModeInfo = board->InfiniteModeInfo;
    }
    return level;
}

SceneObject* LevelLoader::GetLoadedLevel() {
    if (!levelAsset.empty()) return readLevel(levelAsset, Host().name);
    auto text = levelPath.empty() ? std::nullopt : ReadAsset(levelPath);
    return text ? readLevel(*text, levelPath) : nullptr;
}

SceneObject* LevelGameLoader::GetLoadedLevel() {
    if (auto* level = levelAsset.empty() ? nullptr : readLevel(levelAsset, Host().name)) return level;
    auto* level = currentLevel();
    return level ? GetLevelGO(*level) : nullptr;
}

SceneObject* LevelGameLoader::GetLevelGO(const LevelGame& level) {
    if (cachedLevel && cachedLevel->name == level.levelName) return cachedLevel.Get();
    if (cachedLevel) cachedLevel->Destroy();
    levelOp = The<DataAssets>().LoadText(pathForLevelName(level.levelName));
    auto* text = levelOp.Wait();
    cachedLevel = text ? readLevel(*text, level.levelName) : nullptr;
    return cachedLevel.Get();
}

}    // namespace game
