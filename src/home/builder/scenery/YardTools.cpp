#include "YardTools.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"

namespace game {

static Vector3 WayToFloor(const SceneObject& detail) {
    float slope = std::sin(Radians(detail.LocalRotation().Angles().x));
    if (std::abs(slope) < 1e-3f) return {};
    return detail.WorldRotation() * Vector3{0, 0, detail.Position().y / slope};
}

void GrassDetailsOnFloorPlacer::PlaceOnFloor() {
    for (auto& group : Host().Children())
        for (auto& detail : group->Children()) detail->Position(detail->Position() + WayToFloor(*detail));
}

void GrassDetailsOnFloorPlacer::AdvanceUnits() { MoveLocal(Host(), Host().LocalPosition() + WayToFloor(Host()), 2); }

void TileMapYardGenerator::GenerateTileMapYard() {
    auto [columns, rows] = dimensions;
    LogInfo(Format("Generating Yard with dimensions : {0} x {1}", columns, rows));
    Replacements replacements;
    for (auto& node : replacementTiles)
        for (auto place : node.positions)
            if (!replacements.emplace(place, node.substituteTile).second)
                return LogError(Format("[TileMapYardGenerator] ({0},{1}) is listed twice", place.first, place.second));

    for (int x = 0; x < columns; ++x)
        for (int z = 0; z < rows; ++z) {
            Vector3 position = origin + Vector3{tileSize * x, 0, tileSize * z};
            if (usingParentReferencePosition && yardParent) position = yardParent->ToWorld().Point(position);
            auto& original = GetSpawnTile({x, z}, replacements);
            auto& tile = Copy(original, position, yardParent.Get());
            tile.WorldRotation({});
            tile.name = Format("({0},{1})[{2}]", x, z, original.name);
        }
}

SceneObject& TileMapYardGenerator::GetSpawnTile(Coordinate place, const Replacements& replacements) const {
    auto found = replacements.find(place);
    return *(found == replacements.end() ? baseTile : found->second);
}

void TileMapYardGenerator::RemoveTileMapYard() { yardParent->DestroyChildrenNow(); }

}    // namespace game
