#pragma once

#include "app/overlay/LoadingFXController.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/grid/PlacementGrid.h"
#include "home/builder/loading/NavMeshController.h"
#include "home/builder/zones/ZoneResortView.h"
#include "services/sound/SoundPlayerService.h"
#include "ui/home/camera/VirtualCameraSelector.h"

namespace game {

// What a test finds in the yard that is loaded.
struct YardParts {
    template<class T> static T& InScene() { return *Ref(The<Scenes>().FindFirst<T>()); }
    static BuilderController& Builder() { return InScene<BuilderController>(); }
    static PlacementGrid& Grid(int id = 1) { return *Ref(Builder().GetPlacementGrid(id)); }
    static ZoneResortView& Zone(AreaName area) {
        auto zones = The<Scenes>().FindAll<ZoneResortView>();
        return **std::ranges::find(zones, area, &ZoneResortView::areaName);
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
