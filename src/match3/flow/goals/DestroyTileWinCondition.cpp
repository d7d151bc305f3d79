/*
 * Counts destroyed tiles that match a type and, if asked for, a colour, until the number in
 * MinTiles is reached. A destroyed element goes through HandleOnTileDestroyed, which may raise
 * CurrentTiles and then calls CheckWin. For EXPANSIVE_TILE the derived class uses the same two
 * fields differently: MinTiles holds the tiles of ground now on the board and CurrentTiles stays
 * 0, so the goal is met when none is left. Whatever reads the two fields has to work for both
 * meanings.
 */
#include "DestroyTileWinCondition.h"

#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/tiles/BH_MultiBoardPieceLayeredTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

bool DestroyTileWinCondition::IsCorrectTile(const DefaultTile* tile) const {
    // A check that is switched off lets every value pass, so with both off any tile counts. Null
    // never does, which lets callers pass the result of a failed cast.
    return tile && (!CheckTileType || tile->TileType == TileType) && (!CheckTileColor || tile->color == TileColor);
}

bool DestroyTileWinCondition::ContainsTileOf(game::TileType type, TileColorType color,
                                             AbstractWinCondition** counting) {
    // The caller gets this goal even if the answer is false, so the return value alone tells
    // whether it matches.
    if (counting) *counting = this;
    return (!CheckTileType || type == TileType) && (!CheckTileColor || color == TileColor);
}

// A hit that only frees a plain tile gains nothing: the tile has yet to be matched.
int DestroyTileWinCondition::GainOfHit(const Match3BoardElement& element) const {
    auto* tile = dynamic_cast<const DefaultTile*>(&element);
    auto* inside = tile ? tile->TileInside() : nullptr;
    // The bool becomes a gain of 0 or 1. The test of inside comes first and fails on null, so its
    // type can be read after it.
    return IsCorrectTile(tile) || (IsCorrectTile(inside) && inside->TileType != game::TileType::NORMAL);
}

// Tiles that spreading ground covers don't count: the player hasn't destroyed them.
void DestroyTileWinCondition::HandleOnTileDestroyed(Match3BoardElement& element) {
    auto* tile = dynamic_cast<DefaultTile*>(&element);
    // Ground is left out here because its number is recounted from the board. IsCorrectTile has to
    // stand first: it rejects null before the tile is used.
    if (IsCorrectTile(tile) && TileType != game::TileType::EXPANSIVE_TILE && !tile->IsCoveredByGround()) ++CurrentTiles;
    CheckWin();
}

bool DestroyTileWinCondition::Check() {
    bool isMet = CurrentTiles >= MinTiles;
    // Once met, the goal stays completed, even if SetObjective raises MinTiles later; the return
    // value tells only how it stands now.
    isCompleted |= isMet;
    return isMet;
}

std::string DestroyTileWinCondition::GetWinCondTypeDescription() {
    return Format("Tiles of Custom Type {0}", MinTiles);
}

void DestroyTileWinCondition::SetObjective(int objective) {
    AbstractWinCondition::SetObjective(objective);
    // Only an objective of 0 clears the count. With 4 tiles counted, a new objective of 6 leaves 2
    // to go.
    if (objective == 0) CurrentTiles = 0;
    MinTiles = objective;
}

Match3BoardElement* DestroyTileWinCondition::GetConditionBoardElement() {
    // The sample is made on the first call and kept. If no provider or no tile is there, the
    // result is null and the next call tries again.
    auto* provider = cachedTile ? nullptr : Provider();
    if (auto* made = provider ? provider->GetTile(TileType, TileColor) : nullptr) {
        KeepSample(*made, "TileWinCondition");
        cachedTile = made;
    }
    return cachedTile.Get();
}

Match3BoardElement* DestroyTileWinCondition::GetRandomElementTarget() {
    std::vector<DefaultTile*> targets;
    for (auto* piece : GetFreePieces())
        if (IsCorrectTile(piece->Tile()) && !piece->Tile()->IsMoving()) targets.push_back(piece->Tile());
    return MosraUtils::GetRandomElement(targets);
}

void DestroyTileWinCondition::InitWith(const AbstractWinCondition* other) {
    AbstractWinCondition::InitWith(other);
    // Another kind of goal passes on only what the base class takes over. From the same kind the
    // count comes along too, so progress isn't lost.
    auto* same = dynamic_cast<const DestroyTileWinCondition*>(other);
    if (!same) return;
    TileType = same->TileType;
    TileColor = same->TileColor;
    MinTiles = same->MinTiles;
    CurrentTiles = same->CurrentTiles;
    CheckTileColor = same->CheckTileColor;
    CheckTileType = same->CheckTileType;
}

// ---- The form of the goal that the game's levels use

void BH_RemoveTileWinCondition::OnEnable() {
    DestroyTileWinCondition::OnEnable();
    expansion = BH_TileExpansionController::OnExpansion.Subscribe(this, &BH_RemoveTileWinCondition::OnExpansionHandler);
}

void BH_RemoveTileWinCondition::OnDisable() {
    DestroyTileWinCondition::OnDisable();
    expansion.Disconnect();
}

void BH_RemoveTileWinCondition::HandleOnTileDestroyed(Match3BoardElement& element) {
    auto* part = dynamic_cast<BH_MultiBoardPieceLayeredTile*>(&element);
    // Parts of a layered tile other than its master are passed over, so they don't add to the
    // count. While paused, the goal neither counts nor checks for a win.
    if (paused || (part && !part->isTileMaster)) return;
    DestroyTileWinCondition::HandleOnTileDestroyed(element);
}

bool BH_RemoveTileWinCondition::Check() {
    if (WantsGround() && IsOnBoardInPlay()) UpdateExpansiveTiles();
    // Assigned, not added as in the base class: ground that spreads again makes a completed goal
    // open again.
    return isCompleted = GetRemainingTiles() == 0;
}

void BH_RemoveTileWinCondition::UpdateExpansiveTiles() {
    // CurrentTiles stays 0, so GetRemainingTiles gives exactly the number of ground tiles counted
    // below.
    MinTiles = CurrentTiles = 0;
    if (auto* board = Match3BoardGameLogic::CurrentBoard())
        MinTiles = static_cast<int>(std::ranges::count_if(board->GetAllPieces(false), [](auto* piece) {
            return piece->Tile() && piece->Tile()->TileType == game::TileType::EXPANSIVE_TILE;
        }));
}

void BH_RemoveTileWinCondition::OnExpansionHandler(game::TileType type, TileColorType color) {
    if (type == TileType && color == TileColor) UpdateExpansiveTiles();
}

// For spreading ground the progress is 0 while it covers a quarter of the board or more.
float BH_RemoveTileWinCondition::CalculateObjectiveProgress() {
    auto* board = Match3BoardGameLogic::CurrentBoard();
    if (!WantsGround() || !board) return DestroyTileWinCondition::CalculateObjectiveProgress();
    auto playable = std::ranges::count_if(board->GetAllPieces(false), [](auto* piece) { return !piece->IsEmpty(); });
    // With 80 playable cells a quarter is 20: 5 tiles of ground give 1 - 5 / 20 = 0.75, and 30
    // give -0.5, which is clamped to 0. The test for 0 cells avoids a division by zero.
    return playable == 0 ? 0 : std::clamp(1 - MinTiles / (0.25f * static_cast<float>(playable)), 0.0f, 1.0f);
}

}    // namespace game
