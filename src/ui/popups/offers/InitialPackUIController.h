#pragma once

#include "data/OfferPacks.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/hud/IEventButton.h"

#include <memory>

namespace engine {
class Image;
}    // namespace engine

namespace game {

class PopupTimer;

// The icon of an offer pack, with the time that is left. When that is up it hides.
class InitialPackView : public Component, public IEventButton {
public:
    void Init(std::shared_ptr<InitialPackViewData> pack);    // and counts down
    void ShowPackInfo();

    game::InitialPackType InitialPackType() const;
    LiveOpType GetLiveOpType() const override { return liveOpType; }
    void SetLiveOpType(LiveOpType type) { liveOpType = type; }

    Event<std::shared_ptr<InitialPackViewData>, SceneObject&> OnInitialPackPressed;

    Ref<PopupTimer> timer;
    Ref<Image> icon;

private:
    std::shared_ptr<InitialPackViewData> initialPackViewData;
    LiveOpType liveOpType = LiveOpType::Empty;
};

// The icons of the offer packs on the home screen: one for each type, which is kept when its offer ends.
class InitialPackUIController : public Component {
public:
    void Init() {}
    void ClearList();
    void AddInitialPack(std::shared_ptr<InitialPackViewData> pack);
    void ShowPackInfo(std::shared_ptr<InitialPackViewData> pack, SceneObject& icon);
    static LiveOpType GetLiveOpTypeFromInitialPack(InitialPackType type);

    static inline Event<std::shared_ptr<InitialPackViewData>> OnShowPackInfo;    // an icon was tapped

    Ref<SceneObject> container;    // may hold other things too
};

}    // namespace game
