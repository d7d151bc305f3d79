#pragma once

#include "data/Engine.h"
#include "data/LevelGame.h"
#include "engine/base/DataAssets.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

class BoardData;
class LevelBoardData;

// Finds the level of the level screen: boards that are placed there already, or else what a text describes. The screen
// provides the function that reads the text.
class LevelLoader : public Component {
public:
    void Init(SceneObject& gameObject, SceneObject& boardContainer);
    void LoadLevel();    // without a level neither callback is called

    // Makes the root object of a level for boards that have none. Null without a board.
    static LevelBoardData* CreateLevelData(BoardData* board);
    static LevelBoardData* CreateLevelData(const std::vector<BoardData*>& boards);

    Ref<game::LevelBoardData> LevelBoardData;
    std::function<void(game::LevelBoardData&)> OnSetLevelData;
    std::function<void()> OnInitComponents;    // called after OnSetLevelData

    // Makes a level or a single board from the text of its file, whose name is for the log. Null when it is neither.
    std::function<SceneObject*(std::string_view text, std::string_view file)> readLevel;
    std::string levelAsset;    // a level's text, in place of the usual one
    std::string levelPath;     // the file to read when levelAsset is empty, below the asset folder

protected:
    virtual SceneObject* GetLoadedLevel();

private:
    game::LevelBoardData* BuildLevel();

    Ref<SceneObject> cachedTransform;    // boards may be placed below it
    Ref<SceneObject> boardVisualContainer;
};

// Loads the player's current level, and keeps what it has made for the next time.
class LevelGameLoader : public LevelLoader {
public:
    std::function<const LevelGame*()> currentLevel;                               // null when there is none
    std::function<std::string(const std::string& levelName)> pathForLevelName;    // the address of its file

protected:
    SceneObject* GetLoadedLevel() override;

private:
    SceneObject* GetLevelGO(const LevelGame& level);

    Ref<SceneObject> cachedLevel;    // named after its level
    TextAsset levelOp;
};

}    // namespace game
