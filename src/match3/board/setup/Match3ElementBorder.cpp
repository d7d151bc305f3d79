#include "Match3ElementBorder.h"

#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3BoardRenderer.h"

namespace game {

static Vector3 TowardsQuadrant(BorderQuadrant quadrant) {
    bool isLeft = quadrant == BorderQuadrant::TopLeft || quadrant == BorderQuadrant::BottomLeft;
    bool isTop = quadrant == BorderQuadrant::TopLeft || quadrant == BorderQuadrant::TopRight;
    return {isLeft ? -1.0f : 1.0f, isTop ? 1.0f : -1.0f, 0};
}

// The way out of the board for an outer border. Its name tells the opposite side, as seen from the empty space outside.
static Vector3 OutOfBoard(BorderType type) {
    switch (type) {
    case BorderType::None_Empty:
    case BorderType::None_Filled: return {};
    case BorderType::Line_Left: return {1, 0, 0};
    case BorderType::Line_Top: return {0, -1, 0};
    case BorderType::Line_Right: return {-1, 0, 0};
    case BorderType::Line_Bottom: return {0, 1, 0};
    case BorderType::Corner_TopLeft:
    case BorderType::Inverse_Corner_TopLeft: return {1, -1, 0};
    case BorderType::Corner_TopRight:
    case BorderType::Inverse_Corner_TopRight: return {-1, -1, 0};
    case BorderType::Corner_BottomRight:
    case BorderType::Inverse_Corner_BottomRight: return {-1, 1, 0};
    case BorderType::Corner_BottomLeft:
    case BorderType::Inverse_Corner_BottomLeft: return {1, 1, 0};
    }
    return {};
}

void Match3ElementBorder::Init(BorderQuadrant quadrant, bool isInnerBorder) {
    auto* board = boardPiece ? boardPiece->BoardRenderer.Get() : nullptr;
    if (!board) return;
    Vector3 cell{board->horizontalTileDistance, board->verticalTileDistance, 0};
    auto away = TowardsQuadrant(quadrant) / 4;
    if (!isInnerBorder) away += OutOfBoard(match3BorderType) / 2;
    Host().Position(Host().Position() + cell * away);
}

void BH_Match3ElementBoderNoneFilled::Init(BorderQuadrant, bool) {
    auto* ground = Host().Find<SpriteRenderer>();
    if (!ground || !boardPiece || !oddSprite) return;
    if ((boardPiece->boardPosition.Row + boardPiece->boardPosition.Col) % 2 == 1) ground->sprite = oddSprite;
}

}    // namespace game
