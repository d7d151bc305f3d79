#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Image;
class Label;
}    // namespace engine

namespace game {

class AbstractLoseCondition;
class LocalizedLabel;

// Shows what is left of the limit in force: moves, or time. It warns when that is little.
class RemainingMovementsUIController : public Component {
public:
    void Refresh();
    void SetText(int moves);
    void DecrementMovesText();    // the final party spends the moves that are left

    int currentTextMoves = 0;

    Ref<Label> movesLabel;
    Ref<LocalizedLabel> caption;
    Ref<Image> timeBar;             // filled as far as time is left; only there with a time limit
    Ref<SceneObject> rescueMark;    // only there with a rescue limit
    Ref<SceneObject> unlimited;     // in place of the number, where nothing can run out
    Colour warningColour;
    int fewMoves = 5, fewSeconds = 10;

    void OnStart() override;
    void OnFrame() override;

private:
    void OnStartGame();
    void Show(std::string text, bool isLittle, bool jumps);

    Ref<AbstractLoseCondition> limit;
    Connection moves;
    Tween jump;    // of the number
};

}    // namespace game
