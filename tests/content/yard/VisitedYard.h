#pragma once

#include "app/flow/ApplicationFSM.h"
#include "content/yard/YardCameras.h"
#include "content/yard/YardPlan.h"
#include "engine/rig/VirtualCamera.h"
#include "tests/app/WholeGame.h"
#include "tests/content/yard/YardParts.h"
#include "ui/home/camera/VirtualCameraSelector.h"

namespace game {

// The shipped game, with a player who has come to the yard.
struct VisitedYard : WholeGame, YardParts {
    VisitedYard() {
        Pass(1);
        SeeHomeTutorials();
        Tap("PlayKeyId");
        Pass(1);
        WaitForArrival();
    }
    ~VisitedYard() {
        for (auto& line : log.lines) EXPECT_LT(line.level, LogLevel::Warning) << line.text;
    }

    void ComeBackWith(std::vector<AreaName> openAreas) {
        Progress().UnlockedUnlockedAreaNameList() = std::move(openAreas);
        Service<ApplicationFSMService>().ApplicationFSM().GoToHomeState();
        Pass(0.2);
        WaitForArrival();
    }
    static std::vector<AreaName> AllAreas() {
        std::vector<AreaName> areas;
        for (auto& plan : yard::zonePlans) areas.push_back(plan.area);
        return areas;
    }

    static Camera& Eye() { return *Camera::Main(); }
    static VirtualCameraSelector& Selector() { return InScene<VirtualCameraSelector>(); }

    void LookAt(Vector2 ground, float size = 10) {
        auto& camera = Selector().GetCurrentVirtualCamera();
        camera.size = size;
        Pass(0.05);
        camera.Host().Position(yard::CameraPlaceFor(ground));
        Selector().DisableMove();
        Pass(0.05);
        Selector().EnableMove();
    }

    void Touch(TouchPhase phase, Vector2 point, int finger = Touches::mouse) {
        The<Touches>().Feed(finger, phase, point);
        process.RunFrames(1);
    }
};

}    // namespace game
