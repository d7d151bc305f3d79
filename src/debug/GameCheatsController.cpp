/*
 * Draws the cheat panel of a level and, over the board, the state of its cells and tiles. OnGui
 * runs the whole of it: controls are drawn and answered in the same call, so a flag that a button
 * flips decides at once what the rest of that call draws. The picker holds the choice of tile and
 * is filled anew when a board starts; a tap on a cell hands that choice to PlaceTile. The panel
 * also borrows two things from the game, its input and the speed of time, and OnDestroy gives both
 * back.
 */
#include "GameCheatsController.h"

#include "app/popups/PopUpManager.h"
#include "debug/BoardTexts.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Collider.h"
#include "engine/ui/Dispatcher.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/AbstractTileInput.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/DataController.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/PlacingTilesInDebugState.h"

namespace game {

// ---- The controller's start and end

void GameCheatsController::OnStart() {
    if (!forceActivation) {
        Enabled(false);
        return Host().Destroy(*this);
    }
    timeScaleAtStart = The<Clock>().Scale();
    if (!lockIconTexture) lockIconTexture = DataController::GetGizmo("Lock");
    if (!unlockIconTexture) unlockIconTexture = DataController::GetGizmo("Unlock");
    if (!ownerIconTexture) ownerIconTexture = DataController::GetGizmo("Owner");
    if (!catchingCamera) catchingCamera = Camera::Main();
    // A board may have started before this controller did, so the one in play is loaded here as
    // well; the subscription covers those that start later.
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData& board) { picker.Load(board); }));
    if (auto* board = Match3BoardGameLogic::CurrentBoard()) picker.Load(*board);
}

void GameCheatsController::OnDestroy() {
    AbstractController::OnDestroy();
    if (!Process::IsRunning()) return;
    HoldInput(false);
    The<Clock>().Scale(timeScaleAtStart);
}

// Other parts of the game lock the tiles' input too, so the panel unlocks only what it has locked itself.
void GameCheatsController::HoldInput(bool hold) {
    // DrawPanel calls this on every pass, so only a change may act. The exchange stores the new
    // wish and returns the old one: for false, true, true the input is locked once, at the first
    // true.
    if (std::exchange(holdsInput, hold) == hold) return;
    The<Dispatcher>().enabled = !hold;
    if (hold) {
        // The instance that was locked is kept, so that the same one is unlocked later, even if
        // another has become the current instance by then.
        heldInput = AbstractTileInput::Instance();
        heldInput->DisableInput();
    } else if (heldInput) heldInput->EnableInput();
}

// ---- The panel

void GameCheatsController::OnGui(DebugGui& gui) {
    // The overlays come before the panel, so where both cover a spot the panel's control is drawn
    // later and takes the tap.
    if (auto* board = Match3BoardGameLogic::CurrentBoard(); board && catchingCamera) DrawOverlays(gui, *board);

    auto screen = The<Screen>().Size();
    // The sizes follow the screen's height. With the default ratios and a height of 1000, rows are
    // 50 high and 10 apart, the toggle stands at 50, and the rest begins at 50 + 50 + 10 = 110.
    // When folded, the column is 50 * 3.2 = 160 wide.
    gui.rowHeight = screen.y * buttonsHeighRatio;
    gui.rowSpacing = screen.y * paddingHeighRatio;
    float top = screen.y * initialSpaceHeighRatio, header = screen.y * headerButtonsSpaceHeighRatio + gui.rowSpacing;
    float width = showGeneralPanel ? screen.x * globalPanelWidthRatio : gui.rowHeight * 3.2f, unscrolled = 0;
    // The toggle has a column of its own with a scroll offset that is thrown away, so it stays in
    // place while the cheats below it scroll.
    gui.Column({{0, top}, {width, screen.y}}, unscrolled,
               [&] { showGeneralPanel = gui.Toggle("Cheats", showGeneralPanel); });
    if (showGeneralPanel)
        gui.Column(Rect::Between({0, top + header}, {width, screen.y}), scroll, [&] { DrawPanel(gui); });
}

// A button that says "Show" or "Hide" before the name. Tells whether that is shown now.
static bool Fold(DebugGui& gui, const std::string& name, bool& isShown) {
    // Button gives true on a tap, and the exclusive or then flips the flag. The text was built
    // before that, so it changes only on the next pass.
    return isShown ^= gui.Button((isShown ? "Hide " : "Show ") + name);
}

