#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/MatchRules.h"
#include "content/board/Tiles.h"
#include "engine/base/Strings.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/play/TilePlayerInput.h"
#include "match3/board/setup/LevelLoader.h"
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
    SoakGame(const std::string& level, std::uint32_t seed) : random(seed) {
        The<Random>().Seed(seed);
        RegisterBoard();
        RegisterTiles();
        RegisterEffects();
        RegisterGoalsAndLimits();
        AddController<MoveController>();
        AddController<HintsController>();
        AddController<BoardShuffleController>();
        AddController<BH_ObjectiveDestroyerController>();
        AddController<EffectsController>();
        game.DestroyNow(game.Need<BoardAnimations>());
        logic->TileMovementService->BoardAnimations = &game.Add<BH_BoardAnimations>();
        game.Add<MatchesUndoer>();
        AddMatchesFinder(game);
        input.Add<ScreenRaycaster>();
        input.Add<DragRecognizer>();
        input.Add<TapRecognizer>();
        input.Add<TilePlayerInput>();
        Start(level);
    }
    void TestBody() override {}

    void Run(int frames) { process.RunFrames(frames); }

    bool IsOver() const { return logic->Phase() != EndPhase::Playing; }

    // Often a move that makes a match, else anything.
    void Touch() {
        static constexpr std::array<Vector2, 4> ways{Vector2{-30, 0}, {0, 30}, {30, 0}, {0, -30}};
        auto pieces = logic->CurrentBoardData->GetAllPieces(true);
        auto* tile = pieces[random.Range(0, static_cast<int>(pieces.size()))]->Tile();
        auto way = static_cast<std::size_t>(random.Range(0, 4));
        auto* move = random.Value() < 0.5f && IsSettled() ? moves.GetRandomPossibleMatch() : nullptr;
        if (move) tile = move->triggeredTile.Get();
        if (move && move->tileMovement != TileMoveDirection::Count) way = static_cast<std::size_t>(move->tileMovement);
        if (!tile) return;
        if (IsSpecial(tile) && random.Value() < 0.5f) input.Need<TapRecognizer>().OnGesture.Raise({&tile->Host(), {}});
        else input.Need<DragRecognizer>().OnGesture.Raise({DragPhase::Started, &tile->Host(), ways[way]});
    }

    // Lets the board come to rest. Tells what is wrong then, or nothing.
    std::string Rest() {
        constexpr int mostFrames = 60 * 60, quietFrames = 12;    // a reshuffle begins 0.1 s after the board is stable
        auto& shuffle = *FindController<BoardShuffleController>();
        for (int frame = 0, quiet = 0; quiet < quietFrames; ++frame) {
            if (frame == mostFrames) return "the board never comes to rest";
            Run(1);
            quiet = IsSettled() && !shuffle.IsBoardReshuffling ? quiet + 1 : 0;
        }
        for (auto* tile : logic->CurrentBoardData->Host().FindAllBelow<DefaultTile>())
            if (auto fault = FaultOf(*tile); !fault.empty()) return tile->Host().name + fault;
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false))
            if (piece->owner) return piece->Host().name + " is claimed for ever";
        if (!IsOver() && logic->MatchesFinder->FindMatches(true)) return "a match is left";
        auto* goal = logic->CurrentWinCondition();
        bool goesOn = goal && goal->isCompleted;    // with the next board
        if (!IsOver() && !goesOn && !CanMove()) return "no move is left";
        for (auto& line : log.lines)
            if (line.level == LogLevel::Error && !IsExpected(line.text)) return "logged: " + line.text;
        return "";
    }

    // The state of the level, and each cell with the number of its tile's kind, unless that is plain, and its colour.
    // Signs tell what is going on there.
    std::string Picture() {
        auto* limit = logic->CurrentLoseCondition();
        auto* goal = logic->CurrentWinCondition();
        auto text =
            Format("board {0}, {1} moves left, {2} tiles to go, {3} locks, phase {4}", logic->CurrentBoardCount(),
                   limit ? limit->GetLoseCondLeft() : 0, goal ? goal->GetObjectivesLeft() : 0,
                   StabilityChecker::Instance()->UnstableLock(), static_cast<int>(logic->Phase()));
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) {
            auto cell = DescribeCell(*piece);
            cell.resize(std::max<std::size_t>(cell.size() + 1, 6), ' ');
            text += (piece->boardPosition.Col == 0 ? "\n" : "") + cell;
        }
        return text;
    }

    Random random;    // the player's own

