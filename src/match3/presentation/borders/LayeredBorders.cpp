#include "LayeredBorders.h"

#include "engine/base/Enumeration.h"
#include "engine/base/Strings.h"
#include "match3/board/BH_LayeredBoardPiece.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

static constexpr float borderTopRotation = 180, borderLeftRotation = -90, borderRightRotation = 90,
                       borderBottomRotation = 0;

void LayeredBorders::OnCreate() {
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &LayeredBorders::TakeBoard));
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData& board) {
        if (&board != boardData.Get()) TakeBoard();
    }));
}

void LayeredBorders::TakeBoard() {
    if (layeredBordersParent) layeredBordersParent->Destroy();
    layerCached.clear();
    boardData = Match3BoardGameLogic::CurrentBoard();
    if (!boardData) return;
    layeredBordersParent = &boardData->BoardRenderer()->Host().AddChild(parentName);
    Rebuild();
}

void LayeredBorders::Rebuild() {
    if (!boardData) return;
    Joints joints;
    for (auto* piece : boardData->GetAllPieces(true))
        if (!piece->IsEmpty() && IsCentre(*piece)) CheckBoardPiecesCombinations(*piece, joints);
    SpawnLayeredBorders(joints);
}

// Neighbours are those in the grid: the link downwards may lead over a hole or through a portal.
void LayeredBorders::CheckBoardPiecesCombinations(const Match3BoardPiece& piece, Joints& joints) const {
    auto joins = [&](LinkType way) {
        return piece.ImmediateNeighbor(way) && IsNeighbour(*piece.ImmediateNeighbor(way));
    };
    auto put = [&](int down, int across, bool isCrossing, float zRotation) {
        auto& layout = *piece.BoardRenderer;
        Vector3 corner{layout.horizontalTileDistance * (across ? 0.5f : -0.5f),
                       layout.verticalTileDistance * (down ? -0.5f : 0.5f), 0};
        Joint joint{isCrossing, zRotation, piece.Host().Position() + corner};
        auto [entry, isNew] =
            joints.try_emplace({piece.boardPosition.Row + down, piece.boardPosition.Col + across}, joint);
        if (isCrossing) entry->second = joint;
        else if (!isNew) entry->second.isCrossing = true;    // two ends meet
    };
    bool right = joins(LinkType::Right), below = joins(LinkType::Bottom);
    if (!right && !below) return;
    if (right) put(0, 1, false, borderTopRotation);
    if (below) put(1, 0, false, borderLeftRotation);
    if ((right && below) || joins(LinkType::BottomRight)) put(1, 1, true, 0);
    else put(1, 1, false, right ? borderBottomRotation : borderRightRotation);
}

void LayeredBorders::SpawnLayeredBorders(const Joints& joints) {
    std::erase_if(layerCached, [&](auto& cached) {
        auto& [junction, overlay] = cached;
        if (auto joint = joints.find(junction); joint != joints.end() && joint->second.isCrossing == overlay.isCrossing)
            return false;
        if (overlay.object) overlay.object->Destroy();
        return true;
    });
    for (auto& [junction, joint] : joints) {
        SceneObject* pattern = joint.isCrossing ? crossing : endPiece;
        if (!pattern) continue;
        auto& overlay = layerCached[junction];
        if (!overlay.object) {
            overlay = {joint.isCrossing, &Copy(*pattern, joint.position, layeredBordersParent.Get())};
            overlay.object->name += Format("[{0},{1}]", junction.first, junction.second);
        }
        overlay.object->LocalRotation(Rotation::AboutZ(joint.zRotation));
    }
}

SceneObject* LayeredBorders::OverlayAt(int row, int column) const {
    auto found = layerCached.find({row, column});
    return found == layerCached.end() ? nullptr : found->second.object.Get();
}

// ---- Cells

void BH_BordersLayeredBoardPieces::OnEnable() {
    layers = LayeredBoardPiece::OnBoardPieceLayerDestroyed.Subscribe([this](LayeredBoardPiece&, int) { Rebuild(); });
}

bool BH_BordersLayeredBoardPieces::IsCentre(const Match3BoardPiece& piece) const {
    return dynamic_cast<const BH_LayeredBoardPiece*>(&piece) && piece.health >= 2;
}

// ---- Tiles

void BH_BordersLayeredTiles::OnCreate() {
    LayeredBorders::OnCreate();
    if (tilelayeredType.empty()) LogError("TileLayeredType can not be EMPTY!!");
    // Rebuilds a moment later: until the empty cover has left its cell, it still counts as a neighbour.
    Keep(BH_LayeredTile::OnLayeredTileLiberated.Subscribe([this](BH_LayeredTile& tile) {
        if (NameOf(tile.TileType).contains(tilelayeredType)) CallLater(0, [this] { Rebuild(); });
    }));
}

bool BH_BordersLayeredTiles::IsNeighbour(const Match3BoardPiece& piece) const {
    return piece.Tile() && NameOf(piece.Tile()->TileType).contains(tilelayeredType);
}

bool BH_BordersLayeredTiles::IsCentre(const Match3BoardPiece& piece) const {
    return IsNeighbour(piece) && piece.Tile()->health >= 2;
}

}    // namespace game