void GameCheatsController::DrawPanel(DebugGui& gui) {
    gui.Label("Size");
    globalPanelWidthRatio = gui.Slider("Size", globalPanelWidthRatio, 0.1f, 1);
    DrawMainInfo(gui);

    // While the tile cheats are open the game's own input is held, so that a tap on a cell isn't
    // also played as a move. Folding the whole panel skips this line, and the hold then stays as
    // it was.
    HoldInput(Fold(gui, "Tiles", visibleCheats));
    if (visibleCheats) DrawCheats(gui);
    if (Fold(gui, "Power Ups", visiblePowerUps)) {
        gui.Label("------ Power Ups ------");
        gui.Box("PowerUps:");
        gui.Label("Prefabs:");
    }
    if (Fold(gui, "Debug Tools", visibleDebugTools)) DrawDebugTools(gui);
}

static std::optional<Colour> TintIf(bool isMeant, Colour tint) { return isMeant ? std::optional(tint) : std::nullopt; }

void GameCheatsController::DrawMainInfo(DebugGui& gui) const {
    auto& logic = *Match3BoardGameLogic::Instance();
    // Phases other than Won and Lost count as NONE, for which TintIf drops the colour picked
    // below.
    auto gameStatus = logic.Phase() == EndPhase::Won    ? GameStatus::WIN
                      : logic.Phase() == EndPhase::Lost ? GameStatus::LOSE
                                                        : GameStatus::NONE;
    gui.Box(Format("Win/Lose Status: {0}", NameOf(gameStatus)),
            TintIf(gameStatus != GameStatus::NONE, gameStatus == GameStatus::WIN ? winColor : loseColor));
    bool isStable = StabilityChecker::Instance()->IsStable();
    gui.Box(Format("Stable Board: {0}", isStable), isStable ? stableBoardColor : unstableBoardColor);
    gui.Box(Format("Score: {0}", currentScore));
    gui.Box(Format("Board: {0}/{1}", logic.CurrentBoardCount(), logic.TotalBoardCount()));
    auto statusOf = [](auto* condition) { return condition ? condition->GetCurrentStatusString() : ""; };
    gui.Box(Format("Win Condition: [{0}]", statusOf(logic.CurrentWinCondition())));
    gui.Box(Format("Lose Condition: [{0}]", statusOf(logic.CurrentLoseCondition())));
}

void GameCheatsController::DrawCheats(DebugGui& gui) {
    auto& logic = *Match3BoardGameLogic::Instance();
    gui.Label("------ CHEATS ------");
    gui.Box("LEVEL:");
    // The check comes first, so without a next board the button isn't drawn at all.
    if (logic.HasNextBoard() && gui.Button("Next Board")) logic.ShowNextBoard();
    if (gui.Button("Win")) logic.FinishGame(true);
    if (gui.Button("Lose")) logic.FinishGame(false);
    if (gui.Button("Reload")) {
        PopUpManager::Instance()->Reset();
        The<Scenes>().Load(The<Scenes>().Active()->name);
    }
    if (gui.Button("Reshuffle")) FindController<BoardShuffleController>()->ForceReshuffle({});
    gui.Box("TILES:");
    DrawTilePicker(gui);
    setNextTileToSpawn = gui.Toggle("Set next tile to spawn", setNextTileToSpawn);
}

static const Sprite* PictureOfTile(const DefaultTile& tile) {
    auto* view = tile.Host().FindBelow<View>();
    // The renderer that the view names is preferred; one found below the object is only a
    // fallback, and with neither the button gets no picture.
    auto* renderer =
        view && view->spriteRenderer ? view->spriteRenderer.Get() : tile.Host().FindBelow<SpriteRenderer>();
    return renderer ? renderer->sprite : nullptr;
}

