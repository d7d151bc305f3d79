#include "BH_ChainLayeredTileView.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "match3/board/Match3BoardElement.h"

namespace game {

// ---- Chains

void BH_ChainLayeredTileView::SetupView() {
    BH_TileView::SetupView();
    ShowLayers();
}

void BH_ChainLayeredTileView::OnStart() {
    BH_TileView::OnStart();
    if (owner && !isViewDestroyed && Health() > 0) ShowLayers();
}

int BH_ChainLayeredTileView::Health() const {
    auto* element = dynamic_cast<Match3BoardElement*>(owner.Get());
    return element ? element->health : std::numeric_limits<int>::max();
}

int BH_ChainLayeredTileView::LayersGone() const {
    return std::max(static_cast<int>(layerElementsList.size()) + (lastLayerOnLastHit ? 0 : 1) - Health(), 0);
}

void BH_ChainLayeredTileView::ShowLayers() {
    for (int index = 0, gone = LayersGone(); auto& layer : layerElementsList) {
        if (layer.graphicLayer) layer.graphicLayer->Active(index >= gone);
        ++index;
    }
}

SceneObject* BH_ChainLayeredTileView::Outermost() const {
    for (auto& layer : layerElementsList)
        if (layer.graphicLayer && layer.graphicLayer->IsActive()) return layer.graphicLayer.Get();
    return nullptr;
}

// With more health than there are layers, the outermost is heard to break and stays.
void BH_ChainLayeredTileView::BreakLayer(bool isHeard) {
    ShowLayers();
    if (layerElementsList.empty()) return;
    auto& layer = layerElementsList[std::clamp(LayersGone(), 1, static_cast<int>(layerElementsList.size())) - 1];
    ManageParticles(layer.destroyParticleLayer.Get());
    if (isHeard) PostSound(layer.destroyAudioEvent);
}

// Uses a delayed call: a routine would end without a word when the view is deactivated meanwhile.
void BH_ChainLayeredTileView::FinishHitLater(End endCallback) {
    DelayedCall(waitForHitDestroy, [self = Ref(this), endCallback = std::move(endCallback)] {
        if (endCallback) endCallback(*self);
        if (self) self->RaiseOnViewHitFinished();
    }).Target(*this);
}

void BH_ChainLayeredTileView::Hit(End endCallback) {
    BreakLayer();
    FinishHitLater(std::move(endCallback));
}

// ---- Tiles that show one layer at a time

void BH_SingleViewLayeredTileView::ShowLayers() {
    for (int index = 0, gone = LayersGone(); auto& layer : layerElementsList) {
        if (layer.graphicLayer) layer.graphicLayer->Active(index == gone);
        ++index;
    }
    if (baseGraphicLayerToHide) baseGraphicLayerToHide->Active(!hideBaseGraphicLayer || !Outermost());
}

void BH_SingleViewLayeredTileView::Hit(End endCallback) {
    BreakLayer();    // first: the end of the hit may free the tile and take this view away
    View::Hit(std::move(endCallback));
    FinishHitLater(nullptr);
}

// ---- Jars

const BH_CookieJarTileView::PotLayerElement* BH_CookieJarTileView::GetPotLayerElement() const {
    const PotLayerElement* found = nullptr;
    for (auto& element : jarLayerElements)
        if (element.life <= Health() && (!found || element.life > found->life)) found = &element;
    return found;
}

void BH_CookieJarTileView::SetJarSprite(const Sprite* sprite) {
    if (spriteRenderer) spriteRenderer->sprite = sprite;
}

void BH_CookieJarTileView::ShowLayers() {
    if (auto* element = GetPotLayerElement()) SetJarSprite(element->jarSprite);
}

void BH_CookieJarTileView::Hit(End endCallback) {
    View::Hit(std::move(endCallback));
    if (auto* element = GetPotLayerElement()) {
        SetJarSprite(element->jarSprite);
        ManageParticles(element->destroyParticleLayer.Get());
        PostSound(element->destroyAudioEvent);
    }
    FinishHitLater(nullptr);
}

// ---- Containers over several cells

void BH_MultiboardpieceViewTileCollectibleContainerView::Hit(End endCallback) {
    BreakLayer(false);
    View::Hit(std::move(endCallback));
}

void BH_MultiboardpieceViewTileCollectibleContainerView::AffectedByShockwave(Vector3 origin, std::optional<float>) {
    auto* parent = Host().Parent();
    if (!CanBeAffectedByShockwave || !animator || !parent) return;
    if (animator->Current().time < 1) return;    // it still rocks: pulses come faster
    auto push = parent->WorldRotation().Inverse() * (parent->Position() - origin);
    animator->SetTrigger("expansiveTrigger");
    animator->SetInt("Expansive", DirectionOfPush(Vector2(push)));
}

}    // namespace game
