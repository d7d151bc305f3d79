#include "LevelScreen.h"

#include "app/flow/ApplicationFSM.h"
#include "app/overlay/FadeService.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/MatchRuleBase.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/BH_BGsController.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/hud/GameUIController.h"
#include "match3/presentation/views/BH_ChainLayeredTileView.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

// ---- The course of a level

void LevelScreen::OnStart() { StartRoutine(Play()); }

// A scene that was opened by itself waits for the services.
Routine LevelScreen::Play() {
    while (!FindService<IFadeService>()) co_await NextFrame{};
    auto& session = *GameSessionData::Find();
    if (session.CurrentLevel < 1) session.CurrentLevel = Service<SavegameManagerService>().MaxLevelWon() + 1;
    backgrounds->Init();
    ui->Init();
    cameras->Init();

    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &LevelScreen::ShowGoals));
    Keep(Match3BoardGameLogic::OnStartBoard.Subscribe([this](BoardData&) { ShowGoals(); }));
    Keep(The<Screen>().OnResized.Subscribe(this, &LevelScreen::Arrange));
    Keep(logic->OnWinFinished.Subscribe([this] { End(true); }));
    Keep(logic->OnLoseFinished.Subscribe([this] { End(false); }));

    logic->Init();
    logic->SetLevelLoader(*loader);
    logic->LoadLevel();
    logic->ShowHideBoard(true);
    BoardShuffleController::MovesDone = 0;
    logic->StartGame(0);
    Service<IFadeService>().Hide();

    Keep(AbstractWinCondition::OnConditionUpdated.Subscribe([this](AbstractWinCondition&) { RefreshNumbers(); }));
    Keep(StabilityChecker::Instance()->OnPostStableBoard.Subscribe(this, &LevelScreen::RefreshNumbers));
    Keep(logic->TileMovementService->OnCountNewMovement.Subscribe(this, &LevelScreen::CountMove));
    Keep(logic->TileMovementService->OnCurrentLoseCondition.Subscribe(this, &LevelScreen::CountMove));
    Keep(logic->TileMovementService->OnUserStartedTilesSwitch.Subscribe([](auto&, auto*) { PostSound("TileSwitch"); }));
    Keep(MatchRuleBase::OnMatchRuleRaised.Subscribe([](auto&, auto&) { PostSound("TileMatch"); }));
    PostSound("PlayMusicGameplay");
}

void LevelScreen::CountMove() {
    ++BoardShuffleController::MovesDone;
    RefreshNumbers();
}

void LevelScreen::End(bool won) {
    if (won) {
        backgrounds->HandleOnFinalPartyFinished();
        auto& progress = Service<SavegameManagerService>();
        int level = GameSessionData::Find()->CurrentLevel++;
        progress.MaxLevelWon() = std::max(progress.MaxLevelWon(), level);
        progress.Save();
    }
    auto type = won ? PopUpType::LevelComplete : PopUpType::LevelFailed;
    auto& popup = PopUpManager::Instance()->PreloadPopUp<BasePopup>(type);
    popup.Initialize();
    Keep(popup.OnPopupClosed.Subscribe([] {
        GameSessionData::Find()->previousSceneType = SceneType::GameScene;
        Service<ApplicationFSMService>().ApplicationFSM().GoToHomeState();
    }));
    PopUpManager::Instance()->Show(type, false);
}

// ---- What the player has to know

void LevelScreen::ShowGoals() {
    for (auto& item : std::exchange(items, {})) item.count->Host().Parent()->Destroy();
    auto* goal = logic->CurrentWinCondition();
    if (auto* combined = dynamic_cast<CombinedWinCondition*>(goal))
        for (auto& part : combined->Conditions) AddGoal(*part);
    else if (goal) AddGoal(*goal);
    RefreshNumbers();
    Arrange();
}