void GameCheatsController::DrawTilePicker(DebugGui& gui) {
    static const std::string tileOptions[]{"By Prefabs", "By Types"};
    picker.tileOptionsIndex = gui.Grid(picker.tileOptionsIndex, tileOptions, 2, selectionColor);
    auto choice = [&](std::string_view text, bool isSelected, const Sprite* picture = nullptr) {
        return gui.Button(std::string(text), TintIf(isSelected, selectionColor), picture);
    };
    if (picker.tileOptionsIndex == TilePicker::INDEX_TILES_PREFABS) {
        gui.Label("Prefabs:");
        for (auto* tile : picker.tiles) {
            auto colour = tile->color == TileColorType::None ? "" : Format(" ({0})", NameOf(tile->color));
            if (choice(tile->Host().name + colour, tile == picker.selectedTile, PictureOfTile(*tile)))
                picker.selectedTile = tile;
        }
        return;
    }
    gui.Label("Types:");
    // SelectType changes the lists of colours but not tileTypes, so it may be called inside this
    // loop. As the colours are drawn afterwards, they already fit the new type in the same pass.
    for (auto type : picker.tileTypes)
        if (choice(NameOf(type), type == picker.selectedType)) picker.SelectType(type);
    gui.Label("Allowed colors:");
    if (picker.currentTileColors.empty()) gui.Box("None");
    for (auto color : picker.currentTileColors)
        if (choice(color == TileColorType::None ? "Random" : NameOf(color), color == picker.selectedColor))
            picker.selectedColor = color;
}

static void DrawStabilityLocks(DebugGui& gui, const StabilityChecker& checker) {
    gui.Box("Stability Checker Lock Objects: ");
    gui.Label(Format("UnStableLock = {0}", checker.UnstableLock()));
    for (auto& [id, locks] : checker.LockObjets)
        gui.Label(
            Format("Obj = {0}:{1}. Locks = {2}", locks.owner ? locks.owner->Host().name : "None", id, locks.count));
}

void GameCheatsController::DrawDebugTools(DebugGui& gui) {
    auto toggle = [&](std::string text, bool& isOn) { return isOn = gui.Toggle(std::move(text), isOn); };
    gui.Label("------ DEBUG TOOLS ------");
    Fold(gui, "Board Pieces Status", visibleBoardPiecesStatus);
    Fold(gui, "Tiles Status", visibleTilesStatus);

    auto scale = static_cast<float>(The<Clock>().Scale());
    gui.Label(Format("Time Scale ({0})", scale));
    // The clock's scale was narrowed to float above, so both sides are compared in the same type
    // and only a moved slider writes. A wish of 2.37 becomes 23.7, then 24, then 2.4.
    if (float wanted = gui.Slider("Time Scale", scale, minTimeScale, maxTimeScale); wanted != scale)
        The<Clock>().Scale(std::round(wanted * 10) / 10.0);    // in tenths, so that 1 can be found again

    if (visibleBoardPiecesStatus) {
        toggle("Show spawners info in board pieces", visibleSpawnersInfo);
        toggle("Show health in board pieces", visibleHealthInBoardPieces);
    }
    if (visibleTilesStatus) toggle("Show tiles IDs", visibleTilesIds);
    // The overlays' cells are what a selecting tap lands on, so with both overlays off this toggle
    // isn't drawn, though its flag keeps its value.
    if ((visibleBoardPiecesStatus || visibleTilesStatus) &&
        toggle("Show board elements info", visibleBoardElementsInfo)) {
        toggle("Activate selection for showing board elements info", activateSelectionForBoardElementsInfo);
        if (selectedPiece) gui.Box(BoardTexts::Info(*selectedPiece));
        if (selectedTile) gui.Box(BoardTexts::Info(*selectedTile));
    }
    auto& checker = *StabilityChecker::Instance();
    checker.activateLog = toggle("Show Stability Checker info", visibleStabilityCheckerInfo);
    if (visibleStabilityCheckerInfo) DrawStabilityLocks(gui, checker);
}

// ---- What is drawn on the board

// The control that is drawn last takes the tap. So a tap places a tile while the cheats are shown; otherwise it selects
// the cell, or the tile if cells aren't shown.
void GameCheatsController::DrawOverlays(DebugGui& gui, const BoardData& board) {
    if (!visibleTilesStatus && !visibleBoardPiecesStatus && !visibleCheats) return;
    // Tiles get a full pass before the first cell is drawn; in a single pass a tile could be drawn
    // after a neighbouring cell and take its tap where they overlap.
    for (auto* piece : board.GetAllPieces(false))
        if (visibleTilesStatus && piece->Tile()) DrawTileStatus(gui, *piece->Tile());
    for (auto* piece : board.GetAllPieces(false)) {
        if (visibleBoardPiecesStatus) DrawPieceStatus(gui, *piece);
        if (visibleCheats && !piece->IsEmpty() && DrawCell(gui, AreaOf(*piece), {}, true)) PlaceTile(*piece);
    }
}

