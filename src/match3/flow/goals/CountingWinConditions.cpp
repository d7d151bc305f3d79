#include "CountingWinConditions.h"

#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// ---- Chains

int BH_ChainedTileWinCondition::GainOfHit(const Match3BoardElement& element) const {
    auto* tile = dynamic_cast<const DefaultTile*>(&element);
    return tile && NameOf(tile->TileType).contains("LAYERED_CHAIN");
}

void BH_ChainedTileWinCondition::HandleOnTileDestroyed(Match3BoardElement& element) {
    if (!GainOfHit(element)) return;
    ++CurrentTiles;
    CheckWin();
}

std::string BH_ChainedTileWinCondition::GetWinCondTypeDescription() { return Format("Lamp Tiles {0}", MinTiles); }

// ---- Lamps

void BH_LampTileWinCondition::OnEnable() {
    AbstractWinCondition::OnEnable();
    lamps = BH_LampTile::OnLampSwitched.Subscribe(this, &BH_LampTileWinCondition::OnLampSwitchedHandler);
}

void BH_LampTileWinCondition::OnDisable() {
    AbstractWinCondition::OnDisable();
    lamps.Disconnect();
}

static std::vector<DefaultTile*> TilesInPlay() {
    auto* board = Match3BoardGameLogic::CurrentBoard();
    auto tiles = board ? MosraUtils::GetTiles(board->GetAllPieces(false)) : MosraUtils::Tiles();
    std::erase(tiles, nullptr);
    return tiles;
}

void BH_LampTileWinCondition::InitComponent() {
    if (IsOnBoardInPlay())
        CurrentTiles = static_cast<int>(std::ranges::count(TilesInPlay(), TileType::LAMP_ON, &DefaultTile::TileType));
}

void BH_LampTileWinCondition::OnLampSwitchedHandler(BH_LampTile&, bool isOn) {
    CurrentTiles += isOn ? 1 : -1;
    CheckWin();
}

bool BH_LampTileWinCondition::Check() {
    isCompleted = GetRemainingTiles() == 0;
    if (isCompleted)
        for (auto* tile : TilesInPlay())
            if (auto* lamp = dynamic_cast<BH_LampTile*>(tile); lamp && lamp->isOn) lamp->lampIsLocked = true;
    return isCompleted;
}

int BH_LampTileWinCondition::GainOfHit(const Match3BoardElement& element) const {
    auto* lamp = dynamic_cast<const BH_LampTile*>(&element);
    return !lamp || lamp->lampIsLocked ? 0 : lamp->isOn ? -1 : 1;
}

std::string BH_LampTileWinCondition::GetWinCondTypeDescription() { return Format("Lamp Tiles {0}", MinTiles); }

Match3BoardElement* BH_LampTileWinCondition::GetConditionBoardElement() {
    if (cachedTile) return cachedTile.Get();
    auto* provider = Provider();
    cachedTile = provider ? provider->GetTile(TileType::LAMP_ON, TileColorType::None) : nullptr;
    if (cachedTile) KeepSample(*cachedTile, "TileWinCondition");
    else LogError("Error trying instantiate Condition Tile");
    return cachedTile.Get();
}

// ---- Layers of the ground

void BH_RemoveBorderLayerCondition::OnEnable() {
    AbstractWinCondition::OnEnable();
    layers = LayeredBoardPiece::OnBoardPieceLayerDestroyed.Subscribe(
        this, &BH_RemoveBorderLayerCondition::OnBoardPieceLayerDestroyedHandler);
}

void BH_RemoveBorderLayerCondition::OnDisable() {
    AbstractWinCondition::OnDisable();
    layers.Disconnect();
}

void BH_RemoveBorderLayerCondition::OnBoardPieceLayerDestroyedHandler(LayeredBoardPiece&, int health) {
    if (health != 1) return;
    ++TotalBorderLayerDiscovered;
    CheckWin();
}

int BH_RemoveBorderLayerCondition::GainOfHit(const Match3BoardElement& element) const {
    return dynamic_cast<const LayeredBoardPiece*>(&element) && element.health > 1;
}

bool BH_RemoveBorderLayerCondition::Check() {
    bool isMet = GetRemaining() == 0;
    isCompleted |= isMet;
    return isMet;
}

Match3BoardElement* BH_RemoveBorderLayerCondition::GetConditionBoardElement() {
    if (cachedBoardPiece) return cachedBoardPiece.Get();
    auto* provider = Provider();
    cachedBoardPiece = provider ? provider->GetBoardPiece(BoardPieceType::LAYER) : nullptr;
    if (cachedBoardPiece) KeepSample(*cachedBoardPiece, "BoardPieceWinCondition");
    else LogError("Error trying instantiate Condition Board Piece");
    return cachedBoardPiece.Get();
}

Match3BoardElement* BH_RemoveBorderLayerCondition::GetRandomElementTarget() {
    std::vector<Match3BoardPiece*> plain, underSpecials;
    for (auto* piece : GetFreePieces()) {
        auto* layered = dynamic_cast<LayeredBoardPiece*>(piece);
        if (!layered || layered->health <= 0) continue;
        bool isSpecial = dynamic_cast<DestructibleComboTile*>(piece->Tile());
        (isSpecial ? underSpecials : plain).push_back(piece);
    }
    return MosraUtils::GetRandomElement(plain.empty() ? underSpecials : plain);
}

}    // namespace game
