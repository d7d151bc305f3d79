#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Label;
}

namespace game {

struct CategoryRequirementsConfig;
struct ProductInfo;

// One shelf of the shop, with a card for each product of its category. Its object has a Group.
class ShelvingsContent : public Component {
public:
    const CategoryRequirementsConfig* productCategory = nullptr;
    Ref<SceneObject> container;    // of the cards
    std::vector<const ProductInfo*> products;
    Tween fading;

    void OnStart() override;
};

// The shelf of a zone. Its shutter is down while the zone is closed.
class ShelvingsContentByArea : public ShelvingsContent {
public:
    SceneObject* SubShelvingClosed() const { return subShelvingClosed.Get(); }
    SceneObject* SubShelvingOpen() const { return subShelvingOpen.Get(); }

    Ref<SceneObject> subShelvingClosed, subShelvingOpen;
    Ref<Label> closedText;

    void OnEnable() override;
};

}    // namespace game
