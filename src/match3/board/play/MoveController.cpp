#include "MoveController.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/Move.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// Tiles of the set-up are listed when play begins, on each board of the level; later ones when they come.
void MoveController::InitializeController() {
    moves.clear();
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &MoveController::AddMovesOfBoard));
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData&) { AddMovesOfBoard(); }));
    Keep(DefaultTile::OnAnyTileAttachedToBoard.Subscribe(this, &MoveController::AddMove));
    Keep(Match3BoardElement::OnStartElementDestroy.Subscribe([this](Match3BoardElement& element) {
        if (element.movement) RemoveMove(*element.movement);
    }));
}

void MoveController::Clean() { moves.clear(); }

void MoveController::AddMovesOfBoard() {
    if (auto* board = Match3BoardGameLogic::CurrentBoard())
        board->ApplyActionToAll(
            [this](Match3BoardPiece& piece) {
                if (piece.Tile()) AddMove(*piece.Tile());
            },
            true);
}

void MoveController::AddMove(DefaultTile& tile) {
    if (!tile.movement || !tile.BoardPiece() || std::ranges::find(moves, tile.movement) != moves.end()) return;
    moves.push_back(tile.movement);
    hasNewMove = true;
}

// The list keeps an empty entry until it is next sorted, as this may be called while the moves are executed.
void MoveController::RemoveMove(const Move& move) {
    for (auto& listed : moves)
        if (listed.Get() == &move) listed = nullptr;
}

void MoveController::OnFrame() {
    if (!initialized || !isEnabled) return;
    for (std::size_t i = 0; i < moves.size(); ++i)    // the list may grow: falling tiles bring new ones
        if (auto* move = moves[i].Get()) move->ExecuteMove();
    if (std::exchange(hasNewMove, false)) SortMoves();
}

void MoveController::SortMoves() {
    std::erase_if(moves, [](auto& move) { return !move || !move->tile || !move->tile->BoardPiece(); });
    std::ranges::sort(moves, std::greater(), [](auto& move) {
        auto [row, column] = move->tile->BoardPiece()->boardPosition;
        return std::pair(row, column);
    });
}

}    // namespace game
