#include "ProbabilisticBoardController.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

#include <numeric>

namespace game {

void ProbabilisticBoardController::InitComponent(bool forceInit) {
    if (provider && !forceInit) return;
    provider = &Host().Need<BoardDataProvider>();
    placed.assign(provider->tilesData.size(), 0);
    attached = DefaultTile::OnAnyTileAttachedToBoard.Subscribe([this](DefaultTile& tile) {
        auto row = static_cast<std::size_t>(tile.typeID);
        if (row < placed.size() && tile.Host().IsBelow(Host())) ++placed[row];
    });
}

// ---- Counts and weights

const std::vector<int>& ProbabilisticBoardController::TileColorCount() {
    onBoard.assign(placed.size(), 0);
    Host().Need<BoardData>().ApplyActionToAll(
        [this](Match3BoardPiece& piece) {
            auto row = piece.Tile() ? static_cast<std::size_t>(piece.Tile()->typeID) : onBoard.size();
            if (row < onBoard.size()) ++onBoard[row];
        },
        false);
    tilesOnBoard = std::accumulate(onBoard.begin(), onBoard.end(), 0);
    return onBoard;
}

int ProbabilisticBoardController::NumTilesInBoardOfColor(const DefaultTile& tile) {
    auto& counts = TileColorCount();
    auto row = static_cast<std::size_t>(tile.typeID);
    return row < counts.size() ? counts[row] : 0;
}

int ProbabilisticBoardController::TileTotalCount() {
    TileColorCount();
    return tilesOnBoard;
}

void ProbabilisticBoardController::SetCustomColorProbability(const std::map<int, float>& weights) {
    TileColorCount();
    std::vector<float> all;
    for (int row = 0; row < std::ssize(onBoard); ++row)
        all.push_back(weights.contains(row) ? weights.at(row) : Weight(row));
    customWeights = std::move(all);
}

float ProbabilisticBoardController::Weight(int row) const {
    if (!customWeights.empty()) return customWeights[row];
    float share = tilesOnBoard > 0 ? static_cast<float>(onBoard[row]) / static_cast<float>(tilesOnBoard) : 0;
    return (1 - share) * provider->tilesData[row].probability;
}

bool ProbabilisticBoardController::HasRoomFor(int row) const {
    auto& data = provider->tilesData[row];
    return onBoard[row] < data.MaxOnBoard() && placed[row] < data.MaxInTotal();
}

// ---- Draws

// Goes down the weights from the greatest on. What has no room leaves its part to those behind it.
int ProbabilisticBoardController::Draw(const Fits& fits, const Colors* exclusiveColors, TileType likelyType) {
    TileColorCount();
    auto& table = provider->tilesData;
    std::vector<std::pair<float, int>> rows;
    float sum = 0;
    for (int row = 0; row < std::ssize(onBoard); ++row) {
        auto& tile = *table[row].tile;
        if (exclusiveColors && std::ranges::count(*exclusiveColors, tile.color) > 0) continue;
        bool isLikely = tile.TileType == likelyType;
        rows.emplace_back(isLikely ? provider->GetProbabilityOfColor(tile.color) : Weight(row), row);
        sum += Weight(row);
    }
    std::ranges::stable_sort(rows, std::greater(), &std::pair<float, int>::first);

    float drawn = The<Random>().Value() * sum;
    for (auto [key, row] : rows) {
        if (fits(table[row]) && drawn <= Weight(row) && HasRoomFor(row)) return row;
        drawn -= Weight(row);
    }
    return -1;
}

int ProbabilisticBoardController::DrawEvenly(const Fits& fits, bool withinLimits) const {
    std::vector<int> fitting;
    for (int row = 0; row < std::ssize(onBoard); ++row)
        if (fits(provider->tilesData[row]) && (!withinLimits || HasRoomFor(row))) fitting.push_back(row);
    return fitting.empty() ? -1 : MosraUtils::GetRandomElement(fitting);
}

static bool MayCome(const LevelTilesData& row) { return row.probability > 0; }

int ProbabilisticBoardController::GetRandomTilePrefab(const Colors* exclusiveColors) {
    int row = Draw(MayCome, exclusiveColors);
    return row >= 0 || exclusiveColors ? row : DrawEvenly(MayCome, true);
}

int ProbabilisticBoardController::GetRandomTileColorForType(TileType type, const Colors* exclusiveColors) {
    auto fits = [=](auto& row) { return row.tile->TileType == type; };
    int row = Draw(fits, exclusiveColors, type);
    if (row >= 0 || exclusiveColors) return row;
    row = DrawEvenly(fits, true);
    return row >= 0 ? row : DrawEvenly(MayCome, false);
}

int ProbabilisticBoardController::GetRandomTileTypeForColor(TileColorType color, const Colors* exclusiveColors) {
    auto fits = [=](auto& row) { return row.tile->color == color; };
    int row = Draw(fits, exclusiveColors);
    if (row >= 0 || exclusiveColors) return row;
    row = DrawEvenly(fits, true);
    return row >= 0 ? row : DrawEvenly(MayCome, false);
}

int ProbabilisticBoardController::GetTile(TileType type, TileColorType color, const Colors* exclusiveColors,
                                          bool withProbability) {
    if (withProbability) {
        auto fits = [=](auto& row) { return row.tile->TileType == type && row.tile->color == color; };
        int row = Draw(fits, exclusiveColors);
        if (row >= 0 || exclusiveColors) return row;
    } else TileColorCount();
    int first = provider->GetIndexForTile(type, color);
    if (first >= 0 && (!withProbability || HasRoomFor(first))) return first;
    return DrawEvenly([=](auto& row) { return MayCome(row) && row.tile->color != color; }, false);
}

// ---- Questions

float ProbabilisticBoardController::GetTileProbability(TileType type, TileColorType color) {
    TileColorCount();
    for (int row = 0; row < std::ssize(onBoard); ++row) {
        auto& tile = *provider->tilesData[row].tile;
        if (tile.TileType == type && tile.color == color && HasRoomFor(row)) return Weight(row);
    }
    return 0;
}

TileColorType ProbabilisticBoardController::GetPredominantColorInBoard() {
    TileColorCount();
    auto* goal =
        Match3BoardGameLogic::IsInstanceValid() ? Match3BoardGameLogic::Instance()->CurrentWinCondition() : nullptr;
    auto wanted = goal ? goal->GetWinConditionColors() : Colors();
    wanted.insert(wanted.end(), {TileColorType::None, TileColorType::White});

    int best = -1, most = 0;
    for (int row = 0; row < std::ssize(onBoard); ++row)
        if (onBoard[row] > most && std::ranges::count(wanted, provider->tilesData[row].tile->color) == 0) {
            best = row;
            most = onBoard[row];
        }
    Colors noColor{TileColorType::None};
    if (best < 0) best = GetRandomTileColorForType(TileType::NORMAL, &noColor);
    return best < 0 ? TileColorType::None : provider->tilesData[best].tile->color;
}

ProbabilisticBoardController::Colors ProbabilisticBoardController::GetListOfColorsWithProbBiggerThan0() const {
    Colors colors;
    for (auto& row : provider->tilesData)
        if (MayCome(row) && row.tile->TileType == TileType::NORMAL) colors.push_back(row.tile->color);
    return colors;
}

bool ProbabilisticBoardController::CanSpawnType(TileType type) const {
    return std::ranges::any_of(provider->tilesData,
                               [=](auto& row) { return MayCome(row) && row.tile->TileType == type; });
}

}    // namespace game
