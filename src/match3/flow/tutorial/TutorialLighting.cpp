#include "TutorialLighting.h"

#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3ElementBorder.h"
#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

constexpr int litOrder = 2, dimmedOrder = -1;

static void ForEachPiece(const BoardData::Action& action) {
    if (auto* board = Match3BoardGameLogic::CurrentBoard()) board->ApplyActionToAll(action, false);
}

// ---- Light

void TutorialLighting::LightsOnTile(DefaultTile& tile) {
    LogInfo(Format("INGAME TILE {0} Lighted On", tile.BoardPiece()->boardPosition.ToString()));
    ChangeSortingOrder(tile, litOrder, SortingLayer(UILayerName));
    ChangeSortingOrder(GetBorder(tile), litOrder, SortingLayer(UILayerName));
    MoveToFront(tile);
    LiftLayers(tile);
}

void TutorialLighting::LightsOffTile(DefaultTile& tile) {
    RestoreSortingOrder(tile);    // with its layers
    ChangeSortingOrder(tile, dimmedOrder, SortingLayer(tileLayerName));
    RestoreSortingOrder(GetBorder(tile));
    MoveToBack(tile.Id());
}

void TutorialLighting::LiftLayers(DefaultTile& tile) {
    auto* layered = dynamic_cast<BH_LayeredTile*>(&tile);
    if (!layered) return;
    Record(previousSortingOrders, tile);
    if (tile.TileType == TileType::LAYERED_FOOD_TILE) layered->UpdateIceSortingOrder();
    else layered->UpdateChainSortingOrder();
}

void TutorialLighting::LightsOffTilesExcept(const Pieces& pieces) {
    ForEachPiece([&](Match3BoardPiece& piece) {
        if (!piece.Tile()) return;
        if (std::ranges::count(pieces, &piece) > 0) LightsOnTile(*piece.Tile());
        else LightsOffTile(*piece.Tile());
    });
}

// Goes through what was changed, and not through the board: a tile may have left its cell by now.
void TutorialLighting::LightOnAllTiles() {
    for (auto* sortings : {&previousSortingOrders, &previousBorderSortingOrders})
        while (!sortings->empty()) Restore(*sortings, sortings->begin()->first);
    while (!previousChildPosition.empty()) MoveToBack(previousChildPosition.begin()->first);
}

// ---- The order of drawing

void TutorialLighting::Record(Sortings& sortings, Component& owner) {
    auto [record, isFirst] = sortings.try_emplace(owner.Id());
    if (!isFirst) return;
    for (auto* sprite : owner.Host().FindAllBelow<SpriteRenderer>(Include::All))
        record->second.push_back({sprite, sprite->sortingOrder, sprite->sortingLayer});
}

void TutorialLighting::Restore(Sortings& sortings, std::uint64_t owner) {
    auto record = sortings.extract(owner);
    if (!record) return;
    for (auto& [component, sortingOrder, layer] : record.mapped())
        if (component) {
            component->sortingOrder = sortingOrder;
            component->sortingLayer = layer;
        }
}

void TutorialLighting::ChangeSortingOrder(DefaultTile& tile, int order, SortingLayer layer) {
    auto* sprite = tile.Host().FindBelow<SpriteRenderer>();
    if (!sprite) return;
    Record(previousSortingOrders, tile);
    sprite->sortingOrder = order;
    sprite->sortingLayer = layer;
}

void TutorialLighting::ChangeSortingOrder(Match3ElementBorder* border, int order, SortingLayer layer) {
    if (!border) return;
    if (!previousBorderSortingOrders.contains(border->Id()))
        LogInfo(Format("[ChangeSortingOrder] Adding {0}", border->boardPiece->boardPosition.ToString()));
    Record(previousBorderSortingOrders, *border);
    for (auto* sprite : border->Host().FindAllBelow<SpriteRenderer>()) {
        sprite->sortingOrder = order;
        sprite->sortingLayer = layer;
    }
}

void TutorialLighting::RestoreSortingOrder(DefaultTile& tile) { Restore(previousSortingOrders, tile.Id()); }
void TutorialLighting::RestoreSortingOrder(Match3ElementBorder* border) {
    if (border) Restore(previousBorderSortingOrders, border->Id());
}

Match3ElementBorder* TutorialLighting::GetBorder(const DefaultTile& tile) {
    if (borders.empty())
        for (auto* border : The<Scenes>().FindAll<BH_Match3ElementBoderNoneFilled>()) borders.emplace_back(border);
    auto found = std::ranges::find_if(
        borders, [&](auto& border) { return border && border->boardPiece.Get() == tile.BoardPiece(); });
    return found == borders.end() ? nullptr : found->Get();
}

// ---- Depth

static void SetDepth(SceneObject& view, float z) { view.Position({view.Position().x, view.Position().y, z}); }

void TutorialLighting::MoveToFront(DefaultTile& tile) {
    if (tile.Host().Children().empty()) return;
    auto& view = *tile.Host().Children().front();
    if (previousChildPosition.emplace(tile.Id(), LiftedView{&view, view.Position().z}).second)
        SetDepth(view, positionZ);
}

void TutorialLighting::MoveToBack(std::uint64_t tile) {
    auto record = previousChildPosition.extract(tile);
    if (record && record.mapped().view) SetDepth(*record.mapped().view, record.mapped().z);
}

// ---- Which tiles the player may touch

void TutorialLighting::BlockMovementOfTile(Match3BoardPiece& piece) {
    if (piece.Tile()) piece.Tile()->IsBlockedFromTutorial = true;
}

void TutorialLighting::AllowMovementOfTile(Match3BoardPiece& piece) {
    if (piece.Tile()) piece.Tile()->IsBlockedFromTutorial = false;
}

void TutorialLighting::DisableTilesColliderExcept(const Pieces& pieces) {
    ForEachPiece(BlockMovementOfTile);
    for (auto* piece : pieces)
        if (piece) AllowMovementOfTile(*piece);
}

void TutorialLighting::AllowMovementOfTiles() { ForEachPiece(AllowMovementOfTile); }

}    // namespace game
