#include "BH_TileCollectorWinConditionFX.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/ui/Image.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/TileImageSet.h"
#include "match3/board/tiles/BH_MultiBoardPieceLayeredTile.h"
#include "match3/board/View.h"
#include "match3/engine/matches/MatchRuleComboBase.h"
#include "match3/flow/briefing/AbstractWinConditionHUD.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/fx/BH_TileWinConditionFX.h"

namespace game {

using Collector = BH_TileCollectorWinConditionFX;

void Collector::OnEnable() {
    board += MatchRuleBase::OnMatchRuleRaised.Subscribe(this, &Collector::HandleOnMatchRuleRaised);
    board += Match3BoardElement::OnAnyElementPreDestroyed.Subscribe(this, &Collector::HandleOnAnyElementPreDestroyed);
}

void Collector::Clear() {
    for (auto& traveller : std::exchange(tileCollectFXList, {}))
        if (traveller) traveller->Destroy();
}

// ---- Which tiles fly

// What spreading ground covers isn't collected, and a tile over several cells counts once.
static bool IsCollected(const DefaultTile& tile) {
    auto* part = dynamic_cast<const BH_MultiBoardPieceLayeredTile*>(&tile);
    return !tile.IsCoveredByGround() && (!part || part->isTileMaster);
}

AbstractWinConditionHUD* Collector::ItemFor(const DefaultTile* tile) const {
    auto* goals = Host().Find<WinConditionController>();
    auto* current = Match3BoardGameLogic::CurrentBoard();
    if (!goals || !current || !current->WinCondition() || current->WinCondition()->IsPaused()) return nullptr;
    if (!tile || !tile->view || !IsCollected(*tile)) return nullptr;
    for (auto& item : goals->WinConditionsHUD()) {
        auto* goal = item ? dynamic_cast<DestroyTileWinCondition*>(item->winCondition.Get()) : nullptr;
        if (goal && goal->IsCorrectTile(tile) && !item->isCompleted) return item.Get();
    }
    return nullptr;
}

void Collector::HandleOnMatchRuleRaised(MatchRuleBase& rule, const TileList& tiles) {
    if (!dynamic_cast<MatchRuleComboBase*>(&rule)) return;
    auto wanted = tiles;
    std::erase_if(wanted, [this](auto& tile) { return !CanSpawnTile(tile.Get()); });
    if (!wanted.empty()) comboMatchTileList.push_back({std::move(wanted)});
}

void Collector::HandleOnAnyElementPreDestroyed(Match3BoardElement& element) {
    auto* tile = dynamic_cast<DefaultTile*>(&element);
    if (!tile) return;
    ComboMatchTiles* combo = nullptr;
    for (auto& group : comboMatchTileList) {
        if (!combo && std::ranges::count(group.Tiles, tile, [](auto& one) { return one.Get(); })) combo = &group;
        std::erase_if(group.Tiles, [=](auto& one) { return !one || one.Get() == tile; });
    }
    if (auto* item = ItemFor(tile)) Send(*tile, *item, combo);
    std::erase_if(comboMatchTileList, [](auto& group) { return group.Tiles.empty(); });
}

// ---- The flight

// The place over the board where its camera sees the icon: the icon's canvas may have a world of its own.
static Vector3 PlaceOverBoard(const Image& icon) {
    auto* canvas = icon.Host().FindAbove<Canvas>();
    auto place = icon.Host().Position();
    if (auto* camera = canvas ? Camera::Main() : nullptr) place = camera->WorldPoint(canvas->ToScreen(place));
    return {place.x, place.y, 0};
}

void Collector::Send(const DefaultTile& tile, const AbstractWinConditionHUD& item, ComboMatchTiles* combo) {
    SceneObject* pattern = genericTileCollectFX;
    if (!pattern || !item.icon) return;
    if (tile.TileType == TileType::NORMAL) tile.view->animator = nullptr;    // only the traveller is to be animated
    auto start = tile.view->Host().Position();
    auto& traveller = Copy(*pattern, {start.x, start.y, 0}).Need<BH_TileWinConditionFX>();
    traveller.SetTileTypeColor(item.tileType, item.tileColor);
    traveller.targetPosition = PlaceOverBoard(*item.icon);
    auto* picture = tileImageSet->GetTileImage(tile.TileType, tile.color);
    traveller.image = picture ? static_cast<const Sprite*>(picture->image) : item.icon->sprite;
    std::erase_if(tileCollectFXList, [](auto& earlier) { return !earlier; });
    if (combo) {
        traveller.delaySpawn = std::exchange(combo->InitDelayComboMatch, combo->InitDelayComboMatch + delayComboMatch);
        PostSound("TileGoalSpawn");
    } else {    // a hit jar gives two cookies at once, which would look like one
        auto isAhead = [&](auto& earlier) { return earlier->Position() == traveller.Host().Position(); };
        traveller.delaySpawn = delayComboMatch * static_cast<float>(std::ranges::count_if(tileCollectFXList, isAhead));
    }
    tileCollectFXList.emplace_back(&traveller.Host());
    traveller.Spawn(combo ? "collectFromCombo" : "collectFromNormal");
}

}    // namespace game
