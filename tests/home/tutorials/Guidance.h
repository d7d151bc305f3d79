#pragma once

#include "content/home/tutorials/frame/TutorialParts.h"
#include "engine/scene/Templates.h"
#include "tests/app/WholeGame.h"

namespace game {

// Where the running home tutorial asks for a touch just now, as a player sees it: at what its arrow or hand points to,
// or anywhere when its speech has the sign for that. Nothing while it asks for none.
inline std::optional<Vector2> HighlightedPoint() {
    auto* tutorial = Service<HomeTutorialManager>().CurrentTutorial();
    auto* step = tutorial ? tutorial->CurrentStep() : nullptr;
    if (!step) return std::nullopt;

    SceneObject* asked = nullptr;
    if (auto* onward = step->Host().IsActive() ? step->Host().FindBelow<Button>() : nullptr)
        asked = onward->CanBeUsed() ? &onward->Host() : nullptr;
    else if (auto* guide = tutorial->Host().FindBelow<TutorialGuide>()) asked = guide->Target();
    if (!asked || !asked->IsActiveInScene()) return std::nullopt;
    return engine::OnScreen(asked->Need<engine::Area>()).Centre();
}

inline bool SpeechCovers(Vector2 point) {
    auto& bubble = *Service<HomeTutorialManager>().CurrentTutorial()->CurrentStep()->panel->FindChild("bubble");
    return engine::OnScreen(bubble.Need<engine::Area>()).Contains(point);
}

// Tells whether there was anything to touch.
inline bool TouchWhatIsHighlighted(WholeGame& game) {
    auto point = HighlightedPoint();
    if (!point) return false;
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
        The<Touches>().Feed(Touches::mouse, phase, *point);
        game.process.RunFrames(1);
    }
    return true;
}

// Runs a tutorial of the test's own, under the name of the one about the dog house.
inline AbstractTutorial& RunTutorial(std::function<void(AbstractTutorial&)> addSteps = [](AbstractTutorial& tutorial) {
    AddStep(tutorial, {});
}) {
    static int count = 0;
    HomeTutorialConfig config{.prefab = Template("tutorials/test " + std::to_string(++count))};
    The<Templates>().Register(config.prefab.Path(), [=](SceneObject& root) {
        addSteps(AddHomeTutorial<AbstractTutorial>(root, HomeTutorialName::BuyDogHouseTutorial));
    });
    Service<HomeTutorialManager>().ExecuteTutorial(config);
    return dynamic_cast<AbstractTutorial&>(*Service<HomeTutorialManager>().CurrentTutorial());
}

}    // namespace game
