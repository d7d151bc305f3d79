#include "BorderManager.h"

#include "data/BaseSet.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3ElementBorder.h"

namespace game {

namespace {

// The neighbours that decide on the border in a quarter of an empty cell, and the borders that it may get.
struct QuadrantRule {
    LinkType vertical, horizontal, diagonal;
    BorderType verticalLine, horizontalLine, corner, inverseCorner;
};

constexpr std::array<QuadrantRule, 4> rules{
    {{LinkType::Top, LinkType::Left, LinkType::TopLeft, BorderType::Line_Top, BorderType::Line_Left,
      BorderType::Corner_TopLeft, BorderType::Inverse_Corner_TopLeft},
     {LinkType::Top, LinkType::Right, LinkType::TopRight, BorderType::Line_Top, BorderType::Line_Right,
      BorderType::Corner_TopRight, BorderType::Inverse_Corner_TopRight},
     {LinkType::Bottom, LinkType::Left, LinkType::BottomLeft, BorderType::Line_Bottom, BorderType::Line_Left,
      BorderType::Corner_BottomLeft, BorderType::Inverse_Corner_BottomLeft},
     {LinkType::Bottom, LinkType::Right, LinkType::BottomRight, BorderType::Line_Bottom, BorderType::Line_Right,
      BorderType::Corner_BottomRight, BorderType::Inverse_Corner_BottomRight}}};

const QuadrantRule& RuleOf(BorderQuadrant quadrant) { return rules[static_cast<std::size_t>(quadrant)]; }

// The frame at the edge of the board is what an empty cell beyond it would draw, in the quarter opposite to this one.
const QuadrantRule& RuleBeyond(BorderQuadrant quadrant) { return rules[3 - static_cast<std::size_t>(quadrant)]; }

bool IsFilled(const Match3BoardPiece* piece) { return piece && !piece->IsEmpty(); }

bool IsAtEdge(const Match3BoardPiece& piece) {
    auto [row, column] = piece.boardPosition;
    return row == 0 || column == 0 || row == piece.Board->numRows - 1 || column == piece.Board->numColumns - 1;
}

}    // namespace

void BorderManager::Init() { borderParent = &Host().AddChild("Borders"); }

void BorderManager::CalculateBorder(Match3BoardPiece& piece) {
    if (!borderSet) borderSet = piece.Board->borderSet;
    for (int i = 0; i < static_cast<int>(BorderQuadrant::Count); ++i) {
        auto quadrant = static_cast<BorderQuadrant>(i);
        if (piece.IsEmpty()) InstantiateInnerBorderType(piece, quadrant);
        else if (IsAtEdge(piece)) InstantiateOutterBordersType(piece, quadrant);
        else GetPrefab(piece, BorderType::None_Filled, quadrant, true);
    }
}

void BorderManager::InstantiateInnerBorderType(Match3BoardPiece& hole, BorderQuadrant quadrant) {
    auto& rule = RuleOf(quadrant);
    bool vertical = IsFilled(hole.GetLinkPiece(rule.vertical, false));
    bool horizontal = IsFilled(hole.GetLinkPiece(rule.horizontal, false));
    bool diagonal = IsFilled(hole.GetLinkPiece(rule.diagonal, false));
    auto type = vertical && horizontal ? rule.corner
                : horizontal           ? rule.horizontalLine
                : vertical             ? rule.verticalLine
                : diagonal             ? rule.inverseCorner
                                       : BorderType::None_Empty;
    GetPrefab(hole, type, quadrant, true);
}

void BorderManager::InstantiateOutterBordersType(Match3BoardPiece& piece, BorderQuadrant quadrant) {
    auto &rule = RuleOf(quadrant), &beyond = RuleBeyond(quadrant);
    auto* vertical = piece.GetLinkPiece(rule.vertical, false);
    auto* horizontal = piece.GetLinkPiece(rule.horizontal, false);
    GetPrefab(piece, BorderType::None_Filled, quadrant, true);
    if (!vertical) GetPrefab(piece, beyond.verticalLine, quadrant, false);
    if (!horizontal) GetPrefab(piece, beyond.horizontalLine, quadrant, false);
    if (!piece.GetLinkPiece(rule.diagonal, false) && !IsFilled(vertical) && !IsFilled(horizontal))
        GetPrefab(piece, beyond.inverseCorner, quadrant, false);
}

Match3ElementBorder* BorderManager::GetPrefab(Match3BoardPiece& piece, BorderType type, BorderQuadrant quadrant,
                                              bool isInnerPiece) {
    if (!borderSet) {
        LogWarning("You must provide a BorderSet or disable 'Enable Border Manager' check from Config Level");
        return nullptr;
    }
    for (SceneObject* prefab : borderSet->prefabs) {
        auto* found = prefab ? prefab->Find<Match3ElementBorder>() : nullptr;
        if (!found || found->match3BorderType != type) continue;
        auto& made = Copy(*found, borderParent.Get());
        made.boardPiece = &piece;
        made.Host().Position(piece.Host().Position());
        made.Host().name = NameOf(type);
        made.Init(quadrant, isInnerPiece);
        return &made;
    }
    return nullptr;
}

void BH_BorderManager::Init() {
    borderParent = &Host().AddChild("BorderContainer");
    borderParent->Position(borderContainerPositionOffset);
}

Match3ElementBorder* BH_BorderManager::GetPrefab(Match3BoardPiece& piece, BorderType type, BorderQuadrant quadrant,
                                                 bool isInnerPiece) {
    if (type == BorderType::None_Filled && quadrant != BorderQuadrant::TopLeft) return nullptr;
    auto* made = BorderManager::GetPrefab(piece, type, quadrant, isInnerPiece);
    if (!made) return nullptr;
    made->Host().Position(made->Host().Position() + borderContainerPositionOffset);
    if (type == BorderType::None_Filled) ElementBorderList.emplace_back(made);
    return made;
}

}    // namespace game
