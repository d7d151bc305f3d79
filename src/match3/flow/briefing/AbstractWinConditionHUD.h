#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "match3/board/TileColorType.h"

#include <optional>

namespace engine {
class Animator;
class Image;
class Label;
}    // namespace engine

namespace game {

class AbstractWinCondition;
struct TileImageSet;

// Shows one goal: its picture and how much is still missing, which counts down and at last becomes a check mark.
class AbstractWinConditionHUD : public Component {
public:
    virtual void Initialize() { Refresh(false); }    // once it has its goal
    void Refresh(bool tween);
    bool IsBehind() const;    // whether the goal's number isn't the one that is shown or being counted to
    void CatchUp();           // if it is behind, counts to the goal's number, unless tiles are still to arrive

    // From now on, whenever a tile of the goal's kind and colour arrives here, the goal checks whether it is met.
    void EnableListener() { isListening = true; }
    void OnConditionUpdated(TileType type, TileColorType color);

    void SetQuantity(int quantity, bool tween);
    void ChangeQuantityVisibility(bool visible);

    Ref<AbstractWinCondition> winCondition;
    TileType tileType{};    // what it collects
    TileColorType tileColor = TileColorType::None;
    bool isCompleted = false;

    TileImageSet* tileImageSet = nullptr;
    Ref<Image> icon;
    Ref<Label> textQuantityLabel;
    Ref<Animator> animator;             // with the trigger "tileCollected"
    Ref<Animator> iconCheckAnimator;    // with the trigger "Check"

    void OnEnable() override;
    void OnDisable() override { arrivals.Disconnect(); }

protected:
    virtual int Missing() const = 0;    // only asked while there is a goal
    virtual void OnTileArrived() {}     // one of its kind and colour
    virtual void Count() { CountDown(true, true); }
    void CountDown(bool jumps, bool sounds);

private:
    void CheckCompleted(int quantity);

    std::optional<int> shown, target;
    Tween quantityTween;
    bool isListening = false;
    Connection arrivals;    // while it is enabled
};

}    // namespace game
