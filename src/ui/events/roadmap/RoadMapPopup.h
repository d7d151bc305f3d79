#pragma once

#include "app/popups/BasePopup.h"
#include "data/RoadMap.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Area.h"

#include <deque>

namespace game {

class PopupTimer;
class RoadMapItem;

// A card in the row, and the offer that it shows.
struct RoadMapItemsData {
    Ref<RoadMapItem> roadMapItem;
    int indexOfProductListUsedInItem = 0;    // the phase of that offer
    std::string bundleName;
    Connections listening;
};

// The next few offers of the road map in a row, of which the first can be taken. The opener grants that one and calls
// UpdatePopup: its rewards lift away and the row moves up. It cancels itself after the last offer, or when time is over.
class RoadMapPopup : public BasePopup {
public:
    struct SpacingInfo {
        int remainingElements = 0;
        float spacing = 0;    // between two cards
    };

    void SetupPopup(int currentPhase, std::vector<RoadMapPhaseData> phaseList, const RoadMapLiveOpViewData& viewData);
    void UpdatePopup(int currentPhase);    // nothing happens unless that has advanced
    const std::deque<RoadMapItemsData>& Row() const { return roadMapItemsDataList; }    // from the left

    void Cancel() override;
    void OnBackKey() override { Cancel(); }

    Event<> OnFreeItemPressed;
    Event<const std::string&> OnPremiumItemPressed;    // the key of its bundle

    Ref<SceneObject> boxContainer;
    Ref<PopupTimer> popupTimer;
    int numberOfPacksToShow = 4, numberOfPacksToCreate = 3, numberOfArrowsToCreate = 4;
    float offsetBetweenItems = 300, offsetBetweenItemArrow = 150, initialPositionXOffset = -450;
    float initialPositionPremiumYOffset = 10, initialPositionPremiumArrowsYOffset = 10;
    std::vector<SpacingInfo> spacingInfo;    // of a row that isn't full, which is centred
    double duration = 0.4, durationOfScalingOfNewItems = 0.5;
    float initialScaleForNewItems = 0.2f;

private:
    void ClearRow();
    RoadMapItem& UnusedCard(bool free);
    RoadMapItem& AddCard(int phase, Ref<SceneObject> arrow);
    bool HasOfferAfter(int phase) const { return phase + 1 < std::ssize(phases); }

    float Spread() const;    // how much further apart the cards are than in a full row
    Vector2 PlaceOf(int slot) const;
    void ShowArrows();

    void OnItemPressed(RoadMapItem& card, bool free);
    void Advance();

    std::vector<RoadMapPhaseData> phases;
    int currentPhaseIndex = 0;
    std::deque<RoadMapItemsData> roadMapItemsDataList;
    std::vector<Ref<RoadMapItem>> freeRoadMapPoolItems, premiumRoadMapPoolItems;
    std::vector<Ref<engine::Area>> roadmapArrowsPoolItems;
    Tween arrowsReturn;
};

}    // namespace game
