#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Canvas;
class Label;
class Layout;
}    // namespace engine

namespace game {

class AbstractWinCondition;
class BH_BGsController;
class BH_BoardCameraController;
class GameUIController;
class LevelLoader;
class Match3BoardGameLogic;

// Runs a level: it starts it, shows the board beside what the player has to know, and leads on when it has ended. On a
// wide screen the panel stands to the left of the board, on an upright one above it.
class LevelScreen : public Component {
public:
    Ref<Match3BoardGameLogic> logic;
    Ref<LevelLoader> loader;
    Ref<BH_BoardCameraController> cameras;
    Ref<BH_BGsController> backgrounds;
    Ref<GameUIController> ui;
    Ref<Canvas> canvas;
    Ref<Layout> panel, goals;
    Ref<Label> moves;

    void OnStart() override;

private:
    struct GoalItem {
        Ref<AbstractWinCondition> goal;
        Ref<Label> count;
        Ref<SceneObject> checkmark;
    };

    Routine Play();
    void ShowGoals();
    void AddGoal(AbstractWinCondition& goal);
    void RefreshNumbers();
    void CountMove();
    void Arrange();
    void End(bool won);

    std::vector<GoalItem> items;
};

}    // namespace game
