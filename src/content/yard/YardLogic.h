#pragma once

#include "data/GridPosition.h"
#include "data/YardTypes.h"
#include "engine/base/Math.h"

#include <vector>

namespace engine {
class Camera;
class SceneObject;
}    // namespace engine

// All that a yard works with, as the game has tuned it. It lacks what is seen: ground, scenery, shadows, and the models
// of the lockers.
//
//     auto yard = AddYardLogic(scene.Add("Yard"), camera);
//     auto& terrain = AddTerrain(yard, 1, {0, 0, 0}, {30, 30});
//     auto& zone = AddZone(terrain, AreaName::Training, {{{0, 18}, {30, 12}}});
//     AddLocker(zone, {15, 0, 24}).Add<MeshRenderer>().mesh = padlock;
namespace game {

class BuilderController;
class BuilderInputController;
class GridZoneController;
class NavMeshController;
class NewCircuitController;
class YardLoading;
class YardTerrain;
class ZoneResortView;

struct YardLogic {
    BuilderController& builder;
    BuilderInputController& input;
    NewCircuitController& circuits;
    GridZoneController& zones;
    NavMeshController& navigation;
    YardLoading& loading;
    SceneObject& container;    // holds the terrains, and the surface that takes every NavMeshGround below it
};

// The root has to stay at the world's origin.
YardLogic AddYardLogic(SceneObject& root, Camera& camera);

// A grid whose cell {0, 0} begins at the corner. Grids must not overlap.
YardTerrain& AddTerrain(const YardLogic& yard, int gridId, Vector3 corner, GridCell cells);

struct CellBlock {
    GridCell anchor, size;
};

// Dogs walk on the zone's cells once it is open. Until then every obstacle below the zone's object blocks them, and
// afterwards none does.
ZoneResortView& AddZone(YardTerrain& terrain, AreaName areaName, const std::vector<CellBlock>& blocks);

// Cells on which nothing can be built, since scenery stands there.
void ExcludeCells(YardTerrain& terrain, CellBlock block);

// A locker of about this size stands on that point of the world. Its model goes on or below the returned object, which
// shakes, swells and bursts.
SceneObject& AddLocker(ZoneResortView& zone, Vector3 position, Vector3 size = {2, 3, 2});

// The templates of a grid's tiles, of the dust of a new object, and of the hint to tap a locker.
void RegisterYardLogic();

}    // namespace game
