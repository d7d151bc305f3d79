#include "ParallaxScrollingManager.h"

#include "engine/ui/ScrollView.h"
#include "ui/events/journey/IslandView.h"

namespace game {

bool ParallaxPositionCollider::Test(IslandView& island) {
    bool isBeyond = Host().ToWorld().Inverse().Point(island.Host().Position()).x * side > 1;
    if (isBeyond) OnIslandHitsCollider.Raise(island);
    return isBeyond;
}

void ParallaxScrollingManager::Initialize(std::vector<Ref<IslandView>> islands, int checkpointId,
                                          std::vector<EventsCheckpointSpriteData> pictures, float offset,
                                          std::vector<int> claimedIds) {
    using Self = ParallaxScrollingManager;
    islandViews = std::move(islands);
    sprites = std::move(pictures);
    offsetBetweenIslands = offset;
    claimedCheckpointsId = std::move(claimedIds);
    scrollContent->Size({offset * static_cast<float>(sprites.size()) + roomAroundIslands, scrollContent->Size().y});

    listening.Disconnect();
    listening += scrollRect->OnValueChanged.Subscribe([this](Vector2) { ValueChanged(); });
    listening += initialPositionCollider->OnIslandHitsCollider.Subscribe(this, &Self::UpdateRightestIslandSprite);
    listening += endPositionCollider->OnIslandHitsCollider.Subscribe(this, &Self::UpdateLeftistIslandSprite);
    for (auto& island : islandViews) {
        listening += island->OnSetSpriteWithoutChest.Subscribe(this, &Self::UpdateSpriteWithoutChest);
        Assign(*island, checkpointId++);
    }
}

// ---- Scrolling

float ParallaxScrollingManager::GetPosition(int checkpointId, int winsInSection) const {
    constexpr float roomForMooredBoat = 300;
    if (checkpointId <= 0) return 0;
    return WithinSea((winsInSection > 0 ? 0 : roomForMooredBoat) -
                     offsetBetweenIslands * static_cast<float>(checkpointId));
}

float ParallaxScrollingManager::WithinSea(float position) const {
    return std::min(0.0f, std::max(position, scrollRect->OwnArea().Size().x - scrollContent->Size().x));
}

void ParallaxScrollingManager::SetScrollRectPosition(float position) {
    scrollRect->velocity = {};
    scrollContent->AnchoredPosition({WithinSea(position), 0});
    ValueChanged();
}

void ParallaxScrollingManager::MoveScrollRectWithOffset(float offset, double duration) {
    float from = scrollContent->AnchoredPosition().x;
    moving = Change(from, from + offset, duration, [this](float x) { SetScrollRectPosition(x); }).Target(*this);
}

void ParallaxScrollingManager::SetScrollRectStatus(bool status) { scrollRect->Enabled(status); }

// However far the sea has moved at once, each view goes round until it is back between the lines.
void ParallaxScrollingManager::ValueChanged() {
    fixedIsland->AnchoredPosition({scrollContent->AnchoredPosition().x * valueToReduceVelocityOfFixedIsland, 0});
    for (auto& island : islandViews) {
        while (initialPositionCollider->Test(*island)) {}
        while (endPositionCollider->Test(*island)) {}
    }
}

// ---- Islands

void ParallaxScrollingManager::UpdateRightestIslandSprite(IslandView& island) {
    Assign(island, island.CheckpointId() + static_cast<int>(islandViews.size()));
}

void ParallaxScrollingManager::UpdateLeftistIslandSprite(IslandView& island) {
    Assign(island, island.CheckpointId() - static_cast<int>(islandViews.size()));
}

void ParallaxScrollingManager::Assign(IslandView& island, int checkpointId) {
    auto* sprite = GetIslandSprite(checkpointId);
    auto& place = island.Host().Need<Area>();
    place.AnchoredPosition({offsetBetweenIslands * static_cast<float>(checkpointId), place.AnchoredPosition().y});
    island.Initialize();
    island.CheckpointId(checkpointId);
    island.SetSprite(sprite);
    island.Host().Active(sprite != nullptr);
    OnSetChestInfo.Raise(island);
}

bool ParallaxScrollingManager::IsClaimed(int checkpointId) const {
    return std::ranges::count(claimedCheckpointsId, checkpointId) > 0;
}

const Sprite* ParallaxScrollingManager::GetIslandSprite(int checkpointId) const {
    auto entry = std::ranges::find(sprites, checkpointId, &EventsCheckpointSpriteData::checkPointId);
    if (entry == sprites.end()) return nullptr;
    return IsClaimed(checkpointId) ? entry->spriteWithoutChest : entry->sprite;
}

void ParallaxScrollingManager::UpdateSpriteWithoutChest(IslandView& island) {
    claimedCheckpointsId.push_back(island.CheckpointId());
    island.SetSprite(GetIslandSprite(island.CheckpointId()));
}

}    // namespace game
