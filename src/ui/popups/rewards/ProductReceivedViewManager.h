#pragma once

#include "data/ProductReceived.h"
#include "engine/motion/Tween.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

#include <optional>
#include <vector>

namespace game {

struct PrefabListProductReceived;

// Fills a container with one view for each reward, in place of what was there. Subclasses choose the views' templates.
class ProductReceivedViewManager : public Component {
public:
    virtual void Initialize(const std::vector<ProductReceived>& products, bool showDefaultAnim, bool claimed);
    ProductReceivedItemView& InstantiateProduct(bool showDefaultAnim, bool claimed, const SceneObject& view,
                                                const ProductReceived& product, bool multiplierStatus);
    void DestroyChildren();
    void ShowClaimPrizeAnim();
    void ShowQuantityText();
    void HideQuantityText();

    Ref<SceneObject> container;
    Vector3 overrideScale{1, 1, 1};
    PrefabListProductReceived* PrefabList = nullptr;    // unless set, the game's
    std::vector<Ref<ProductReceivedItemView>> productReceivedInstanceList;

protected:
    virtual SceneObject* TemplateFor(ProductReceivedType type) const = 0;    // without one there is no view
    virtual bool HasMultiplier() const { return false; }
};

// Shows each reward on a card.
class GenericProductWithBackgroundReceivedViewManager : public ProductReceivedViewManager {
protected:
    SceneObject* TemplateFor(ProductReceivedType type) const override;
};
class BasicProductPlusReceivedViewManager : public GenericProductWithBackgroundReceivedViewManager {};

// Shows the rewards without cards, with brown or blue numbers.
class GenericProductWithoutBackgroundAndChangingColourReceivedViewManager : public ProductReceivedViewManager {
public:
    // Both are called before Initialize.
    void UseBlueText(bool useBlue) { UseBlue = useBlue; }
    void SetMultiplierStatus(bool multiplierStatus) { UseMultiplierStatus = multiplierStatus; }

    bool UseBlue = false, UseMultiplierStatus = false;

protected:
    SceneObject* TemplateFor(ProductReceivedType type) const override;
    bool HasMultiplier() const override { return UseMultiplierStatus; }
};

// A short-lived copy of rewards that were claimed: it fades while it travels upwards.
class GenericProductWithoutBackgroundAndNoContainerReceivedViewManager
    : public GenericProductWithoutBackgroundAndChangingColourReceivedViewManager {
public:
    void Initialize(const std::vector<ProductReceived>& products, bool showDefaultAnim, bool claimed) override;
    void MoveContainer();
    void MoveContainerWithTransform();
    void EndMovement();    // the container is back, and empty
    void Disable(ProductReceivedItemView& view) { view.Host().Destroy(); }

    float travellingTime = 2;         // seconds of the fading
    float distanceToGoUp = 0;         // also the seconds that the way up takes
    bool useRectTransform = false;    // the distance is in the units of the container's parent, not of the world

private:
    void Travel(TweenPlan&& way);
    void PutContainerBack();

    std::optional<Vector2> originalPositionContainer;    // while it is away
    Tween travel;
};

}    // namespace game
