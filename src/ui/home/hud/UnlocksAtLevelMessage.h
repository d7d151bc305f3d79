#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

// Says for a moment what a zone is waiting for. It is no popup: the game goes on beneath it.
class UnlocksAtLevelMessage : public Component {
public:
    void Init(std::string text, bool showHappinessIcon, const Sprite* zoneIconSprite);

    Event<> OnPopupDestroyed;

    Ref<Label> unlockAtLevelLabel;    // may be none
    Ref<SceneObject> happinessIcon;
    Ref<Image> zoneIcon;
    float destroyTime = 2.1f;    // seconds from its appearance; 0: it stays

    void OnEnable() override;
    void OnDestroy() override { OnPopupDestroyed.Raise(); }
};

}    // namespace game
