/*
 * Draws small readouts over a level: the time per frame, the size of an object tree, and the news
 * that a goal or limit has reported. The counters work in two steps, with OnFrame updating a
 * number that OnGui then writes. HUD is driven by events instead: it hooks itself to the
 * conditions of the current board, does so anew whenever a board starts, and sets flags that
 * decide what its OnGui says.
 */
#include "Indicators.h"

#include "debug/GameCheatsController.h"
#include "engine/ui/Image.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// A light rim keeps the dark letters legible on any background.
static TextStyle RimmedLettering(float size, Vector2 align, Colour colour) {
    auto style = DebugGui::Lettering(size, align);
    style.colour = colour;
    style.outline = Colour();
    style.outlineWidth = size / 10;
    return style;
}

static void DrawTopLine(DebugGui& gui, float left, std::string text, Vector2 align, Colour colour) {
    auto screen = The<Screen>().Size();
    float height = std::floor(screen.y * 2 / 100);
    gui.LabelAt({{left, 0}, {screen.x, height}}, std::move(text), RimmedLettering(height, align, colour));
}

// Each frame moves the mean a tenth of the way to the newest time: 0.020 followed by a frame of
// 0.030 gives 0.021. It starts from 0, so the first readings are too low.
void FPSCounter::OnFrame() { deltaTime += (The<Clock>().RealDelta() - deltaTime) * 0.1f; }

void FPSCounter::OnGui(DebugGui& gui) {
    // The test for 0 also keeps 1 / deltaTime below from dividing by zero.
    if (hideFPS || deltaTime <= 0) return;
    DrawTopLine(gui, 0, Format("{0:0.0} ms ({1} fps)", deltaTime * 1000, std::lround(1 / deltaTime)), at::topLeft,
                {0, 0, 0.5f});
}

static int CountObjects(const SceneObject& root) {
    int count = 1;
    for (auto& child : root.Children()) count += CountObjects(*child);
    return count;
}

// The whole tree is walked anew in every frame, and without a parent the count is 0.
void GameObjectCounter::OnFrame() { children = parent ? CountObjects(*parent) : 0; }

void GameObjectCounter::OnGui(DebugGui& gui) {
    DrawTopLine(gui, 1, Format("Board gameobjects: {0}", children), at::topRight, {0, 0, 0});
}

void HUD::OnStart() {
    Keep(Match3BoardGameLogic::OnInitialized.Subscribe(this, &HUD::ListenToBoard));
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData&) { ListenToBoard(); }));
    Keep(Match3BoardGameLogic::OnRestartGame.Subscribe([this] { loseChecked = false; }));
    // A board may be in play already, with its events gone by.
    ListenToBoard();
}

void HUD::ListenToBoard() {
    auto& logic = *Match3BoardGameLogic::Instance();
    // The hooks to the previous conditions go first; otherwise a condition that is still current
    // would report twice.
    conditions = {};
    if (auto* limit = logic.CurrentLoseCondition()) {
        conditions += limit->OnLoseChecked.Subscribe([this] { loseChecked = true; });
        if (auto* moves = dynamic_cast<MoveLoseCondition*>(limit))
            conditions +=
                moves->OnNewMove.Subscribe([moves] { LogInfo(Format("-- Movements left: {0}", moves->MovesLeft)); });
    }
    if (auto* goal = logic.CurrentWinCondition())
        conditions += goal->OnWinChecked.Subscribe([this] {
            LogInfo(" HUD: OnWinChecked");
            winChecked = true;
        });
}

void HUD::OnGui(DebugGui& gui) {
    auto say = [&](std::string text) {
        gui.LabelAt({{10, 30}, {100, 30}}, std::move(text), RimmedLettering(20, at::left, {0, 0, 0}));
    };
    if (winChecked) say("YOU WIN!!!");
    if (loseChecked) say("YOU LOSE :(");
}

void DebugColor::OnFrame() {
    if (image) image->colour = IsCalm() ? Colour{0, 1, 0} : Colour{1, 0, 0};
}

bool DebugColorStableBoard::IsCalm() const { return StabilityChecker::Instance()->IsStable(); }

bool DebugColorAnyTilePendingAction::IsCalm() const {
    return !Match3BoardGameLogic::Instance()->CheckAnyTilePendingAction();
}

void BoardDebugController::OnCreate() {
    if (auto* counter = Host().Find<FPSCounter>()) Host().Destroy(*counter);
    if (auto* cheats = Host().Find<GameCheatsController>()) Host().Destroy(*cheats);
}

}    // namespace game
