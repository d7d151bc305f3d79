#pragma once

#include "data/ProductReceived.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Area;
class Image;
class Label;
class Sprite;
}    // namespace engine

namespace game {

// Shows the number of a step of the ladder.
class MicroquestRewardCounterView : public Component {
public:
    void Init(std::string text, bool claimed);

    Ref<Label> counterText;
    Ref<Image> button;
    const Sprite *blueButton = nullptr, *greenButton = nullptr;
};

struct MicroQuestRewardInfoItemViewData {
    int Counter = 0;    // from 1
    std::vector<game::ProductReceived> ProductReceived;
    const Sprite* Prize = nullptr;
    bool Claimed = false;
    const MicroquestRewardCounterView* CounterPrefab = nullptr;
    bool IsLast = false;
    bool IsInProgress = false;
};

// A step of the ladder: its prize, its number, and the way on to the next.
class MicroQuestRewardInfoItemView : public Component {
public:
    void Init(const MicroQuestRewardInfoItemViewData& data);    // once

    Ref<Label> quantity;
    Ref<Image> prizeImage, claimedImage;
    Ref<SceneObject> inProgressMarker;
    Ref<Area> inBetweenBarPrefab;
};

}    // namespace game
