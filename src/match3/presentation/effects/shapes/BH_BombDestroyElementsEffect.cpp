#include "BH_BombDestroyElementsEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/presentation/effects/colours/RainbowScore.h"
#include "match3/presentation/views/BH_ViewCommonParams.h"

#include <map>

namespace game {

using Bomb = BH_BombDestroyElementsEffect;

void Bomb::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    isDoubleMulticolorEffect = affectedRatio > 50;
    PostSound(effectSound);
    if (shakeboard) StartRoutine(ShakeBoard(delayToShakeBoard, 0.5f));
    SquareDestroyElementEffect::Execute(elementPosition, std::move(onFinish));
}

// ---- The bomb's cells

Bomb::Elements Bomb::Square(int radius) const {
    auto& board = *Origin()->Board;
    auto [row, column] = Origin()->boardPosition;
    Elements cells;
    for (int r = std::max(row - radius, 0); r <= std::min(row + radius, board.numRows - 1); ++r)
        for (int c = std::max(column - radius, 0); c <= std::min(column + radius, board.numColumns - 1); ++c)
            if (auto* piece = board[r, c]) cells.emplace_back(piece);
    return cells;
}

void Bomb::CalculateAffectedElements() {
    if (!Origin()) return;
    AffectedElements = Square(++affectedRatio);
    Affect(Origin());    // its own cell is hit twice
    TurnOnObjectives();
}

int Bomb::GetNRing(const Match3BoardElement& element) const {
    auto away = element.boardPosition - BoardElement->boardPosition;
    return std::max(std::abs(away.Row), std::abs(away.Col));
}

// ---- The blast

void Bomb::DestroyAffectedElements() {
    if (expansiveRatio > 0) ShockwaveAffectedElementsImmediate();
    StartRoutine(DestroyAffectedElementsDelayed());
}

Routine Bomb::DestroyAffectedElementsDelayed() {
    if (isDoubleMulticolorEffect) {
        PostSound("TileBomb");
        RainbowScore::FireDestroyElementEvent(
            std::ranges::count_if(AffectedElements, [](auto& element) { return TileOn(element.Get()); }));
    }
    std::map<int, Elements> rings;
    for (auto& element : AffectedElements)
        if (element && BoardElement) rings[GetNRing(*element)].push_back(element);

    for (int ring = 0, count = static_cast<int>(rings.size()); ring <= count; ++ring) {
        for (auto& element : rings[ring]) {
            auto* tile = TileOn(element.Get());
            if (isDoubleMulticolorEffect && tile) RainbowScore::ShowOn(*element);
            bool staysOnGround = isDoubleMulticolorEffect && tile && tile->TileType == TileType::SPECIAL_AIRPLANE;
            if (element) DestroyAffectedElement(*element, false, !staysOnGround);
        }
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }
    FinishDestruction();
}

// ---- The shockwave

bool Bomb::IsCorner(int i, int j, int tilesPerLaneAffected) {
    return (i == 0 || i == tilesPerLaneAffected - 1) && (j == 0 || j == tilesPerLaneAffected - 1);
}

// Each pulse takes its whole square: tiles that an earlier one still moves don't mind.
void Bomb::ShockwaveAffectedElementsImmediate() {
    int radius = expansiveRatio + affectedRatio;
    auto* origin = Origin();
    if (!origin || !viewCommonParams || radius < 1 ||
        radius >= std::min(origin->Board->numRows, origin->Board->numColumns))
        return;
    std::vector<Elements> pulses;
    for (int pulse = 1; pulse <= radius; ++pulse) pulses.push_back(Square(pulse));
    std::erase_if(pulses.back(), [&](auto& cell) {
        auto away = cell->boardPosition - origin->boardPosition;
        return IsCorner(away.Row + radius, away.Col + radius, 2 * radius + 1);
    });
    StartRoutine(ShockWaveByRing(std::move(pulses)));
}

Routine Bomb::ShockWaveByRing(std::vector<Elements> tilesByRadius) {
    float offset = viewCommonParams->bombOffset;
    for (auto& pulse : tilesByRadius) {
        for (auto& element : pulse)
            if (element) ShockwaveAffectedElement(*element, offset);
        offset = viewCommonParams->bombOffset / viewCommonParams->differenceFactorRadiusOffset;
        co_await Seconds{viewCommonParams->timeBetweenShockwaveRadius};
    }
}

}    // namespace game
