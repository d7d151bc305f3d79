#include "BH_TileExpansionController.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/base/Enumeration.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/BH_ExpansiveTile.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

const DefaultTile& BH_TileExpansionController::TileToExpand() const {
    SceneObject* prefab = tileToExpandGameObject;
    return prefab->Need<DefaultTile>();
}

BoardData& BH_TileExpansionController::Board() const { return *Host().FindAbove<BoardData>(); }

// ---- When the ground spreads

void BH_TileExpansionController::OnCreate() {
    AbstractBoardController::OnCreate();
    start.Await(*this, [this] { OnStartGameHandler(); });
}

void BH_TileExpansionController::OnStart() {
    turnsToExpand = std::max(turnsToExpand, 1);
    if (tileToExpandGameObject) return;
    LogError("TILE TO EXPAND NOT ASSIGNATED! Destroying this controller");
    Host().Destroy(*this);
}

void BH_TileExpansionController::OnStartGameHandler() {
    auto* limit = Match3BoardGameLogic::Instance()->CurrentLoseCondition();
    if (!limit || PiecesWith(TileType::EXPANSIVE_TILE).empty()) return;
    Keep(limit->OnNewMove.Subscribe(this, &BH_TileExpansionController::OnNewMoveHandler));
    Keep(Match3BoardElement::OnStartElementDestroy.Subscribe(this,
                                                             &BH_TileExpansionController::CheckTileExpansionDestroyed));
}

void BH_TileExpansionController::CheckTileExpansionDestroyed(Match3BoardElement& element) {
    auto* tile = dynamic_cast<DefaultTile*>(&element);
    if (tile && tile->TileType == TileType::EXPANSIVE_TILE) anyTileExpansionWasDestroyed = true;
}

// Whether the goal is met that asks for all of the ground.
static bool IsGroundRemoved(BoardData& board, const DefaultTile& ground) {
    auto* goal = board.WinCondition();
    return goal && std::ranges::any_of(goal->Host().FindAllBelow<AbstractWinCondition>(), [&](auto* part) {
               return part->isCompleted && part->ContainsTileOf(ground.TileType, ground.color);
           });
}

// Moves that are made while the ground still waits for the board to settle share one turn.
void BH_TileExpansionController::OnNewMoveHandler() {
    if (IsGroundRemoved(Board(), TileToExpand())) return;
    StopRoutines();
    StartRoutine(ExpandTile());
}

Routine BH_TileExpansionController::ExpandTile() {
    while (!Match3BoardGameLogic::IsBoardStable()) co_await NextFrame{};
    if (!std::exchange(anyTileExpansionWasDestroyed, false)) {
        co_await Seconds{timeToExpand};
        if (auto* piece = GetAvailableBoardPieceToExpand()) ExpandInto(*piece);
    }
    co_await NextFrame{};
    OnExpansion.Raise(TileToExpand().TileType, TileToExpand().color);
}

// ---- Where the ground spreads to

std::vector<Match3BoardPiece*> BH_TileExpansionController::PiecesWith(TileType type) const {
    auto pieces = Board().GetAllPieces(true);
    std::erase_if(pieces, [=](auto* piece) { return !piece->Tile() || piece->Tile()->TileType != type; });
    return pieces;
}

// A cell that forbids destroying tiles would keep the old one.
static bool IsAvailable(const Match3BoardPiece* piece) {
    auto* tile = piece ? piece->Tile() : nullptr;
    return tile && tile->TileType == TileType::NORMAL && tile->ActiveForMatch() && tile->CanBeDestroyed(nullptr) &&
           piece->allowTileDestroy;
}

// The cells beside the ground that it can take. One that touches two pieces of ground is listed twice, and so is twice
// as likely.
std::vector<Match3BoardPiece*> BH_TileExpansionController::FreeNeighbours() {
    std::vector<Match3BoardPiece*> free;
    auto type = TileToExpand().TileType;
    auto ground = PiecesWith(type);
    if (ground.empty()) {
        LogWarning("TileExpansionController component was added to this level, but any " + std::string(NameOf(type)) +
                   " found. Destroying Controller!");
        Host().Destroy(*this);
    }
    for (auto* piece : ground)
        for (auto* neighbour : {piece->Top(), piece->Right(), piece->Bottom(), piece->Left()})
            if (IsAvailable(neighbour)) free.push_back(neighbour);
    return free;
}

Match3BoardPiece* BH_TileExpansionController::GetAvailableBoardPieceToExpand() {
    if (!randomBoardpieceExpand) return MosraUtils::GetRandomElement(FreeNeighbours());
    auto pieces = Board().GetAllPieces(true);
    std::erase_if(pieces, [](auto* piece) { return piece->Tile() ? !IsAvailable(piece) : piece->IsEmpty(); });
    return MosraUtils::GetRandomElement(pieces);
}

// ---- How the ground takes a cell

void BH_TileExpansionController::ExpandInto(Match3BoardPiece& piece) {
    auto* ground = Board().Provider->GetTile(TileToExpand().TileType, TileToExpand().color);
    if (!ground) return;
    auto* goal = Board().WinCondition();
    bool wasPaused = goal && goal->IsPaused();
    if (goal) goal->Pause(true);
    piece.Lock();
    if (piece.Tile()) Cover(*piece.Tile(), *ground);
    Board().BoardRenderer()->AttachTileToBoardAt(piece, ground);
    piece.Unlock();
    if (goal) goal->Pause(wasPaused);
    PostSound("TileGroundExpand");
}

void BH_TileExpansionController::Cover(DefaultTile& old, DefaultTile& ground) {
    if (auto* expansive = dynamic_cast<BH_ExpansiveTile*>(&ground)) {
        if (auto* picture = old.Host().FindBelow<SpriteRenderer>()) expansive->SetTileSprite(picture->sprite);
        if (expansive->expansionParticle) expansive->expansionParticle->Play();
    }
    old.DestroyTile(this);
}

}    // namespace game
