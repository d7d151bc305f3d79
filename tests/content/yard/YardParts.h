#pragma once

#include "app/overlay/LoadingFXController.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/builder/grid/PlacementGrid.h"
#include "home/builder/loading/NavMeshController.h"
#include "home/builder/zones/ZoneResortView.h"
#include "services/save/SavegameManagerService.h"
#include "services/sound/SoundPlayerService.h"
#include "ui/home/camera/VirtualCameraSelector.h"

#include <map>
#include <set>

namespace game {

inline void PrintTo(GridCell cell, std::ostream* out) { *out << '(' << cell.x << ", " << cell.y << ')'; }

// What a test finds in the yard that is loaded.
struct YardParts {
    template<class T> static T& InScene() { return *Ref(The<Scenes>().FindFirst<T>()); }
    static BuilderController& Builder() { return InScene<BuilderController>(); }
    static PlacementGrid& Grid(int id = 1) { return *Ref(Builder().GetPlacementGrid(id)); }
    static ZoneResortView& Zone(AreaName area) {
        auto zones = The<Scenes>().FindAll<ZoneResortView>();
        return **std::ranges::find(zones, area, &ZoneResortView::areaName);
    }

    // Without those that are always occupied.
    static std::set<GridCell> Occupied(const PlacementGrid& grid = Grid()) {
        std::set<GridCell> cells;
        for (auto cell : CellsOf({}, grid.GridDimensions()))
            if (grid.ArePositionsOccupied(cell, {1, 1}) && std::ranges::count(grid.zoneLockList, cell) == 0)
                cells.insert(cell);
        return cells;
    }

    // By record: grid, cell and angle.
    using Layout = std::map<int, std::tuple<int, GridCell, int>>;

    // Fails unless every object stands at its cells, alone, and no others are occupied.
    static Layout CheckedLayout() {
        Layout layout;
        for (auto& grid : Builder().PlacementGridList()) {
            std::set<GridCell> covered;
            for (auto& element : Builder().GetBuilderElementList(grid->ID())) {
                auto anchor = element->GridPosition, footprint = element->ActualDimensionsWithRotation();
                for (auto cell : CellsOf(anchor, footprint)) EXPECT_TRUE(covered.insert(cell).second) << "an overlap";
                EXPECT_LT((element->Host().Position() - grid->GridToWorld(anchor, footprint)).Length(), 1e-3f);
                EXPECT_EQ(element->Host().WorldRotation(), Rotation::Yaw(static_cast<float>(element->RotationAngle)));
                layout[element->ElementInfo.SavegameRef->id] = {grid->ID(), anchor, element->RotationAngle};
            }
            EXPECT_EQ(Occupied(*grid), covered) << "grid " << grid->ID();
        }
        auto objects = The<Scenes>().FindAll<BuilderElement3D>(Include::All);
        EXPECT_EQ(std::ranges::count(objects, false, &BuilderElement3D::isFixedInScenery), std::ssize(layout));
        return layout;
    }

    static void OpenEveryZone() {    // before the yard is entered
        auto& progress = Service<SavegameManagerService>();
        using enum AreaName;
        progress.UnlockedUnlockedAreaNameList() = {Training,  WindMill,       Stage, Camping,  Zen,
                                                   LakeBeach, VegetablePatch, Mine,  MagicTree};
        progress.HappinessLevel() = 10;
    }

    static void WaitForArrival() {    // until the yard is uncovered, and the camera is the player's
        do Process::Current().RunFrames(1);
        while (LoadingFXController::Instance()->overlay->IsActive() ||
               InScene<VirtualCameraSelector>().currentVirtualCameraType != VirtualCameraType::Default);
    }
    static void WaitForWays() {
        bool done = false;
        InScene<NavMeshController>().RefreshNavMesh([&] { done = true; });
        while (!done) Process::Current().RunFrames(1);
    }

    static int Heard(std::string_view key) {
        auto& played = Service<SoundPlayerService>().RecorderReporter().RecordResolved();
        int count = 0;
        if (auto found = played.find(key); found != played.end())
            for (auto& [scene, times] : found->second) count += times;
        return count;
    }
};

}    // namespace game
