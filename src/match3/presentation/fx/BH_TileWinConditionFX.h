#pragma once

#include "data/BoardTypes.h"
#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/TileColorType.h"
#include "match3/flow/logic/LevelEndHold.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}    // namespace engine

namespace game {

// The picture of a collected tile on its way to the goal list. The level can't end before it has arrived.
class BH_TileWinConditionFX : public Component {
public:
    static inline Event<TileType, TileColorType> OnTileFXReached;
    static bool IsAnyFlying(TileType type, TileColorType color);

    void SetTileTypeColor(TileType type, TileColorType color);
    void Spawn(std::string animatorTrigger, std::function<void()> onComplete = {});

    float waitTimeBeforeTween = 0;    // from the animator's trigger to the flight
    float tweenTravelTime = 1;
    Ease easeType = Ease::Linear;
    std::vector<Ref<SpriteRenderer>> sprites;

    const Sprite* image = nullptr;
    Vector3 targetPosition;
    float delaySpawn = 0;

    void OnDestroy() override { hold.Release(); }

private:
    Routine Travel(std::string animatorTrigger, std::function<void()> onComplete);

    TileType tileType{};
    TileColorType tileColor{};
    LevelEndHold hold;
};

}    // namespace game
