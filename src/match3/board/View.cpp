#include "View.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Moves.h"
#include "match3/board/tiles/LayerElementView.h"
#include "match3/presentation/views/PlusOneFeedbackView.h"

namespace game {

void View::OnCreate() {
    if (!animator) animator = Host().FindBelow<Animator>();
    if (!spriteRenderer) spriteRenderer = Host().FindBelow<SpriteRenderer>();
    if (plusOneFeedback) plusOneFeedback->Host().Active(false);
}

void View::Init(Component* element, bool forceInit) {
    if (Initialized && !forceInit) return;
    owner = element;
    restPosition = Host().LocalPosition();
    restScale = Host().LocalScale();
    SetupView();
    Initialized = true;
}

void View::DestroyView(bool useEffect, End endCallback) {
    if (isViewDestroyed) LogError("isViewDestroyed");
    OnDestroyViewFinished = std::move(endCallback);
    PlayDestruction(useEffect);
}

void View::RaiseOnDestroyViewFinished() {
    if (auto end = std::exchange(OnDestroyViewFinished, nullptr)) end(*this);
    isViewDestroyed = true;
}

void View::ComeToRest() {
    ShockWaveTween.Kill();
    KillTweensOf(Host());
    Host().LocalPosition(restPosition);
    Host().LocalScale(restScale);
}

void View::AffectedByShockwave(Vector3 origin, std::optional<float> distance) {
    ComeToRest();
    auto* parent = Host().Parent();
    if (!parent) return;
    auto away = parent->WorldRotation().Inverse() * (parent->Position() - origin);
    ShockWaveTween = PunchPosition(Host(), away.Unit() * distance.value_or(0.1f), 0.2, 1, 1);
}

void View::UpdateSortingOrder(int sortingOrder, std::string_view sortingLayer) {
    auto drawNext = [&](SpriteRenderer& sprite) {
        sprite.sortingOrder = sortingOrder++;
        sprite.sortingLayer = sortingLayer;
    };
    if (auto* sprite = Host().FindBelow<SpriteRenderer>(); sprite && !sprite->Host().Find<LayerElementView>())
        drawNext(*sprite);
    for (auto* layer : Host().FindAllBelow<LayerElementView>(Include::All)) drawNext(*layer->spriteRenderer);
}

void View::ShowPlusOneMicroQuestFeedback(Colour color) {
    if (!plusOneFeedback) return;
    auto& marker = plusOneFeedback->Host();
    KillTweensOf(marker);    // the next punch has to start from the marker's own size
    marker.LocalScale({1, 1, 1});
    marker.Active(true);
    float squares = color.r * color.r + color.g * color.g + color.b * color.b + color.a * color.a;
    plusOneFeedback->SetColor(squares < 1e-10f ? Colour{} : color);
    PunchScale(marker, {punchScaleFactor, punchScaleFactor, 1}, 0.5, 1, 1).OnComplete([&marker] {
        marker.Active(false);
    });
}

}    // namespace game
