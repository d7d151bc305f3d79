#pragma once

#include "debug/TilePicker.h"
#include "engine/ui/DebugGui.h"
#include "match3/flow/logic/AbstractController.h"

namespace game {

class AbstractTileInput;
class Match3BoardPiece;

enum class GameStatus { NONE, WIN, LOSE };

// The panel "Cheats" of a level: it shows how the level stands, ends or reloads it, places tiles, changes the speed of
// time and writes the state of cells and tiles on them. Without `forceActivation` it removes itself in its first frame.
class GameCheatsController : public AbstractController, public DebugPanel {
public:
    void Score_OnScoreAdded(Component* /*score*/, float amount) { currentScore += amount; }

    bool forceActivation = false;

    // The panel's sizes, as parts of the screen's width and height.
    float globalPanelWidthRatio = 0.24f;
    float initialSpaceHeighRatio = 0.05f, headerButtonsSpaceHeighRatio = 0.05f, buttonsHeighRatio = 0.05f;
    float paddingHeighRatio = 0.01f;

    Colour selectionColor{0, 1, 0}, winColor{0, 1, 0}, stableBoardColor{0, 1, 0};
    Colour loseColor{1, 0, 0}, unstableBoardColor{1, 0, 0};
    float boardPieceIconRatio = 0.5f;    // of a cell
    // Where an icon is missing, a gizmo takes its place.
    const Sprite *lockIconTexture = nullptr, *unlockIconTexture = nullptr, *ownerIconTexture = nullptr;
    bool showCells = false;    // as plain buttons, which hide the board
    float minTimeScale = 0, maxTimeScale = 10;
    Ref<Camera> catchingCamera;    // or else the main one

    TilePicker picker;

    void OnStart() override;
    void OnGui(DebugGui& gui) override;
    void OnDestroy() override;

private:
    // ---- The panel
    void DrawPanel(DebugGui& gui);
    void DrawMainInfo(DebugGui& gui) const;
    void DrawCheats(DebugGui& gui);
    void DrawTilePicker(DebugGui& gui);
    void DrawDebugTools(DebugGui& gui);
    void HoldInput(bool hold);

    // ---- What is drawn on the board
    void DrawOverlays(DebugGui& gui, const BoardData& board);
    void DrawTileStatus(DebugGui& gui, DefaultTile& tile);
    void DrawPieceStatus(DebugGui& gui, Match3BoardPiece& piece);
    bool DrawCell(DebugGui& gui, Rect area, std::string text, bool takesTaps) const;
    void DrawIcon(DebugGui& gui, Rect cell, Vector2 corner, const Sprite* icon) const;
    Rect OnPanel(Vector3 least, Vector3 most) const;
    Rect AreaOf(const Match3BoardPiece& piece) const;
    bool IsSelecting() const { return visibleBoardElementsInfo && activateSelectionForBoardElementsInfo; }
    void PlaceTile(Match3BoardPiece& piece) const;

    bool showGeneralPanel = true;
    bool visibleCheats = false, setNextTileToSpawn = false, visiblePowerUps = false, visibleDebugTools = false;
    bool visibleBoardPiecesStatus = false, visibleSpawnersInfo = false, visibleHealthInBoardPieces = false;
    bool visibleTilesStatus = false, visibleTilesIds = false;
    bool visibleBoardElementsInfo = false, activateSelectionForBoardElementsInfo = true;
    bool visibleStabilityCheckerInfo = false;
    Ref<Match3BoardPiece> selectedPiece;
    Ref<DefaultTile> selectedTile;
    float scroll = 0, currentScore = 0;

    Ref<AbstractTileInput> heldInput;
    bool holdsInput = false;
    double timeScaleAtStart = 1;
};

}    // namespace game
