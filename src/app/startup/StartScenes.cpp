#include "StartScenes.h"

#include "engine/base/Process.h"
#include "platform/Backend.h"
#include "services/analytics/StartReports.h"

namespace game {

void FirstLoader::OnStart() {
    The<platform::Backend>().dependencies.CheckAndFix().Then([](const Task<bool>& check) {
        if (!check.Result())
            throw platform::InitializationError(-1, "Failed Firebase initialization due to unresolved dependencies");
        The<platform::Backend>().crashReports.ReportUncaughtExceptionsAsFatal(true);
        The<Scenes>().Load("Init");
    });
}

// ---- The start screen

Routine InitController::Load() {
    StartAnalytics();
    RecordLandmark("StartLoading");
    co_await EndOfFrame{};
    request = The<Scenes>().Load("InitLoading", LoadMode::Add);
    while (!request->IsDone()) co_await NextFrame{};
    RecordLandmark("EndLoading");
}

void InitController::OnFrame() { barProgress->fillAmount = request ? request->Progress() : 0; }

// ---- Layout

static constexpr float _4_3_AR = 4.0f / 3, _2400_1080_AR = 20.0f / 9;
static constexpr float minBackgroundPosY = -130, maxBackgroundPosY = 0;
static constexpr float minLogoPosY = -110, maxLogoPosY = -62;

void CanvasInitPresenter::OnCreate() {
    Place();
    Keep(The<Screen>().OnResized.Subscribe(this, &CanvasInitPresenter::Place));
}

float CanvasInitPresenter::WidePart() const { return (mainCamera->Aspect() - _4_3_AR) / (_2400_1080_AR - _4_3_AR); }

void CanvasInitPresenter::Place() {
    // An upright screen is narrow: it shows the part with the dog house, between the logo and the buttons.
    if (mainCamera->Aspect() < 1) backgroundTransform->AnchoredPosition({-450, -150});
    else backgroundTransform->AnchoredPosition({0, Mix(maxBackgroundPosY, minBackgroundPosY, WidePart())});
    if (logoTransform) logoTransform->AnchoredPosition({0, Mix(minLogoPosY, maxLogoPosY, WidePart())});
}

}    // namespace game
