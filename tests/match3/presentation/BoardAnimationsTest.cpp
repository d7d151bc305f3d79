#include "app/popups/GameDataGetterManager.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "data/PopupConfiguration.h"
#include "engine/scene/Templates.h"
#include "match3/board/View.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/MatchRuleComboBase.h"
#include "match3/presentation/board/BH_BoardAnimations.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

struct BoardAnimationsTest : BoardFixture {
    BH_BoardAnimations& animations = game.Add<BH_BoardAnimations>();
};

TEST_F(BoardAnimationsTest, ASwapFreesItsCellsEvenWhenATileGoes) {
    Show("RG");
    for (bool succeeds : {false, true}) {
        Ref tile = Piece(0, 0).Tile();
        double start = The<Clock>().Now(), end = 0;
        auto told = [&](Match3BoardPiece&, Match3BoardPiece&, bool userFired) {
            EXPECT_TRUE(userFired);
            end = The<Clock>().Now();
        };
        if (succeeds) animations.SwitchTilesFromSuccess(Piece(0, 0), Piece(0, 1), true, 3, told);
        else animations.SwitchTilesFromFailure(Piece(0, 0), Piece(0, 1), true, told);
        Run(0.1);
        EXPECT_TRUE(Piece(0, 0).IsLocked() && Piece(0, 1).IsLocked() && tile->IsMoving());
        if (succeeds) tile->Host().Destroy();
        Run(0.6);
        EXPECT_NEAR(end - start, succeeds ? 0.6 : 0.4, 2.1 / 60);
        EXPECT_FALSE(Piece(0, 0).IsLocked() || Piece(0, 1).IsLocked());
    }
}

TEST_F(BoardAnimationsTest, TilesFlyIntoTheCellOfTheirSpecialUnlessTheyAreHeld) {
    Show("RRR");
    Piece(0, 1).allowTileDestroy = false;
    for (int column : {0, 1}) Tile(0, column).Host().AddChild("View").Add<View>();
    animations.CombineTilesForComboInPiece({&Tile(0, 0), &Tile(0, 1)}, Piece(0, 2));
    EXPECT_TRUE(Tile(0, 0).isTileCombining && !Tile(0, 1).isTileCombining);
    Run(0.35);
    EXPECT_FALSE(Tile(0, 0).ActiveForMatch()) << "it could be swapped away before its rule has destroyed it";
    EXPECT_EQ(Tile(0, 0).Host().Position(), Piece(0, 2).Host().Position());
    EXPECT_EQ(Tile(0, 1).Host().Position(), Piece(0, 1).Host().Position());
}

TEST_F(BoardAnimationsTest, AReshuffleIsAnnouncedOnce) {
    GameSessionData session;
    SavegameManagerService progress;
    GameDataGetterManager values;
    auto& locator = ServiceLocator::Instance();
    locator.RegisterModel(&session);
    locator.RegisterService(&progress);
    locator.RegisterService(&values);
    locator.RegisterService(&The<HomeTutorialManager>());
    locator.RegisterService(&The<DogsDataManagerService>());
    The<Templates>().Register("test/Reshuffling", [](SceneObject& root) {
        root.Add<UIManager>();
        root.Add<BasePopup>();
    });
    PopupConfiguration configuration;
    configuration.popups.push_back({PopUpType::ReshufflingPopup, Template("test/Reshuffling")});
    auto& popups = The<Scenes>().Add("popups").Add<PopUpManager>();
    popups.popupConfiguration = &configuration;
    popups.Init();

    for (int i = 0; i < 2; ++i) BoardShuffleController::OnBoardShuffleDetected.Raise();
    EXPECT_EQ(popups.PopUpStack().size(), 1u);
    popups.GetPopup<BasePopup>(PopUpType::ReshufflingPopup)->Close();
    Run(0.1);
    EXPECT_TRUE(popups.PopUpStack().empty());
    BoardShuffleController::OnBoardShuffleDetected.Raise();
    EXPECT_EQ(popups.PopUpStack().size(), 1u);
}

}    // namespace
}    // namespace game
