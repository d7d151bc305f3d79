#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/MatchRules.h"
#include "content/board/Tiles.h"
#include "engine/base/Strings.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/play/Move.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/board/View.h"
#include "match3/board/tiles/MovableTile.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/board/HintsController.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/board/BH_BoardAnimations.h"
#include "match3/presentation/effects/EffectsController.h"
#include "tests/match3/BoardFixture.h"
#include "tests/match3/RandomLevel.h"

namespace game {
namespace {

// A level with everything that the game has, and a player who touches it anywhere and at any time.
class SoakGame : public BoardFixture {
public:
    SoakGame(const std::string& text, std::uint32_t seed) : random(seed) {
        The<Random>().Seed(seed);
        RegisterBoard();
        RegisterTiles();
        RegisterEffects();
        RegisterGoalsAndLimits();
        game.DestroyNow(game.Need<BoardAnimations>());
        logic->TileMovementService->BoardAnimations = &game.Add<BH_BoardAnimations>();
        game.Add<MatchesUndoer>();
        AddMatchesFinder(game);
        ControllerManager::Instance()->controllers = {&game.Add<MoveController>(),
                                                      &moves,
                                                      &game.Add<HintsController>(),
                                                      &game.Add<BoardShuffleController>(),
                                                      &game.Add<BH_ObjectiveDestroyerController>(),
                                                      &game.Add<EffectsController>()};
        input.Add<ScreenRaycaster>();
        input.Add<DragRecognizer>();
        input.Add<TapRecognizer>();
        input.Add<TilePlayerInput>();
        BoardShuffleController::MovesDone = 0;
        counting +=
            logic->TileMovementService->OnCountNewMovement.Subscribe([] { ++BoardShuffleController::MovesDone; });

        logic->LevelBoardData->Host().DestroyNow();
        logic->boardVisualContainer = &game;
        logic->timeToChangeBoard = 0.5f;
        auto& loader = game.Add<LevelLoader>();
        loader.levelAsset = text;
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
        logic->Init();
        logic->SetLevelLoader(loader);
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        Trace();
        logic->StartGame(0);
    }
    void TestBody() override {}

    bool IsOver() const { return logic->Phase() != EndPhase::Playing; }

    // Lets the board come to rest. Tells what is wrong with it then, or nothing.
    std::string Rest() {
        constexpr int mostFrames = 60 * 60, quietFrames = 12;    // a reshuffle begins 0.1 s after the board is stable
        int quiet = 0;
        for (int frame = 0; quiet < quietFrames; ++frame) {
            if (frame == mostFrames) { Debug(); return "never settles"; }
            process.RunFrames(1);
            quiet = IsSettled() && !FindController<BoardShuffleController>()->IsBoardReshuffling ? quiet + 1 : 0;
        }
        return FindFault();
    }

    void Touch() {
        auto pieces = logic->CurrentBoardData->GetAllPieces(true);
        auto* tile = pieces[random.Range(0, static_cast<int>(pieces.size()))]->Tile();
        static constexpr std::array<Vector2, 4> ways{Vector2{-30, 0}, {0, 30}, {30, 0}, {0, -30}};
        Vector2 way = ways[random.Range(0, 4)];
        if (random.Value() < 0.5f && IsSettled())
            if (auto* move = moves.GetRandomPossibleMatch()) {
                tile = move->triggeredTile.Get();
                if (move->tileMovement != TileMoveDirection::Count)
                    way = ways[static_cast<std::size_t>(move->tileMovement)];
            }
        if (!tile) return;
        bool isSpecial = dynamic_cast<DestructibleComboTile*>(tile) || dynamic_cast<MovableTile*>(tile);
        if (isSpecial && random.Value() < 0.5f) input.Need<TapRecognizer>().OnGesture.Raise({&tile->Host(), {}});
        else input.Need<DragRecognizer>().OnGesture.Raise({DragPhase::Started, &tile->Host(), way});
    }