static const Sprite* PictureOf(AbstractWinCondition& goal) {
    auto* tiles = dynamic_cast<DestroyTileWinCondition*>(&goal);
    if (tiles && tiles->TileType == TileType::LAYERED_FOOD_TILE) return The<Sprites>().Load("tiles/ice-1");
    if (dynamic_cast<BH_RemoveBorderLayerCondition*>(&goal)) return The<Sprites>().Load("board/grass-1");
    auto* sample = goal.GetConditionBoardElement();
    auto* shown = sample ? &sample->Host() : nullptr;
    if (auto* layers = shown ? shown->FindBelow<BH_ChainLayeredTileView>(Include::All) : nullptr;
        layers && !layers->layerElementsList.empty())
        shown = layers->layerElementsList.front().graphicLayer.Get();    // as it looks before the first hit
    auto* picture = shown ? shown->FindBelow<SpriteRenderer>(Include::All) : nullptr;
    return picture ? picture->sprite : The<Sprites>().Load("tiles/chain-1");
}

void LevelScreen::AddGoal(AbstractWinCondition& goal) {
    auto& icon = AddImage(*goals, "goal", Colour()).KeepProportions();
    icon.sprite = PictureOf(goal);
    TextStyle style{.size = 64, .outlineWidth = 7, .align = at::bottomRight, .wraps = false};
    auto& count = AddLabel(icon, "count", {}, style).Fill(0, -12, -12, 0);
    auto& checkmark = AddImage(icon, "checkmark", "interface/checkmark").PlaceAt(at::bottomRight, {-22, 22}, {72, 72});
    items.push_back({&goal, &count, &checkmark.Host()});
}

static int RemainingOf(AbstractWinCondition& goal) {
    if (auto* tiles = dynamic_cast<BH_RemoveTileWinCondition*>(&goal)) return tiles->GetRemainingTiles();
    if (auto* chains = dynamic_cast<BH_ChainedTileWinCondition*>(&goal)) return chains->GetRemainingTiles();
    if (auto* lamps = dynamic_cast<BH_LampTileWinCondition*>(&goal)) return lamps->GetRemainingTiles();
    if (auto* layers = dynamic_cast<BH_RemoveBorderLayerCondition*>(&goal)) return layers->GetRemaining();
    return std::max(goal.GetObjectivesLeft(), 0);
}

// Whoever looks at the board sees from the corner of the eye that a number has changed.
static void ShowNumber(Label& label, int number, SceneObject& jumping) {
    auto before = std::exchange(label.text, ToText(number));
    if (before.empty() || before == label.text) return;
    KillTweensOf(jumping);
    jumping.LocalScale({1, 1, 1});
    PunchScale(jumping, {0.25f, 0.25f, 0}, 0.35, 2, 0.5f);
}

void LevelScreen::RefreshNumbers() {
    constexpr int few = 5;
    if (auto* limit = logic->CurrentLoseCondition()) {
        ShowNumber(*moves, limit->GetLoseCondLeft(), moves->Host());
        moves->colour = limit->GetLoseCondLeft() > few ? Colour() : Colour::Hex(0xff5a4a);
    }
    for (auto& item : items) {
        if (!item.goal) continue;
        int remaining = RemainingOf(*item.goal);
        ShowNumber(*item.count, remaining, *item.count->Host().Parent());
        item.count->Host().Active(remaining > 0);
        item.checkmark->Active(remaining == 0);
    }
}

// ---- Where everything is

// The shorter side of the screen is 1080 units long.
void LevelScreen::Arrange() {
    constexpr float margin = 24, thickness = 300;
    bool isWide = The<Screen>().Aspect() > 1;
    canvas->match = isWide ? 1 : 0;
    bool isCrowded = items.size() > 3;
    goals->columns = isWide ? 1 + isCrowded : static_cast<int>(items.size());
    goals->cellSize = isCrowded ? Vector2{112, 112} : Vector2{148, 148};
    panel->kind = isWide ? Layout::Kind::Column : Layout::Kind::Row;
    panel->FitContent(!isWide, isWide);
    float edge = margin + thickness / 2;
    if (isWide) panel->PlaceAt(at::left, {edge, 0}, {thickness, 0});
    else panel->PlaceAt(at::top, {0, -edge}, {0, thickness});
}

}    // namespace game