void GameCheatsController::DrawTileStatus(DebugGui& gui, DefaultTile& tile) {
    auto* renderer = tile.view ? tile.view->spriteRenderer.Get() : nullptr;
    if (!renderer) return;
    // The sprite is taken as centred on its object, so half its drawn size to either side gives
    // the two corners: a size of 2 by 2 at (5, 3), unturned and unscaled, reaches from (4, 2) to
    // (6, 4).
    auto place = renderer->Host().ToWorld();
    auto area = OnPanel(place.Point(-renderer->DrawnSize() / 2), place.Point(renderer->DrawnSize() / 2));
    // The id stands below what the cell says of itself.
    auto id = visibleTilesIds ? (visibleBoardPiecesStatus ? "\n\n\n" : "") + ToText(tile.Id()) : "";
    if (DrawCell(gui, area, std::move(id), IsSelecting())) selectedTile = &tile;
    if (tile.owner) DrawIcon(gui, area, {0, 1}, ownerIconTexture);
}

void GameCheatsController::DrawPieceStatus(DebugGui& gui, Match3BoardPiece& piece) {
    auto area = AreaOf(piece);
    if (!piece.IsEmpty()) {
        if (piece.owner) DrawIcon(gui, area, {0, 1}, ownerIconTexture);
        DrawIcon(gui, area, {1, 1}, piece.IsLocked() ? lockIconTexture : unlockIconTexture);
    }
    auto status = BoardTexts::CellStatus(piece, visibleSpawnersInfo, visibleHealthInBoardPieces);
    if (!DrawCell(gui, area, std::move(status), IsSelecting())) return;
    selectedPiece = &piece;
    // The cell's control is drawn over that of its tile, so the tap has to choose the tile too. On
    // a cell without one this clears the old choice.
    if (visibleTilesStatus) selectedTile = piece.Tile();
}

// A cell that takes no taps leaves them to the game.
bool GameCheatsController::DrawCell(DebugGui& gui, Rect area, std::string text, bool takesTaps) const {
    auto style = DebugGui::Lettering(std::round(gui.rowHeight * 0.45f), {0.5f, 1});
    style.outline = Colour::Hex(0x000000);
    style.outlineWidth = 1.5f;
    auto veil = TintIf(!showCells, Colour::Hex(0x000000, 0.2f));
    // The area shrinks around its centre, so a cell 100 wide is drawn 96 wide and leaves a gap of
    // 4 to an adjoining one.
    area = Rect::Around(area.Centre(), area.size * 0.96f);
    if (takesTaps) return gui.ButtonAt(area, std::move(text), style, veil);
    gui.BoxAt(area, std::move(text), style, veil);
    return false;
}

void GameCheatsController::DrawIcon(DebugGui& gui, Rect cell, Vector2 corner, const Sprite* icon) const {
    // The corner scales the room that is left: in a cell 100 wide at 200, an icon of 50 has 50 to
    // spare, so a corner of 0 puts it at 200 and a corner of 1 at 250.
    auto size = cell.size * boardPieceIconRatio;
    gui.PictureAt({cell.position + (cell.size - size) * corner, size}, icon);
}

Rect GameCheatsController::OnPanel(Vector3 least, Vector3 most) const {
    // The screen's y grows upwards and the panel's downwards, so the panel's upper left corner is
    // made of the least x and the greatest y.
    auto point = [&](float x, float y) { return DebugGui::Flipped(catchingCamera->ScreenPoint({x, y, least.z})); };
    return Rect::Between(point(least.x, most.y), point(most.x, least.y));
}

Rect GameCheatsController::AreaOf(const Match3BoardPiece& piece) const {
    auto bounds = piece.Host().Need<Collider>().WorldBounds();
    return OnPanel(bounds.min, bounds.max);
}

void GameCheatsController::PlaceTile(Match3BoardPiece& piece) const {
    auto kind = picker.Pick();
    if (!kind) return;
    if (setNextTileToSpawn) {
        // In this mode a tap on a cell that isn't a spawner does nothing.
        if (piece.IsTileSpawner()) piece.tileSpawner->nextTile.emplace(kind->type, kind->color);
    } else if (!piece.Tile() || PlacingTilesInDebugState::CanBeReplaced(*piece.Tile())) {
        piece.BoardRenderer->SpawnSpecificTileAt(piece.boardPosition, kind->type, kind->color);
        // The check follows the spawn so that it sees the new tile.
        Match3BoardGameLogic::TryCheckStableBoard();
    }
}

}    // namespace game
