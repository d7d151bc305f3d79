#include "AbstractDestroyElementEffect.h"

#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/board/View.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

DefaultTile* TileOn(Match3BoardElement* element) {
    auto* piece = dynamic_cast<Match3BoardPiece*>(element);
    return piece ? piece->Tile() : nullptr;
}

// ---- From the effect's start to its end

void AbstractDestroyElementEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    if (onFinish) OnFinishEffect = std::move(onFinish);
    BoardElement = elementPosition;
    CalculateAffectedElements();
    RetainAffectedElements();
    LockAffectedElements();
    SortAffectedElements();
    if (expansiveRatio > 0) GetNeighboursElements();
    StartRoutine(DelayedExecution());
    StartRoutine(ReturnCallback());
    PlayViewEffect();
    RaiseOnEffectStart();
}

void AbstractDestroyElementEffect::RaiseOnEffectStart() {
    stabilityLock = std::make_shared<StabilityLock>(*this);
    AbstractEffect::RaiseOnEffectStart();
}

Routine AbstractDestroyElementEffect::DelayedExecution() {
    for (auto& element : AffectedElements) {
        auto* lamp = dynamic_cast<BH_LampTile*>(TileOn(element.Get()));
        if (lamp && !lamp->lampIsLocked && !IsSpared(element)) lamp->lampSwitched = !lamp->lampSwitched;
    }
    co_await Seconds{timeToStartDestroyAffectedElements};
    co_await Seconds{delayBetweenShockwaveAndDestroy};
    DestroyAffectedElements();
}

Routine AbstractDestroyElementEffect::ReturnCallback() {
    co_await Seconds{destroyDuration};
    while (!AllElementsDestroyed || launching.IsRunning()) co_await NextFrame{};
    RaiseOnEffectEnd();
}

void AbstractDestroyElementEffect::RaiseOnEffectEnd() {
    ReleaseAffectedElements();
    UnlockAffectedElements();
    ClearAffectedElements();
    stabilityLock = nullptr;
    AbstractEffect::RaiseOnEffectEnd();
}

// ---- The effect's cells

void AbstractDestroyElementEffect::Affect(Match3BoardPiece* piece) {
    if (piece) AffectedElements.emplace_back(piece);
}

void AbstractDestroyElementEffect::TurnOnObjectives() {
    for (auto& element : AffectedElements)
        if (auto* piece = dynamic_cast<Match3BoardPiece*>(element.Get())) piece->TurnOnObjective();
}

// Cells that somebody else has claimed are hit as well, but stay with their owner.
void AbstractDestroyElementEffect::RetainAffectedElements() {
    if (BoardElement) held.Claim(*BoardElement, *this);
    for (auto& element : AffectedElements) held.Claim(*element, *this);
}

void AbstractDestroyElementEffect::LockAffectedElements() {
    if (!blockAffectedBoardPiecesUntilFinish) return;
    if (BoardElement) held.Lock(*BoardElement);
    for (auto& element : AffectedElements) held.Lock(*element);
}

void AbstractDestroyElementEffect::AddNeighbourFromLinks(const Elements& elements) {
    auto isIn = [](const Elements& list, const Match3BoardElement* element) {
        return std::ranges::any_of(list, [=](auto& each) { return each.Get() == element; });
    };
    for (auto& element : elements) {
        auto* piece = dynamic_cast<Match3BoardPiece*>(element.Get());
        for (int link = 0; piece && link < static_cast<int>(LinkType::Count); ++link) {
            auto* next = piece->Link(static_cast<LinkType>(link));
            if (next && next != BoardElement.Get() && !isIn(elements, next) && !isIn(NeigbourElements, next))
                NeigbourElements.emplace_back(next);
        }
    }
}

// ---- The destruction of its cells. Listeners may change the list of them, so it is walked by index.

void AbstractDestroyElementEffect::DestroyAffectedElements() {
    if (delayBetweenDestroyAffectedElements == 0) DestroyAffectedElementsImmediate();
    else StartRoutine(DestroyAffectedElementsDelayed());
}

void AbstractDestroyElementEffect::DestroyAffectedElementsImmediate() {
    for (std::size_t i = 0; i < AffectedElements.size(); ++i) DestroyEntry(AffectedElements, i);
    FinishDestruction();
}

Routine AbstractDestroyElementEffect::DestroyAffectedElementsDelayed() {
    for (std::size_t i = 0; i < AffectedElements.size(); ++i) {
        DestroyEntry(AffectedElements, i);
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }
    FinishDestruction();
}

// Whether the tile keeps the ground below it from the blast. One that survives the blast always does.
static bool Shields(const DefaultTile& tile) {
    return tile.health > 1 || tile.TileType == TileType::EXPANSIVE_TILE || tile.TileType == TileType::SPECIAL_BLOCKER;
}

void AbstractDestroyElementEffect::DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy,
                                                          bool useEffect) {
    auto* tile = TileOn(&element);
    auto* layered = dynamic_cast<LayeredBoardPiece*>(&element);
    if (layered && tile && Shields(*tile)) layered = nullptr;
    int layers = element.health;
    if (tile && !tile->isBeingDestroyed && !tile->sourceDestroy && !tile->owner && !tile->isTileCombining)
        tile->DestroyTile(this, forceDestroy || tile->TileType == TileType::MULTIBOARDPIECE_COLLECTIBLE_CONTAINER,
                          useEffect);
    bool hasLostLayer = element.health < layers;    // the cell has lost one with its tile: a hit never costs two
    if (layered && !hasLostLayer) layered->ElementIsAffectedByEffect();
}

void AbstractDestroyElementEffect::DestroyEntry(const Elements& list, std::size_t index) {
    if (index < list.size() && list[index] && !IsSpared(list[index])) DestroyAffectedElement(*list[index], false, true);
}

// ---- Blasts

void AbstractDestroyElementEffect::ShockwaveAffectedElement(Match3BoardElement& element, std::optional<float> offset) {
    auto* tile = TileOn(&element);
    if (tile && tile->view && BoardElement) tile->view->AffectedByShockwave(BoardElement->Host().Position(), offset);
}

void AbstractDestroyElementEffect::ShockwaveAffectedElementsImmediate() {
    for (auto& element : NeigbourElements)
        if (element) ShockwaveAffectedElement(*element);
}

Routine AbstractDestroyElementEffect::ShockwaveAffectedElementsDelayed() {
    for (std::size_t i = 0; i < NeigbourElements.size(); ++i) {
        if (!NeigbourElements[i]) continue;
        ShockwaveAffectedElement(*NeigbourElements[i]);
        co_await Seconds{delayBetweenShockwaveAffectedElements};
    }
}

// The shake may outlive the effect.
Routine AbstractDestroyElementEffect::ShakeBoard(float delay, float duration) {
    if (delay > 0) co_await Seconds{delay};
    auto* logic = Match3BoardGameLogic::IsInstanceValid() ? Match3BoardGameLogic::Instance() : nullptr;
    if (!logic || !logic->boardVisualContainer || std::exchange(logic->boardIsShaking, true)) co_return;
    ShakePosition(*logic->boardVisualContainer, {0.6f, 0.6f, 0}, duration, {.vibrato = 20})
        .Target(*logic)
        .OnKill([logic] { logic->boardIsShaking = false; });
}

}    // namespace game
