#include "WaveDestroyElementEffect.h"

#include "match3/board/Match3BoardPiece.h"

namespace game {

int WaveDestroyElementEffect::DistanceOf(const Match3BoardElement& element) const {
    auto way = element.boardPosition - BoardElement->boardPosition;
    return std::max(std::abs(way.Row), std::abs(way.Col));
}

void WaveDestroyElementEffect::SortAffectedElements() {
    std::ranges::stable_sort(AffectedElements, {}, [this](auto& element) { return DistanceOf(*element); });
}

void WaveDestroyElementEffect::DestroyAffectedElements() {
    if (secondsOfShaking > 0) StartRoutine(ShakeBoard(0, secondsOfShaking));
    ShockwaveAffectedElementsImmediate();
    AbstractDestroyElementEffect::DestroyAffectedElements();
}

Routine WaveDestroyElementEffect::DestroyAffectedElementsDelayed() {
    int distance = 0;
    for (std::size_t i = 0; i < AffectedElements.size(); ++i) {
        if (!AffectedElements[i]) continue;
        if (DistanceOf(*AffectedElements[i]) > distance) co_await Seconds{delayBetweenDestroyAffectedElements};
        if (!AffectedElements[i]) continue;
        distance = DistanceOf(*AffectedElements[i]);
        DestroyAffectedElement(*AffectedElements[i], false, true);
    }
    FinishDestruction();
}

}    // namespace game
