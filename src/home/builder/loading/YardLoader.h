#pragma once

#include "data/GridPosition.h"
#include "engine/scene/Component.h"

#include <memory>

namespace game {

class BuilderController;
class GridZoneController;
class NavMeshController;
class NewCircuitController;
class PlacementGrid;
struct ProductBrought;

// Builds the yard from the savegame: zones and grids, products, circuits, the dogs' ways, and then the dogs. A product
// whose place is taken gets another, on its grid or a later one; one that finds no room is sold.
class YardLoader : public Object {
public:
    YardLoader(BuilderController& builder, NavMeshController& navMesh, GridZoneController* zones,
               NewCircuitController& circuits);

    void Load(bool cleanYard);    // first removes the objects of an earlier load, and with `cleanYard` its dogs

    // False when the product has found no room. True when it stands, or when there is nothing to place.
    bool AddElementToYard(const std::shared_ptr<ProductBrought>& record, int gridId, bool getRandomPlacement);
    static bool StillHaveGridsToCheck(int gridId, int gridCount) { return gridId <= gridCount; }

    // These tell `DogsController` when to remove the dogs and when to load them.
    Event<> OnRemoveAllDogs;
    Event<> OnContinueLoadingDogsStuff;    // there is ground to walk on

private:
    void PlaceProducts();
    void Reorganize(const std::vector<std::shared_ptr<ProductBrought>>& records);
    bool FindAnotherPlace(const std::shared_ptr<ProductBrought>& record);
    bool CanWaitForItsZone(const ProductBrought& record, const PlacementGrid& grid, GridCell footprint) const;

    Ref<BuilderController> builderController;
    Ref<NavMeshController> navMeshController;
    Ref<GridZoneController> gridZoneController;
    Ref<NewCircuitController> circuitController;
};

// Holds a scene's yard loader. It loads the yard before the scene's first frame, unless the home flow does that itself.
class YardLoading : public Component {
public:
    explicit YardLoading(YardLoader loader) : loader(std::move(loader)) {}

    void OnStart() override {
        if (loadsAtStart) loader.Load(true);
    }

    YardLoader loader;
    bool loadsAtStart = true;
};

}    // namespace game
