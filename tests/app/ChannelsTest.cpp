#include "app/events/GameEvents.h"
#include "app/startup/CustomEventsListener.h"
#include "engine/scene/Scenes.h"
#include "liveops/levelquest/LevelQuestEventService.h"
#include "services/sound/SoundPlayerService.h"
#include "tests/services/SavedGame.h"

#include <gtest/gtest.h>

namespace game {

struct Counter : Component {
    Counter(std::string name, std::string& told) : name(std::move(name)), told(told) {}
    void UpdateCoins(const UpdateCoinsEvent& event) { told += name + std::to_string(event.CoinsValue) + " "; }
    void HideOther() { other->Host().Active(false); }

    std::string name;
    std::string& told;
    Ref<Counter> other;
};

TEST(Channels, ReachThoseWhoListenInOrder) {
    Process process;
    std::string told;
    auto& coins = The<UpdateCoinsEvent>();
    coins.CoinsValue = 5;
    coins.Fire();
    auto fire = [&] {
        coins.Fire();
        return std::exchange(told, {});
    };

    SceneObject pattern("counter");
    Answer<UpdateCoinsEvent>(pattern.Add<Counter>("A", told), &Counter::UpdateCoins);
    auto& a = Copy(pattern).Need<Counter>();
    auto& b = Copy(pattern).Need<Counter>();
    b.name = "B";
    EXPECT_EQ(fire(), "A5 B5 ");
    a.Host().Active(false);
    EXPECT_EQ(fire(), "B5 ");
    a.Host().Active(true);
    EXPECT_EQ(fire(), "B5 A5 ");

    // Who leaves during a firing hears no more of it, and the others aren't disturbed.
    auto& c = Copy(pattern).Need<Counter>();
    c.name = "C";
    b.other = &a;
    Answer<UpdateCoinsEvent>(b, &Counter::HideOther);
    a.Host().Active(false);
    a.Host().Active(true);
    EXPECT_EQ(fire(), "B5 C5 ");
}

TEST(CustomEventsListener, AnswersForTheWholeApplication) {
    SavedGame game{{}};
    SoundPlayerService sounds;
    sounds.Execute();
    ServiceLocator::Instance().RegisterService(&sounds);
    LevelQuestEventService journey;
    ServiceLocator::Instance().RegisterService(&journey);
    The<Scenes>().Add("application").Add<CustomEventsListener>().Init();

    The<PostSoundEvent>().soundName = "UiSelectBooster";
    The<PostSoundEvent>().Fire();
    EXPECT_TRUE(sounds.RecorderReporter().RecordUnresolved().contains("UiSelectBooster"));
    The<UpdateCheckpointSinglePlayerEvent>().checkpoint = 3;
    The<UpdateCheckpointSinglePlayerEvent>().Fire();
    The<OnlineCountdownTimeEndedEvent>().Fire();
    EXPECT_EQ(game.progress.LevelQuestEventData().currentCheckpointLevelId, 3);
    EXPECT_TRUE(game.progress.Savegame()->haveToCheckIfPlayerHasWon);
}

}    // namespace game
