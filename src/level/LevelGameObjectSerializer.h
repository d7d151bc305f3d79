#pragma once

#include "data/BaseSet.h"
#include "level/SerializableObject.h"
#include "match3/board/BoardCoordRef.h"

#include <filesystem>
#include <optional>

namespace game {

class BoardData;
class BoardDataInfoSO;
class BoardDataSO;
class LevelBoardData;
class LevelDataInfoSO;
class LevelDataSO;
class Match3BoardPiece;
class Match3DataLoaderService;

// Builds levels from their files, and writes files of levels:
//
//     SceneObject* root = DeserializeLevelDataOrBoardDataToGameObjectFromStringText(text, level.levelName);
//
// A file holds a level with its boards, or else a single board, which then comes without a level around it. What can't
// be used in it is left out and logged with the file's name and its place. A file that holds neither gives null.
//
// A light level has the goals and limits alone, to be shown before it is played.
namespace LevelGameObjectSerializer {

using Path = std::filesystem::path;

SceneObject* DeserializeLevelDataOrBoardDataToGameObjectFromStringText(std::string_view text,
                                                                       std::string_view file = {});
SceneObject* DeserializeLevelDataOrBoardDataToGameObjectFromPath(const Path& path, SceneObject* parent = nullptr);

SceneObject* DeserializeLevelDataToGameObjectFromStringText(std::string_view text, std::string_view file = {});
SceneObject* DeserializeLevelDataToGameObjectFromPath(const Path& path, SceneObject* parent = nullptr);
SceneObject* DeserializeLevelDataToGameObject(LevelDataSO& record, SceneObject* parent = nullptr,
                                              std::string_view file = {});

SceneObject* DeserializeBoardDataToGameObjectFromStringText(std::string_view text, SceneObject* parent = nullptr,
                                                            std::string_view file = {});
SceneObject* DeserializeBoardDataToGameObjectFromPath(const Path& path, SceneObject* parent = nullptr);
SceneObject* DeserializeBoardDataToGameObject(BoardDataSO& record, SceneObject* parent = nullptr,
                                              std::string_view file = {});

SceneObject* DeserializeLevelDataInfoToGameObjectFromStringText(std::string_view text, SceneObject* parent = nullptr,
                                                                std::string_view file = {});
SceneObject* DeserializeLevelDataInfoToGameObject(LevelDataInfoSO& record, SceneObject* parent = nullptr,
                                                  std::string_view file = {});
SceneObject* DeserializeBoardDataInfoToGameObjectFromStringText(std::string_view text, SceneObject* parent = nullptr,
                                                                std::string_view file = {});
SceneObject* DeserializeBoardDataInfoToGameObject(BoardDataInfoSO& record, SceneObject* parent = nullptr,
                                                  std::string_view file = {});

// The record of the object that holds the level, or the board. With a path the record is also saved there.
LevelDataSO SerializeLevelDataFromGameObject(const SceneObject& level);
LevelDataSO SerializeLevelDataFromGameObject(const Path& path, const SceneObject& level);
BoardDataSO SerializeBoardDataFromGameObject(const SceneObject& board);
BoardDataSO SerializeBoardDataFromGameObject(const Path& path, const SceneObject& board);

// ---- Helpers of the record classes

Match3DataLoaderService& GetMatch3DataLoaderService();

LevelBoardData& CreateEmptyLevelData(SceneObject* parent = nullptr);
BoardData& CreateEmptyBoardData(SceneObject* parent = nullptr);

template<class T> T& FindOrAdd(SceneObject& object) {
    T* found = object.Find<T>();
    return found ? *found : object.Add<T>();
}

// Put a copy of a set's template below the parent, and apply the record to it. Null without a set or such a template.
template<class T> T* DeserializeCopy(T* copy, SerializableObject& record, SceneObject& parent, Problems& problems) {
    if (!copy) return nullptr;
    copy->Host().Parent(&parent, Keep::LocalPlace);
    record.Deserialize(*copy, problems);
    return copy;
}
template<class T>
T* DeserializeSetItem(const BaseSet* set, SerializableObject& record, SceneObject& parent, Problems& problems) {
    return DeserializeCopy(set ? set->InstantiatePrefab<T>(record.name) : nullptr, record, parent, problems);
}
template<class T>
T* DeserializeSetItemById(const BaseSet* set, SerializableObject& record, SceneObject& parent, Problems& problems) {
    return DeserializeCopy(set ? set->InstantiatePrefabById<T>(record.id) : nullptr, record, parent, problems);
}

std::string NoTemplate(std::string_view place, const SerializableObject& record);    // the problem for the log

// The cell at that place, also while the board's grid isn't built yet. Null when there is none.
Match3BoardPiece* FindBoardPiece(const BoardData* board, BoardCoord place);

// Cells that don't exist are left out.
std::vector<BoardCoordRef> ConvertBoardPieceListToBoardCoordRefList(const std::vector<Ref<Match3BoardPiece>>& pieces);
std::vector<Ref<Match3BoardPiece>> ConvertBoardCoordRefListToBoardPieceList(const std::vector<BoardCoordRef>& places,
                                                                            const BoardData* board);

}    // namespace LevelGameObjectSerializer
}    // namespace game
