#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

struct ProductReceived;

// One reward: its picture, and how many there are or for how long it is unlimited. The animator on its object has the
// switches "showDefaultAnim" and "reclaimed".
class ProductReceivedItemView : public Component {
public:
    void ShowProduct(const ProductReceived& product, bool hasMultiplier);    // x100 in place of 100

    void SetSprite(const Sprite* sprite);
    void SetQuantityText(std::string text);
    void SetInfiniteQuantityText(std::string text);
    void ShowQuantityText() { QuantityVisible(true); }
    void HideQuantityText() { QuantityVisible(false); }
    void ShowInfinite() { InfiniteVisible(true); }
    void HideInfinite() { InfiniteVisible(false); }
    void ApplyScale();
    void Refresh();    // the animator

    bool ShowDefaultAnim = false, Claimed = false;
    Vector3 OverrideScale{1, 1, 1};

    Ref<Image> image;
    Ref<Label> quantityLabel, quantityLabelInfinite;    // each may be none, as may the mark
    Ref<SceneObject> infinite;

    void OnEnable() override { Refresh(); }

private:
    void QuantityVisible(bool visible);
    void InfiniteVisible(bool visible);
};

}    // namespace game
