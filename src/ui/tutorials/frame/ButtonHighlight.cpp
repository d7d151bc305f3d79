#include "ButtonHighlight.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "ui/tutorials/frame/AbstractTutorial.h"

namespace game {

struct ButtonHighlight::Sorting {
    SortingLayer layer;
    int order;
    bool overrides, takesTouches;

    void GiveTo(Canvas& canvas) const {
        canvas.sortingLayer = layer;
        canvas.sortingOrder = order;
        AbstractTutorial::SetOverrideSortingStatus(canvas, overrides);
        canvas.takesTouches = takesTouches;
    }
};

ButtonHighlight::ButtonHighlight(SceneObject& target, int sortingOrder, bool takesTouches)
    : target(&target),
      canvas(target.Find<Canvas>()),
      layer(target.layer) {
    if (canvas)
        ownSorting = std::make_unique<Sorting>(canvas->sortingLayer, canvas->sortingOrder, canvas->overridesSorting,
                                               canvas->takesTouches);
    canvas = &AbstractTutorial::AddCanvas(target);
    auto& root = *canvas->Root();
    target.layer = root.Host().layer;    // so that the same camera sees it
    Sorting{root.camera ? SortingLayer("UI") : root.sortingLayer, sortingOrder, true, takesTouches}.GiveTo(*canvas);
    if (auto* view = target.FindAbove<ScrollView>(); view && view->IsEnabled()) {
        restingScrollView = view;
        view->Enabled(false);
    }
}

ButtonHighlight::~ButtonHighlight() {
    if (restingScrollView) restingScrollView->Enabled(true);
    if (!target) return;
    target->layer = layer;
    if (canvas && ownSorting) ownSorting->GiveTo(*canvas);
    else if (canvas) target->DestroyNow(*canvas);
    if (deputy) deputy->Host().DestroyNow(*deputy);
    if (ownButton) ownButton->Enabled(true);
}

// The element's own button is disabled, and so keeps its listeners. A second button on the same object takes the taps.
void ButtonHighlight::TakeOverTaps(std::function<void()> action, std::function<bool()> isAllowed) {
    ownButton = target->FindBelow<Button>();
    if (!ownButton) throw std::runtime_error("[Tutorial] " + target->name + " has no button");
    ownButton->Enabled(false);
    deputy = &ownButton->Host().Add<Button>();
    deputy->wired.push_back([wired = ownButton->wired, action = std::move(action), isAllowed = std::move(isAllowed)] {
        if (!isAllowed()) return;
        PostSound("UiTapTutorial");
        for (auto& call : wired) Guarded(call);
        action();
    });
}

bool ButtonHighlight::TakesTouches() const { return canvas && canvas->takesTouches; }

}    // namespace game
