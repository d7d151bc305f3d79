#pragma once

#include "engine/base/DateTime.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/counters/ITrailReceiver.h"

#include <optional>

namespace engine {
class Button;
class Label;
}    // namespace engine

namespace game {

// The player's lives at one moment.
struct LivesData {
    bool infiniteLivesActivated = false;
    DateTime infiniteLivesEndDate;
    bool isLiveCountMaximum = false;
    int elapsedLiveRegenerationSeconds = 0;
    int lives = 0;
};

// The counter of lives, with the time until the next one comes or the unlimited ones end.
class UILivesController : public Component, public ITrailReceiver {
public:
    void Init(int livesRegenerationMinutes);       // only the first call counts
    void StartRefreshCoroutine(LivesData data);    // counts on from there, in place of the running countdown

    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }

    Ref<Label> quantityText, labelText;
    Ref<SceneObject> infiniteSymbol, trailReceiver;
    Ref<SceneObject> buttonImg;    // the plus sign
    Ref<Button> button;

    void OnDisable() override { countdown.Stop(); }

private:
    Routine Refresh(LivesData data);
    std::string LabelFor(const LivesData& data, DateTime now) const;

    std::optional<int> regenerationMinutes;
    RoutineHandle countdown;
};

}    // namespace game
