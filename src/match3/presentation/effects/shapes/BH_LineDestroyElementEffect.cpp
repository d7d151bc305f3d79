#include "BH_LineDestroyElementEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

void BH_LineDestroyElementEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    LineDestroyElementEffect::Execute(elementPosition, std::move(onFinish));
    PostSound(effectSound);
    InstantiateParticles();
}

void BH_LineDestroyElementEffect::CalculateAffectedElements() {
    LineDestroyElementEffect::CalculateAffectedElements();
    TurnOnObjectives();
}

void BH_LineDestroyElementEffect::GetNeighboursElements() {
    NeigbourElements = sweep;
    AddNeighbourFromLinks(sweep);
}

void BH_LineDestroyElementEffect::DestroyAffectedElements() {
    if (expansiveRatio > 0) StartRoutine(ShockwaveAffectedElementsDelayed());
    LineDestroyElementEffect::DestroyAffectedElements();
}

void BH_LineDestroyElementEffect::InstantiateParticles() {
    if (!row_H || !Origin()) return;
    auto& shown = Copy(*row_H, Host().Position(), Origin()->Host().Parent());    // it shakes with the board
    shown.LocalRotation(Rotation::AboutZ(destroyRow ? 0 : 90));
    if (auto* rockets = shown.Find<RocketPair>())
        rockets->Launch(timeToStartDestroyAffectedElements, CourseOf(Way()), CourseOf(BoardCoord() - Way()));
}

// Times the rocket to be at the last cell of its side when that cell is destroyed.
RocketPair::Course BH_LineDestroyElementEffect::CourseOf(BoardCoord way) const {
    constexpr float fastestStep = 1 / 60.0f;
    auto& origin = *Origin();
    int reach = Reach(way), steps = 0;
    for (std::size_t i = 1; i < sweep.size(); ++i) {
        auto away = sweep[i]->boardPosition - origin.boardPosition;
        if (away.Row * way.Row + away.Col * way.Col > 0) steps = static_cast<int>(i + 1) / 2;
    }
    auto last = origin.boardPosition + BoardCoord{way.Row * reach, way.Col * reach}, behind = last + way;
    float length = ((*origin.Board)[last]->LocalPosition() - origin.LocalPosition()).Length();
    float perStep = steps > 0 ? length / static_cast<float>(steps) : 1;
    return {.length = length,
            .speed = perStep / std::max(delayBetweenDestroyAffectedElements, fastestStep),
            .isStopped = origin.Board->IsValidCoord(behind.Row, behind.Col)};
}

}    // namespace game
