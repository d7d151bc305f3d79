#include "FirstLevelReporter.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/MatchRuleComboBase.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/presentation/hud/GameHUD.h"
#include "services/analytics/AnalyticsService.h"
#include "services/session/GameSessionData.h"

namespace game {

static constexpr int reportedLevel = 1;

static std::string PlaceOf(const Match3BoardPiece* cell) {
    return cell ? Format("{0}_{1}", cell->boardPosition.Col, cell->boardPosition.Row) : "outside";
}

static const Match3BoardPiece* CellOf(const SceneObject* touched) {
    if (!touched) return nullptr;
    auto* tile = touched->Find<DefaultTile>();
    return tile ? tile->BoardPiece() : touched->Find<Match3BoardPiece>();
}

// What the goal asks for, and how much of it is done.
static std::string StandingOf(const AbstractWinCondition* goal) {
    if (auto* layers = dynamic_cast<const BH_RemoveBorderLayerCondition*>(goal))
        return Format("{0}_{1}", layers->MinBorderLayer, layers->TotalBorderLayerDiscovered);
    if (auto* tiles = dynamic_cast<const DestroyTileWinCondition*>(goal))
        return Format("{0}_{1}", tiles->MinTiles, tiles->CurrentTiles);
    return "0_0";
}

void FirstLevelReporter::OnEnable() {
    starts = Match3BoardGameLogic::OnStartGame.Subscribe(this, &FirstLevelReporter::HandleOnStartGame);
}

void FirstLevelReporter::OnDisable() {
    starts = {};
    play = {};
}

void FirstLevelReporter::HandleOnStartGame() {
    auto& logic = *Match3BoardGameLogic::Instance();
    play = {};
    if (GameSessionData::Find()->CurrentLevel != reportedLevel || logic.IsEndlessMode()) return;

    startTime = The<Clock>().Now();
    play += gameFSM->tilePlayerInput->Host().Need<TapRecognizer>().OnGesture.Subscribe(
        [this](const TapGesture& tap) { Report("tap", PlaceOf(CellOf(tap.selection))); });
    play += gameFSM->gameHUD->OnShowSettings.Subscribe([this] { Report("settings", PlaceOf(nullptr)); });
    play += MatchRuleBase::OnMatchRuleRaised.Subscribe([this](MatchRuleBase& rule, const TileList& tiles) {
        if (tiles.empty() || !tiles.front()) return;
        Report(dynamic_cast<MatchRuleComboBase*>(&rule) ? "match_trigger" : "match_simple",
               PlaceOf(tiles.front()->BoardPiece()));
    });
    play += logic.OnWinPending.Subscribe([this] { play.Disconnect(); });    // the party is none of the player's doing
}

void FirstLevelReporter::Report(const std::string& action, const std::string& place) const {
    Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::LevelBehaviour(
        Format("campaign_{0}", reportedLevel), action, place, static_cast<int>(The<Clock>().Now() - startTime),
        StandingOf(Match3BoardGameLogic::Instance()->CurrentWinCondition())));
}

}    // namespace game
