#include "content/stage/EndlessEnd.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "match3/presentation/fx/BH_FinalEndlessModeViewController.h"
#include "match3/presentation/hud/EndlessModeRewardProgressionView.h"
#include "match3/presentation/popups/ShowRewardEndlessModePopup.h"
#include "services/levels/EndlessModeManagerService.h"
#include "tests/app/WholeGame.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game {
namespace {

// The end screen in the running game, driven as the state of a win drives it.
struct EndlessEnd : testing::Test, WholeGame {
    EndlessEnd() {
        Pass(1);
        view = &AddEndlessEnd(The<Scenes>().Add("Endless End"));
        connections += view->OnClaimRewards.Subscribe([this] { told += "claim "; });
        connections += view->OnClose.Subscribe([this] { told += "close "; });
    }

    void Show(int wins) {
        view->Init();
        view->Host().Active(true);
        view->InitializeProgressBar(wins - 1);
        connections += view->OnHasMovedCorrectly.Subscribe([this, wins] { view->UpdateProgressBar(wins); });
        view->Launch(wins);
    }
    void TapScreen() {
        for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
            The<Touches>().Feed(Touches::mouse, phase, {200, 200});
            process.RunFrames(1);
        }
    }
    static EndlessModeManagerService& Track() { return Service<EndlessModeManagerService>(); }

    Ref<BH_FinalEndlessModeViewController> view;
    std::string told;
    Connections connections;
};

TEST_F(EndlessEnd, TheBarWaitsAndGrowsAndThenWritesItsNumber) {
    Track().endlessEndlessModeSets->infiniteModeSetsList[0].endlessModePhase[0].levelsToComplete = 5;
    view->Init();
    view->Host().Active(true);
    auto& bar = *view->endlessModeRewardProgressionView;
    bar.waitForIncrement = 1.5f;
    bar.incrementBarTime = 2;
    int full = 0;
    connections += bar.OnProgressBarFull.Subscribe([&] { ++full; });
    bar.InitializeProgressBar(4);
    bar.UpdateProgressBar(5);
    Pass(1.45);
    EXPECT_FLOAT_EQ(bar.progressFillBar->fillAmount, 0.8f);
    Pass(2);
    EXPECT_EQ(bar.progressText->text, "4/5 levels ");
    EXPECT_EQ(full, 0);
    Pass(0.1);
    EXPECT_FLOAT_EQ(bar.progressFillBar->fillAmount, 1);
    EXPECT_EQ(bar.progressText->text, "5/5 levels ");
    Pass(3);
    EXPECT_EQ(full, 1);
}

TEST_F(EndlessEnd, AWinShortOfTheRewardLeadsOn) {
    Show(1);
    EXPECT_EQ(view->progressBarContainerRT->AnchoredPosition().y, -230);
    Pass(1);
    TapScreen();
    EXPECT_EQ(told, "");
    Pass(2);
    TapScreen();
    EXPECT_EQ(told, "close ");
}

TEST_F(EndlessEnd, AFullBarIsClaimedThoughTheTrackHasMovedOn) {
    Show(Track().GetCurrentPhase()->levelsToComplete);
    Track().UpdateCurrentPhase();
    EXPECT_NE(view->progressBarContainerRT->AnchoredPosition().y, -230);
    Pass(3);
    TapScreen();
    EXPECT_EQ(told, "claim ");
}

TEST_F(EndlessEnd, ItCanBeLeftWhenNoRewardIsLeft) {
    Progress().EndlessModeData().currentSetId = static_cast<int>(Track().InfiniteModeSets().size());
    Show(1);
    Pass(1.2);
    EXPECT_FALSE(view->endlessModeRewardProgressionView);
    TapScreen();
    EXPECT_EQ(told, "close ");
}

TEST_F(EndlessEnd, TheChestTakesNoTapUntilItIsOpenEachTime) {
    auto& popups = *PopUpManager::Instance();
    auto& popup = popups.PreloadPopUp<ShowRewardEndlessModePopup>(PopUpType::ShowRewardInfiniteMode);
    connections += popup.OnScreenTapped.Subscribe([&] { popup.Close(); });
    for (int phase : {3, 2}) {
        auto& rewards = *Track().GetReward(phase, 0);
        popup.Init(rewards);
        popups.Show(PopUpType::ShowRewardInfiniteMode, false);
        popup.OpenChestAnimation();
        Pass(0.4);
        EXPECT_EQ(popup.Host().FindChild("lid")->LocalScale().y, 1);
        TapScreen();
        Pass(1);
        EXPECT_EQ(Popup(), PopUpType::ShowRewardInfiniteMode);
        EXPECT_EQ(popup.Host().FindAllBelow<ProductReceivedItemView>().size(), rewards.size());
        TapScreen();
        Pass(0.5);
        EXPECT_EQ(Popup(), PopUpType::None);
    }
}

}    // namespace
}    // namespace game
