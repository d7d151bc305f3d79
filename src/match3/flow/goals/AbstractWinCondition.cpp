#include "AbstractWinCondition.h"

#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/ChildObjects.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/briefing/BriefingController.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// ---- Counting

void AbstractWinCondition::OnEnable() {
    auto* briefing = The<Scenes>().FindFirst<BriefingController>();
    if (!briefing || briefing->IsOver()) Enable();
    else counting = briefing->OnBriefingCanvasFinished.Subscribe(this, &AbstractWinCondition::Enable);
}

void AbstractWinCondition::Enable() {
    if (!Host().FindAbove<CombinedWinCondition>()) isCombined = false;
    counting = Match3BoardElement::OnAnyElementDestroyed.Subscribe(
        [this](Match3BoardElement& element) { HandleOnTileDestroyed(element); });
}

// ---- Reporting the win

void AbstractWinCondition::CheckWin() {
    OnConditionUpdated.Raise(*this);
    if (!Check() || isCombined || isOptional || paused || reporting.IsRunning()) return;
    reporting = StartRoutine(ReportWhenStable());
}

Routine AbstractWinCondition::ReportWhenStable() {
    while (!Match3BoardGameLogic::IsBoardStable()) co_await NextFrame{};
    if (paused) co_return;
    RaiseOnWinChecked();
    Pause(true);
}

// ---- What the goal is about

std::string AbstractWinCondition::GetCurrentStatusString() {
    return Format("{0}: {1}", GetWinCondTypeDescription(), GetObjectivesLeft());
}

std::string AbstractWinCondition::GetWinCondTypeDescription() {
    if (typeDescription.empty()) LogError("[AbstractWinCondition] Type description is empty");
    return typeDescription;
}

std::vector<TileColorType> AbstractWinCondition::GetWinConditionColors() {
    std::vector<TileColorType> colors;
    for (auto* element : GetConditionTiles())
        if (auto* tile = dynamic_cast<DefaultTile*>(element)) colors.push_back(tile->color);
    return colors;
}

bool AbstractWinCondition::IsOnBoardInPlay() const {
    auto* board = Host().FindAbove<BoardData>();
    return board && board == Match3BoardGameLogic::CurrentBoard();
}

BoardDataProvider* AbstractWinCondition::Provider() const {
    if (auto* provider = Host().FindAbove<BoardDataProvider>()) return provider;
    auto* board = Match3BoardGameLogic::CurrentBoard();
    return board ? board->Provider.Get() : nullptr;
}

void AbstractWinCondition::KeepSample(Match3BoardElement& made, std::string name) {
    auto& object = made.Host();
    object.name = std::move(name);
    object.Parent(&Host());
    object.Active(false);
    Host().Position({});
    object.LocalPosition({1000, 1000, 1000});
}

std::vector<Match3BoardPiece*> AbstractWinCondition::GetFreePieces() {
    std::vector<Match3BoardPiece*> free;
    if (auto* board = Match3BoardGameLogic::CurrentBoard())
        for (auto* piece : board->GetAllPieces(false)) {
            auto* tile = piece->Tile();
            if (tile && !tile->sourceDestroy && !tile->owner && !piece->owner) free.push_back(piece);
        }
    return free;
}

void AbstractWinCondition::InitWith(const AbstractWinCondition* other) {
    if (!other) return;
    winConditionsSet = other->winConditionsSet;
    paused = other->paused;
    isCombined = other->isCombined;
    isOptional = other->isOptional;
    TakeOverChildren(other->Host(), Host());
}

}    // namespace game
