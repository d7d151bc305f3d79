#include "PlacingTilesInDebugState.h"

#include "engine/ui/Button.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"

namespace game {

// In the order of DebugType.
static constexpr std::pair<TileType, TileColorType> debugTiles[]{
    {TileType::NORMAL, TileColorType::Red},
    {TileType::NORMAL, TileColorType::Blue},
    {TileType::NORMAL, TileColorType::Yellow},
    {TileType::NORMAL, TileColorType::Green},
    {TileType::NORMAL, TileColorType::Pink},
    {TileType::SPECIAL_COLUMN, TileColorType::None},
    {TileType::SPECIAL_ROW, TileColorType::None},
    {TileType::SPECIAL_BOMB, TileColorType::None},
    {TileType::SPECIAL_AIRPLANE, TileColorType::None},
    {TileType::SPECIAL_BOMB_COLOR, TileColorType::None},
};

void GameFSM::GoToPlaceTilesState(SceneObject& tilesContainer, Button& placingTileDebugButton) {
    ChangeState(&placingTilesDebug,
                Parameters{{PlacingTilesInDebugState::tilesContainerKey, Ref(&tilesContainer)},
                           {PlacingTilesInDebugState::debugButtonKey, Ref(&placingTileDebugButton)}});
}

void PlacingTilesInDebugState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    tilesContainer = parameters.Get<Ref<SceneObject>>(tilesContainerKey);
    if (tilesContainer->IsActive()) return ChangeToPreviousState();
    tilesContainer->Active(true);

    auto leave = [this] { ChangeToPreviousState(); };
    listening += parameters.Get<Ref<Button>>(debugButtonKey)->AddListener(leave);
    listening += Logic().OnWinPending.Subscribe(leave);
    listening += Logic().OnLosePending.Subscribe(leave);
    listening += TileDebugType::OnTileTapped.Subscribe(this, &PlacingTilesInDebugState::Replace);
    listening += GameFsm().tilePlayerInput->Host().Need<TapRecognizer>().OnGesture.Subscribe([](const TapGesture& tap) {
        if (auto* tile = tap.selection ? tap.selection->Find<DefaultTile>() : nullptr)
            TileDebugType::FireTileTapped(*tile);
    });

    auto types = tilesContainer->FindAllBelow<TileDebugType>();
    auto buttons = tilesContainer->FindAllBelow<Button>();
    tileDebugTypes.assign(types.begin(), types.end());
    for (std::size_t i = 0; i < std::min(types.size(), buttons.size()); ++i)
        listening += buttons[i]->AddListener([this, i] { Choose(i); });
    Choose(0);
}

void PlacingTilesInDebugState::Exit(FSMState* nextState) {
    tilesContainer->Active(false);
    BaseGameState::Exit(nextState);
}

void PlacingTilesInDebugState::Choose(std::size_t index) {
    auto& chosen = tileDebugTypes.at(index);
    for (auto& type : tileDebugTypes) type->selected->Active(type == chosen);
    tileDebugTypeSelected = chosen->debugTypeOfTile;
}

bool PlacingTilesInDebugState::CanBeReplaced(const DefaultTile& tile) {
    return !tile.isBeingDestroyed && !tile.isTileSwitching && !tile.isTileCombining && !tile.IsMoving();
}

void PlacingTilesInDebugState::Replace(DefaultTile& tile) {
    auto* piece = tile.BoardPiece();
    if (!piece || !CanBeReplaced(tile)) return;
    auto [type, color] = debugTiles[static_cast<std::size_t>(tileDebugTypeSelected)];
    auto* made = piece->Board->Provider->GetTile(type, color);
    if (!made)
        return LogWarning(Format("[PlacingTilesInDebugState] This level has no {0}", NameOf(tileDebugTypeSelected)));
    piece->BoardRenderer->AttachTileToBoardAt(*piece, made);
    TileDebugType::FireTileChanged(tile, *made);
    tile.Host().DestroyNow();
}

}    // namespace game