    // Each cell with the number of its tile's kind, unless that is plain, and its colour. Signs behind tell what is
    // going on there.
    std::string Picture() {
        std::string picture;
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) {
            if (piece->boardPosition.Col == 0) picture += "\n";
            auto text = DescribeCell(*piece);
            picture += text + std::string(text.size() < 6 ? 6 - text.size() : 1, ' ');
        }
        return picture;
    }

    std::string Counts() {
        auto* limit = logic->CurrentLoseCondition();
        auto* goal = logic->CurrentWinCondition();
        return Format("board {0}, {1} moves, {2} to do, {3} locks, phase {4}", logic->CurrentBoardCount(),
                      limit ? limit->GetLoseCondLeft() : 0, goal ? goal->GetObjectivesLeft() : 0,
                      StabilityChecker::Instance()->UnstableLock(), static_cast<int>(logic->Phase()));
    }

    void Run(int frames) { process.RunFrames(frames); }

    using BoardFixture::log;
    Random random;    // the player's own

    Connections tracing;
    void Trace() {
        if (!std::getenv("SOAK_TRACE")) return;
        auto say = [](const char* what, Match3BoardElement& e) {
            auto* tile = dynamic_cast<DefaultTile*>(&e);
            auto* piece = tile ? tile->BoardPiece() : nullptr;
            auto* view = e.view.Get();
            printf("%.3f %s %s in %s health %d view %s src %s\n", The<Clock>().Now(), what, e.Host().name.c_str(), piece ? piece->Host().name.c_str() : "-", e.health, view ? typeid(*view).name() : "-",
            e.sourceDestroy ? e.sourceDestroy->Host().name.c_str() : "-");
        };
        tracing += Match3BoardElement::OnStartElementDestroy.Subscribe([=](Match3BoardElement& e) { say("destroy", e); });
        tracing += Match3BoardElement::OnStartElementHit.Subscribe([=](Match3BoardElement& e) { say("hit", e); });
        tracing += Match3BoardElement::OnAnyElementDestroyed.Subscribe([=](Match3BoardElement& e) { say("gone", e); });
        tracing += MatchRuleBase::OnMatchRuleRaised.Subscribe([=](MatchRuleBase& r, const TileList& t) { printf("%.3f rule %s", The<Clock>().Now(), r.Host().name.c_str()); for (auto& x : t) printf(" %s", x->BoardPiece()->Host().name.c_str()); printf("\n"); });
        tracing += DefaultTile::OnTileTap.Subscribe([=](DefaultTile& e) { say("tap", e); });
        tracing += logic->TileMovementService->OnUserStartedTilesSwitch.Subscribe([=](DefaultTile& e, DefaultTile* o) { say("drag", e); if (o) say("  other", *o); });
    }
    void Debug() {
        auto say = [](const char* what, const Component* c) { if (c) printf("    %s: %s on %s\n", what, typeid(*c).name(), c->Host().name.c_str()); };
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) {
            if (!piece->owner && !piece->IsLocked() && (!piece->Tile() || !piece->Tile()->HasPendingAction())) continue;
            say("cell", piece); say("cell owner", piece->owner.Get()); say("tile", piece->Tile());
            if (auto* tile = piece->Tile()) { say("owner", tile->owner.Get()); say("source", tile->sourceDestroy.Get()); say("mover", tile->sourceMovement.Get()); printf("    locked %d moving %d act %d fall %d at %f %f cell %f %f vel %f\n", tile->IsLocked(), tile->IsMoving(), tile->IsMoveEnabled(), tile->movement ? tile->movement->isFalling : 0, tile->LocalPosition().x,tile->LocalPosition().y, piece->LocalPosition().x, piece->LocalPosition().y, tile->movement ? tile->movement->MoveVel : 0.0f); say("portal from", piece->portalFromBoardPiece.Get()); say("portal to", piece->portalToBoardPiece.Get()); say("bottom", piece->Bottom()); printf("working %d switching %d combining %d\n", tile->IsWorking(), tile->isTileSwitching, tile->isTileCombining); }
        }
        printf("can %d frisbies %d locked %d stable %d\n", logic->canWinLoseChecked, logic->frisbiesFlying, LockChecker::Instance()->IsLocked(), StabilityChecker::Instance()->UnstableLock());
        for (auto& line : log.lines) if (line.level >= LogLevel::Warning) printf("    LOG %s\n", line.text.c_str());
        fflush(stdout);
    }
private:
    static std::string DescribeCell(const Match3BoardPiece& piece) {
        auto* tile = piece.Tile();
        std::string text = piece.IsEmpty() ? (piece.allowTileFalling ? "_" : "#") : tile ? "" : ".";
        if (tile && tile->TileType != TileType::NORMAL) text += std::to_string(static_cast<int>(tile->TileType));
        if (tile && tile->color != TileColorType::None) text += NameOf(tile->color).front();
        if (piece.IsLocked()) text += '!';
        if (piece.owner || (tile && tile->owner)) text += '@';
        if (tile && tile->IsMoving()) text += '~';
        if (tile && tile->isBeingDestroyed) text += 'x';
        if (tile && (tile->isTileSwitching || tile->isTileCombining)) text += 's';
        return text;
    }