private:
    template<class T> T& AddController() {
        auto& controller = game.Add<T>();
        ControllerManager::Instance()->controllers.emplace_back(&controller);
        return controller;
    }

    void Start(const std::string& level) {
        BoardShuffleController::MovesDone = 0;
        counting =
            logic->TileMovementService->OnCountNewMovement.Subscribe([] { ++BoardShuffleController::MovesDone; });
        logic->LevelBoardData->Host().DestroyNow();
        logic->boardVisualContainer = &game;
        logic->timeToChangeBoard = 0.5f;
        auto& loader = game.Add<LevelLoader>();
        loader.levelAsset = level;
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
        logic->Init();
        logic->SetLevelLoader(loader);
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        logic->StartGame(0);
        Run(70);    // the first look for a move comes after a second
    }

    static bool IsSpecial(const DefaultTile* tile) {
        return dynamic_cast<const DestructibleComboTile*>(tile) || dynamic_cast<const MovableTile*>(tile);
    }

    bool CanMove() {
        return moves.HasPossibleMatches() || std::ranges::any_of(logic->CurrentBoardData->GetAllPieces(true),
                                                                 [](auto* piece) { return IsSpecial(piece->Tile()); });
    }

    static std::string FaultOf(const DefaultTile& tile) {
        auto* piece = tile.BoardPiece();
        if (!piece || piece->Tile() != &tile) return " is in no cell";
        if ((tile.LocalPosition() - piece->LocalPosition()).Length() > 0.001f) return " isn't where its cell is";
        if (tile.owner) return " is claimed for ever";
        FallDirection direction;
        return tile.movement && tile.movement->CheckMovement(direction, true) ? " hangs above a free cell" : "";
    }

    // What the game has to say about levels that make no sense, and about players who are too quick.
    static bool IsExpected(std::string_view text) {
        return std::ranges::any_of(std::array{"Master NOT ASSIGNATED", "OVERLAPPING", "OUT OF BOARD",
                                              "more than 1 health", "can't lead to", "Board element to go not found",
                                              "Change of color not found", "ISN'T POSSIBLE MATCH",
                                              "POSSIBLE MATCH NOT FOUND", "is NULL!", "Not configured lose condition",
                                              "trying to move a tile"},
                                   [=](std::string_view part) { return text.find(part) != std::string_view::npos; });
    }

    static std::string DescribeCell(const Match3BoardPiece& piece) {
        auto* tile = piece.Tile();
        std::string text = piece.IsEmpty() ? (piece.allowTileFalling ? "_" : "#") : tile ? "" : ".";
        if (tile && tile->TileType != TileType::NORMAL) text += std::to_string(static_cast<int>(tile->TileType));
        if (tile && tile->color != TileColorType::None) text += NameOf(tile->color).front();
        if (piece.IsLocked()) text += '!';
        if (piece.owner || (tile && tile->owner)) text += '@';
        if (tile && tile->IsMoving()) text += '~';
        if (tile && tile->isBeingDestroyed) text += 'x';
        return text;
    }

    SceneObject& input = The<Scenes>().Add("Input");
    PossibleMatchesController& moves = AddController<PossibleMatchesController>();
    Connection counting;
};

std::string MakeLevel(std::uint32_t seed) {
    Process process;
    RegisterTiles();
    return RandomLevel(seed).Text();
}

int Setting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// SOAK_TOUCHES=10000 plays longer. What fails tells its seed: SOAK_SEED=17 begins with that level.
TEST(SoakTest, TheBoardAlwaysComesToRest) {
    int touches = Setting("SOAK_TOUCHES", 150);
    for (int seed = Setting("SOAK_SEED", 1); touches > 0 && !testing::Test::HasFailure(); ++seed) {
        SoakGame game(MakeLevel(seed), seed);
        auto fault = game.Rest();
        for (int rounds = 0; fault.empty() && rounds < 8 && !game.IsOver(); ++rounds) {
            for (int burst = game.random.Range(1, 5); burst > 0; --burst, --touches) {
                game.Touch();
                game.Run(game.random.Range(0, 40));
            }
            fault = game.Rest();
        }
        EXPECT_EQ(fault, "") << "SOAK_SEED=" << seed << ", " << game.Picture();
    }
}

// Nothing may hang on addresses, on the order of hashes, or on the time of the day.
TEST(SoakTest, TheSameTouchesGiveTheSameGame) {
    auto play = [](std::uint32_t seed) {
        SoakGame game(MakeLevel(seed), seed);
        std::vector<std::string> pictures;
        for (int step = 0; step < 60; ++step) {
            if (step % 4 == 0) game.Touch();
            game.Run(10);
            pictures.push_back(game.Picture());
        }
        return pictures;
    };
    for (std::uint32_t seed = 1; seed <= 4; ++seed) {
        auto first = play(seed);
        std::vector<std::unique_ptr<char[]>> elsewhere;    // other addresses for the second game
        for (int i = 1; i < 1000; ++i) elsewhere.push_back(std::make_unique<char[]>(i * 7 % 600));
        EXPECT_EQ(play(seed), first) << "seed " << seed;
    }
}

// Tiles of a single colour always match, so that new ones would come for ever. It ends with a loss, as no move is left.
TEST(SoakTest, ASingleColourComesToRest) {
    std::string cells;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            cells +=
                Format(R"({0}{"i":"Cell","r":{1},"c":{2},"tf":true,"td":true,"l":true{3}})", cells.empty() ? "" : ",",
                       row, column, row == 0 ? R"(,"tsr":{"adDiff":true,"colors":[5]})" : "");
    for (auto& board :
         {std::string(R"("td":[{"n":"NORMAL_Red"}],"cl":{},"bp":[{"i":"Cell","tsr":{"adDiff":true,"colors":[5]}}])"),
          R"("td":[{"n":"NORMAL_Red","p":1,"mib":-1,"mit":-1}],"cl":{},"bs":{"r":3,"c":3,"vr":3},"bp":[)" + cells +
              "]"}) {
        SoakGame game(R"({"bs":[{"ds":{},)" + board + "}]}", 1);
        EXPECT_EQ(game.Rest(), "") << game.Picture();
        EXPECT_TRUE(game.IsOver()) << game.Picture();
    }
}

}    // namespace
}    // namespace game
