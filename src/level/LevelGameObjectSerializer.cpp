/*
 * Builds scene objects from the records of levels and boards, and makes records from scene
 * objects. On the way in, FileController turns a text or file into a record, an empty root object
 * is created, and the record fills it. On the way out, the record is taken from the root component
 * and, if a path is given, saved. The helpers at the end create the empty roots and translate
 * between board pieces and their coordinates, which is how records refer to pieces.
 */
#include "LevelGameObjectSerializer.h"

#include "engine/base/Strings.h"
#include "engine/scene/Scenes.h"
#include "level/FileController.h"
#include "level/LevelDataSO.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/setup/Match3DataLoaderService.h"

namespace game::LevelGameObjectSerializer {

// ---- Reading

template<class Record, class Root>
static SceneObject* Build(Record& record, Root& root, std::string_view file) {
    // Problems met while filling the object are logged and don't stop it: the caller gets the
    // object even if parts of it couldn't be made. Null comes only from the callers further up,
    // when there is no record at all. Without a file name, the record's id names the source in the
    // log.
    Problems problems;
    record.Deserialize(root, problems);
    FileController::LogProblems(file.empty() ? record.id : file, problems);
    return &root.Host();
}

SceneObject* DeserializeLevelDataToGameObject(LevelDataSO& record, SceneObject* parent, std::string_view file) {
    auto& level = CreateEmptyLevelData(parent);
    // Must be set before Build, because the record's Deserialize takes the range from the
    // component and hands it to each board.
    if (auto& range = record.infiniteModeInfo) level.InfiniteModeInfo = {range->minValue, range->maxValue};
    return Build(record, level, file);
}
SceneObject* DeserializeLevelDataInfoToGameObject(LevelDataInfoSO& record, SceneObject* parent, std::string_view file) {
    return Build(record, CreateEmptyLevelData(parent), file);
}
// The root here is a board without a level above it, placed directly under the given parent.
SceneObject* DeserializeBoardDataToGameObject(BoardDataSO& record, SceneObject* parent, std::string_view file) {
    return Build(record, CreateEmptyBoardData(parent), file);
}
SceneObject* DeserializeBoardDataInfoToGameObject(BoardDataInfoSO& record, SceneObject* parent, std::string_view file) {
    return Build(record, CreateEmptyBoardData(parent), file);
}

SceneObject* DeserializeLevelDataOrBoardDataToGameObjectFromStringText(std::string_view text, std::string_view file) {
    auto* level = DeserializeLevelDataToGameObjectFromStringText(text, file);
    return level ? level : DeserializeBoardDataToGameObjectFromStringText(text, nullptr, file);
}

SceneObject* DeserializeLevelDataToGameObjectFromStringText(std::string_view text, std::string_view file) {
    // One problem in the text is enough to leave the record empty. The same text is then read as a
    // single board, so a text holding just a board also ends up as a scene object, only with a
    // board as its root.
    if (auto record = FileController::Deserialize<LevelDataSO>(text, file))
        return DeserializeLevelDataToGameObject(*record, nullptr, file);
    LogWarning("Multiboard loading error from text. Trying to load single board ");
    return DeserializeBoardDataToGameObjectFromStringText(text, nullptr, file);
}

SceneObject* DeserializeBoardDataToGameObjectFromStringText(std::string_view text, SceneObject* parent,
                                                            std::string_view file) {
    if (auto record = FileController::Deserialize<BoardDataSO>(text, file))
        return DeserializeBoardDataToGameObject(*record, parent, file);
    LogError("Loading error from text");
    return nullptr;
}

// Takes the same two steps as the full level, with the smaller records, and passes the parent on
// to whichever succeeds.
SceneObject* DeserializeLevelDataInfoToGameObjectFromStringText(std::string_view text, SceneObject* parent,
                                                                std::string_view file) {
    if (auto record = FileController::Deserialize<LevelDataInfoSO>(text, file))
        return DeserializeLevelDataInfoToGameObject(*record, parent, file);
    LogWarning("Multiboard loading error from text. Trying to load single board: " + std::string(text));
    return DeserializeBoardDataInfoToGameObjectFromStringText(text, parent, file);
}

SceneObject* DeserializeBoardDataInfoToGameObjectFromStringText(std::string_view text, SceneObject* parent,
                                                                std::string_view file) {
    if (auto record = FileController::Deserialize<BoardDataInfoSO>(text, file))
        return DeserializeBoardDataInfoToGameObject(*record, parent, file);
    LogError("Loading error from text");
    return nullptr;
}

// The fallback to a single board happens here, since the loader of levels from a path returns null
// on failure. A file with a single board is therefore read twice, and the first attempt logs an
// error although the second succeeds.
SceneObject* DeserializeLevelDataOrBoardDataToGameObjectFromPath(const Path& path, SceneObject* parent) {
    auto* level = DeserializeLevelDataToGameObjectFromPath(path, parent);
    return level ? level : DeserializeBoardDataToGameObjectFromPath(path, parent);
}

SceneObject* DeserializeLevelDataToGameObjectFromPath(const Path& path, SceneObject* parent) {
    // A missing or empty file gives no record either, so it ends in the same error as a text that
    // can't be used.
    if (auto record = FileController::LoadJsonInPath<LevelDataSO>(path))
        return DeserializeLevelDataToGameObject(*record, parent, path.string());
    LogError("Loading error from path or deprecated format = " + path.string());
    return nullptr;
}

SceneObject* DeserializeBoardDataToGameObjectFromPath(const Path& path, SceneObject* parent) {
    if (auto record = FileController::LoadJsonInPath<BoardDataSO>(path))
        return DeserializeBoardDataToGameObject(*record, parent, path.string());
    LogError("Loading error from path = " + path.string());
    return nullptr;
}

// ---- Writing

template<class Record, class Root> static Record RecordOf(const SceneObject& object) {
    // Starts empty each time, because LevelDataSO::Serialize appends its boards to what the record
    // holds.
    Record record;
    record.Serialize(object.Need<Root>());
    return record;
}

// Takes the record by value and gives it back, so the caller can go on with what was passed to the
// file. The result doesn't tell whether writing succeeded.
template<class Record> static Record Saved(const Path& path, Record record) {
    FileController::SaveJsonInPath(path, record);
    return record;
}

LevelDataSO SerializeLevelDataFromGameObject(const SceneObject& level) {
    return RecordOf<LevelDataSO, LevelBoardData>(level);
}
LevelDataSO SerializeLevelDataFromGameObject(const Path& path, const SceneObject& level) {
    return Saved(path, SerializeLevelDataFromGameObject(level));
}
BoardDataSO SerializeBoardDataFromGameObject(const SceneObject& board) {
    return RecordOf<BoardDataSO, BoardData>(board);
}
BoardDataSO SerializeBoardDataFromGameObject(const Path& path, const SceneObject& board) {
    return Saved(path, SerializeBoardDataFromGameObject(board));
}

// ---- Helpers of the record classes

Match3DataLoaderService& GetMatch3DataLoaderService() {
    return The<DataAssets>().Load<Match3DataLoaderService>("services/match3-data-loader.json");
}

// Without a parent, the new object is added through Scenes instead of becoming a child.
static SceneObject& AddObject(SceneObject* parent) { return parent ? parent->AddChild({}) : The<Scenes>().Add({}); }

LevelBoardData& CreateEmptyLevelData(SceneObject* parent) { return AddObject(parent).Add<LevelBoardData>(); }

BoardData& CreateEmptyBoardData(SceneObject* parent) {
    // A board starts as a copy of the default template if the service names one, and as a bare
    // object otherwise. The copy may bring its own BoardData, so one is added only if none is
    // found.
    SceneObject* prefab = GetMatch3DataLoaderService().defaultBoardTemplate;
    return FindOrAdd<BoardData>(prefab ? Copy(*prefab, parent) : AddObject(parent));
}

// For place "glc" and id "moves" this gives: glc: there is no template "moves".
std::string NoTemplate(std::string_view place, const SerializableObject& record) {
    return Format("{0}: there is no template \"{1}\"", place, record.id);
}

// Looks through the direct children of the board's object and returns the first piece at that
// place. Without a board, or with no piece there, the result is null.
Match3BoardPiece* FindBoardPiece(const BoardData* board, BoardCoord place) {
    if (board)
        for (auto& child : board->Host().Children())
            if (auto* piece = child->Find<Match3BoardPiece>(); piece && piece->boardPosition == place) return piece;
    return nullptr;
}

// Empty references are left out, so the result can be shorter than the list, and an index in one
// needn't fit the other.
std::vector<BoardCoordRef> ConvertBoardPieceListToBoardCoordRefList(const std::vector<Ref<Match3BoardPiece>>& pieces) {
    std::vector<BoardCoordRef> places;
    for (auto& piece : pieces)
        if (piece) places.emplace_back(piece.Get());
    return places;
}

// The pieces must be on the board already, since they are looked up there, each with a search
// through the children. Places without a piece are dropped: of (0, 0) and (5, 5), with a piece
// only at the first, one reference remains. Without a board the list is empty.
std::vector<Ref<Match3BoardPiece>> ConvertBoardCoordRefListToBoardPieceList(const std::vector<BoardCoordRef>& places,
                                                                            const BoardData* board) {
    std::vector<Ref<Match3BoardPiece>> pieces;
    for (auto& place : places)
        if (auto* piece = FindBoardPiece(board, {place.row, place.col})) pieces.emplace_back(piece);
    return pieces;
}

}    // namespace game::LevelGameObjectSerializer