    std::string FindFault() {
        auto& board = *logic->CurrentBoardData;
        for (auto* tile : board.Host().FindAllBelow<DefaultTile>()) {
            auto* piece = tile->BoardPiece();
            if (!piece || piece->Tile() != tile) return "a tile without a cell: " + tile->Host().name;
            if ((tile->LocalPosition() - piece->LocalPosition()).Length() > 0.001f)
                return "a tile away from its cell " + piece->Host().name + " " + tile->Host().name;
            FallDirection direction;
            if (tile->movement && tile->movement->CheckMovement(direction, true))
                return "a tile hangs above a free cell: " + piece->Host().name;
        }
        for (auto* piece : board.GetAllPieces(false)) {
            if (piece->Tile() && piece->Tile()->BoardPiece() != piece)
                return "a cell whose tile doesn't link back: " + piece->Host().name;
            if (piece->owner || (piece->Tile() && piece->Tile()->owner))
                return "claimed for ever: " + piece->Host().name;
        }
        if (IsOver()) return "";
        if (logic->MatchesFinder->FindMatches(true)) return "a match is left";
        if (!moves.HasPossibleMatches() && !board.Host().FindBelow<DestructibleComboTile>() &&
            !board.Host().FindBelow<MovableTile>())
            return "no move is left";
        return "";
    }

    SceneObject& input = The<Scenes>().Add("Input");
    PossibleMatchesController& moves = game.Add<PossibleMatchesController>();
    Connections counting;
};

int Setting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

std::string MakeLevel(std::uint32_t seed) {
    Process process;
    RegisterTiles();
    return RandomLevel(seed).Text();
}

// SOAK_TOUCHES=10000 plays longer, and SOAK_SEED=17 begins with that level.
TEST(SoakTest, TheBoardAlwaysComesToRest) {
    int touches = Setting("SOAK_TOUCHES", 200), most = Setting("SOAK_FAULTS", 1);
    for (int seed = Setting("SOAK_SEED", 1); touches > 0 && most > 0; ++seed) {
        auto level = MakeLevel(seed);
        SoakGame game(level, seed);
        auto fault = game.Rest();
        for (int rounds = 0; fault.empty() && rounds < 8 && !game.IsOver(); ++rounds) {
            for (int burst = game.random.Range(1, 5); burst > 0; --burst, --touches) {
                game.Touch();
                game.Run(game.random.Range(0, 40));
            }
            fault = game.Rest();
        }
        static constexpr std::string_view faultsOfLevels[] = {"Master NOT ASSIGNATED", "OVERLAPPING", "OUT OF BOARD", "Board element to go not found", "ISN'T POSSIBLE MATCH", "can't lead to"};
        for (auto& line : game.log.lines)
            if (line.level == LogLevel::Error && fault.empty() && std::ranges::none_of(faultsOfLevels, [&](auto part) { return line.text.find(part) != std::string::npos; })) fault = "logged: " + line.text;
        if (!fault.empty()) {
            ADD_FAILURE() << "SOAK_SEED=" << seed << ": " << fault << "\n" << game.Counts() << game.Picture();
            --most;
        }
    }
}

}    // namespace
}    // namespace game
