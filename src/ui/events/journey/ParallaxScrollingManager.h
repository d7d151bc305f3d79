#pragma once

#include "data/LevelQuest.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Area;
class ScrollView;
}    // namespace engine

namespace game {

class IslandView;

// A line beside the view, as far out as an island needs to be out of sight.
class ParallaxPositionCollider : public Component {
public:
    bool Test(IslandView& island);    // tells whether the island is beyond the line, and raises the event if it is

    Event<IslandView&> OnIslandHitsCollider;

    float side = 1;    // of the view: -1 is the left one
};

// The sea that scrolls. A few island views stand for all islands: one that leaves the view on one side becomes the next
// on the other. A position is the x of the scroll view's content: 0 at the start, and negative from there on.
class ParallaxScrollingManager : public Component {
public:
    void Initialize(std::vector<Ref<IslandView>> islands, int checkpointId,
                    std::vector<EventsCheckpointSpriteData> pictures, float offset, std::vector<int> claimedIds);

    float GetPosition(int checkpointId, int winsInSection) const;    // at which the boat is in view
    void SetScrollRectPosition(float position);
    void MoveScrollRectWithOffset(float offset, double duration);
    void SetScrollRectStatus(bool status);

    bool IsClaimed(int checkpointId) const;
    const Sprite* GetIslandSprite(int checkpointId) const;
    void UpdateSpriteWithoutChest(IslandView& island);

    void OnDisable() override { moving.Kill(); }

    Event<IslandView&> OnSetChestInfo;    // a view stands for another island now

    Ref<ScrollView> scrollRect;
    Ref<Area> scrollContent, fixedIsland;    // the latter lies on the horizon
    Ref<ParallaxPositionCollider> initialPositionCollider, endPositionCollider;
    float valueToReduceVelocityOfFixedIsland = 0.05f;
    float roomAroundIslands = 0;    // before the start and behind the last island, together

private:
    void ValueChanged();
    void UpdateRightestIslandSprite(IslandView& island);
    void UpdateLeftistIslandSprite(IslandView& island);
    void Assign(IslandView& island, int checkpointId);
    float WithinSea(float position) const;

    std::vector<Ref<IslandView>> islandViews;
    std::vector<EventsCheckpointSpriteData> sprites;
    std::vector<int> claimedCheckpointsId;
    float offsetBetweenIslands = 0;
    Tween moving;
    Connections listening;
};

}    // namespace game
