#include "app/events/GameEvents.h"
#include "content/debug/DebugParts.h"
#include "debug/DebugGame.h"
#include "debug/GameCheatsController.h"
#include "debug/Indicators.h"
#include "debug/TestBehaviours.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/presentation/hud/GameUIController.h"

namespace game::debugparts {

static SceneObject& AddTileChoice(Under sheet) {
    auto& keys = AddKeys(sheet, "", 2);
    for (auto& [name, number] : EnumerationOf<DebugType>().enumerators) {
        auto& key = AddKey(keys, name);
        auto& type = key.Host().Add<TileDebugType>();
        type.debugTypeOfTile = static_cast<DebugType>(number);
        type.selected = &AddMark(key);
    }
    keys.Host().Active(false);
    return keys.Host();
}

// The buttons lie over the power-ups, so a tab folds them away.
static DebugGame& AddLevelButtons(Canvas& canvas, GameFSM& machine, FPSCounter& frames) {
    auto& panel = AddElement(canvas, "Debug Game").Fill().Host().Add<DebugGame>();
    panel.gameFSM = &machine;
    auto& sheet = AddSheet(panel, "sheet", {0, -190});
    sheet.Host().Active(false);
    AddKey(panel, "Debug")
        .PlaceAt(at::topRight, {-60, -160}, {120, keySize.y})
        .wired.push_back([sheet = Ref(&sheet.Host())] { sheet->Active(!sheet->IsActive()); });

    auto& level = AddKeys(sheet, "Level", 2);
    AddKey(level, "Win", panel, &DebugGame::Win);
    AddKey(level, "Lose", panel, &DebugGame::Lose);
    AddKey(level, "Reshuffle", panel, &DebugGame::Reshuffle);
    AddKey(level, "Log goal").wired.push_back([panel = Ref(&panel)] {
        panel->Host().Add<TestFindCustomSerializer>().winCondition =
            Match3BoardGameLogic::Instance()->CurrentWinCondition();
    });
    AddKey(level, "Hide HUD").wired.push_back([screen = machine.gameUIController, frames = Ref(&frames)] {
        screen->ToggleCanvases();
        if (frames) frames->hideFPS = screen->hiddenCanvas;
    });

    auto& target = AddKeys(sheet, "Where discs fly", 2);
    panel.rowValue = &AddField(target, "row");
    panel.columnValue = &AddField(target, "column");
    panel.toggle = &AddSwitch(target, "Override");

    auto& placing = AddKey(AddKeys(sheet, "Tiles", 2), "Place tiles", panel, &DebugGame::ChangeTilesContainerStatus);
    panel.tilesPlacingDebugButton = &placing.Need<Button>();
    panel.tilesContainer = &AddTileChoice(sheet);
    return panel;
}

void BuildLevelTools(SceneObject& root, GameFSM& machine) {
    auto& hud = root.Add<DebugHUD>();
    hud.debugGame = &AddLevelButtons(AddScreen(root), machine, root.Add<FPSCounter>());
    Answer<EnableDebugButtonsInGameEvent>(hud, &DebugHUD::EnableDebugButtons);

    auto& cheats = root.Add<GameCheatsController>();
    cheats.forceActivation = true;
    cheats.initialSpaceHeighRatio = 0.09f;    // below the word of a win or a loss
    cheats.boardPieceIconRatio = 0.34f;
    ControllerManager::Instance()->controllers.emplace_back(&cheats);

    root.Add<GameObjectCounter>().parent = Match3BoardGameLogic::Instance()->boardVisualContainer;
    root.Add<HUD>();
}

}    // namespace game::debugparts
