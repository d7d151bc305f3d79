#include "LevelLogic.h"

#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/MatchRules.h"
#include "content/board/Tiles.h"
#include "content/level/tools/LevelTools.h"
#include "content/stage/BoardFX.h"
#include "data/BaseSet.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Templates.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/engine/spawn/DynDifficultyPlayerReference.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/powerups/PowerUpsController.h"
#include "match3/flow/targets/GoalTargetRules.h"
#include "match3/presentation/board/BH_BoardAnimations.h"
#include "match3/presentation/board/BH_BoardShuffleController.h"
#include "match3/presentation/board/BH_HintsController.h"
#include "match3/presentation/board/SpawnMask.h"
#include "match3/presentation/effects/EffectsController.h"

namespace game {

static Match3BoardGameLogic& AddLogic(SceneObject& object) {
    auto& animations = object.Add<BH_BoardAnimations>();
    animations.switchAnimationDuration = 0.17f;
    animations.combineAnimationDuration = 0.24f;
    animations.delayBetweenCombineAndUnlockSources = 0.2f;
    object.Add<TileMovementService>();
    auto& undoer = object.Add<MatchesUndoer>();
    undoer.respectLevelDesignConfig = true;    // on a new board, the colours that a level's author has set stay
    undoer.maxIterations = 10;
    auto& logic = object.Add<Match3BoardGameLogic>();
    logic.MatchesFinder = &AddMatchesFinder(object);
    logic.boardVisualContainer = &object.AddChild("Boards");
    logic.WinExtraActionToDo = Template("tools/Party");    // ends at once in a scene without a party
    logic.timeToChangeBoard = 1;
    logic.bestPlayerReference =
        &The<DataAssets>().Load<DynDifficultyPlayerReference>("catalogue/board/player-reference.json");
    return logic;
}

template<class Controller> static Controller& AddController(ControllerManager& manager) {
    auto& controller = manager.Host().AddChild(SimpleName(typeid(Controller))).Add<Controller>();
    manager.controllers.emplace_back(&controller);
    return controller;
}

// The rules by which a disc finds its target, in the order in which they are asked.
static void AddTargetRules(ObjectiveDestroyerController& controller) {
    auto add = [&]<class Rule>(Rule rule) -> Rule& {
        auto& added = controller.Host().AddChild(SimpleName(typeid(Rule))).Add<Rule>(rule);
        controller.AddRule(&added);
        return added;
    };
    add(BH_LampTileObjectiveDestroyerRule());
    add(BH_ChainedTileObjectiveDestroyerRule());
    add(BH_CollectibleTileObjectiveDestroyerRule());
    for (auto ground : {BoardPieceType::LAYER, BoardPieceType::LAYER_TREASURE})
        add(BH_RemoveBorderLayerObjectiveDestroyerRule()).boardPieceType = ground;
    add(BH_TileObjectiveDestroyerRule());
}

static void AddControllers(SceneObject& parent) {
    auto& manager = parent.AddChild("Controllers").Add<ControllerManager>();
    AddController<MoveController>(manager);
    AddController<PossibleMatchesController>(manager);
    auto& hints = AddController<BH_HintsController>(manager);
    hints.timeToShowHint = 6;
    hints.hintPunchDuration = 0.6f;
    hints.punchScaleFactor = 0.14f;
    hints.matchSelectionMode = MatchSelectionMode::BEST;
    hints.hintHighlight = Template("effects/Hint");
    auto& shuffle = AddController<BH_BoardShuffleController>(manager);
    shuffle.effectReshuffle = Template("effects/Reshuffle");
    shuffle.maxReshuffleTires = 30;    // a crowded board shouldn't be lost by bad luck
    AddController<EffectsController>(manager);
    AddTargetRules(AddController<BH_ObjectiveDestroyerController>(manager));
    AddController<PowerUpsController>(manager).PowerUpsSet =
        &The<DataAssets>().Load<BaseSet>("catalogue/board/power-ups.json");
}

static void AddInput(SceneObject& parent) {
    auto& object = parent.AddChild("Tile Input");
    object.Add<ScreenRaycaster>().ignoreMask = The<Layers>().Mask(TilePlayerInput::NameLayerBoard);
    object.Add<DragRecognizer>();
    object.Add<TapRecognizer>();
    object.Add<TilePlayerInput>();
}

Match3BoardGameLogic& AddLevelLogic(SceneObject& object) {
    auto& logic = AddLogic(object);
    AddControllers(object);
    AddInput(object);
    AddBoardFX(object);
    return logic;
}

void RegisterLevelContent() {
    RegisterBoard();
    RegisterTiles();
    RegisterEffects();
    RegisterGoalsAndLimits();
    RegisterLevelTools();
    The<Templates>().Register("Board/SpawnMask", [](SceneObject& root) { root.Add<SpawnMask>(); });
}

}    // namespace game
