#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <map>
#include <vector>

// For those who make the yard; no player meets them.
namespace game {

// Lets the camera's bounds be switched off, and on again.
class GardenCameraController : public Component {
public:
    Ref<Component> cameraCollider;

    void ChangeStatusCameraCollider() { cameraCollider->Enabled(!cameraCollider->IsEnabled()); }
};

// Slides tilted details along their own z axis until they touch the ground. Those that aren't tilted stay.
class GrassDetailsOnFloorPlacer : public Component {
public:
    void PlaceOnFloor();    // this object's grandchildren, at once
    void AdvanceUnits();    // this object itself, within two seconds
};

// Lays out ground from square tiles.
class TileMapYardGenerator : public Component {
public:
    using Coordinate = std::pair<int, int>;    // x and z
    using Replacements = std::map<Coordinate, Ref<SceneObject>>;
    struct ExclusionTileNode {
        Ref<SceneObject> substituteTile;
        std::vector<Coordinate> positions;
    };

    Coordinate dimensions;
    Vector3 origin;
    bool usingParentReferencePosition = false;
    float tileSize = 1;
    Ref<SceneObject> yardParent, baseTile;
    std::vector<ExclusionTileNode> replacementTiles;

    void GenerateTileMapYard();    // makes nothing when a position is listed twice
    void RemoveTileMapYard();
    SceneObject& GetSpawnTile(Coordinate place, const Replacements& replacements) const;
};

}    // namespace game
