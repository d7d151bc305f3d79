#pragma once

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "tests/home/flow/PlayedHome.h"
#include "ui/events/journey/LevelQuestEventView.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

// The yard of a player who is far enough for the live events, and whom more than one thing may greet.
struct PlayedEvents : PlayedHome {
    // ---- Coming and going. Whatever else an arrival brings is taken or turned down.
    void PassOthersUntil(const std::function<bool()>& isThere) {
        for (int step = 0; !isThere(); ++step) {
            if (step > 3000) throw std::runtime_error("Held up in " + Where());
            game->process.RunFrames(1);
            if (step % 40 != 39 || Popup() == PopUpType::None) continue;
            if (auto* collect = Uppermost().FindChild("collect"); collect && collect->IsActiveInScene()) Tap("collect");
            else if (Popup() == PopUpType::RewardClaimedPopup) Tap("continue");
            else PressBack();
        }
    }
    void UntilBrowsing() {
        PassOthersUntil(IsAt<BrowsingState>);
        UntilIdle();
    }
    void EnterYard() {
        SetOut();
        UntilBrowsing();
    }
    void UntilNewDay(DateTime time) {
        SkipTo(time);
        Ref before = &Home();
        Until([&] { return !before && HomeState(); });
        UntilBrowsing();
    }
    void ReturnFromLevel(int coinsWon) {    // that wasn't played; as far as the first state that stays
        Ref before = &Home();
        Home().Reload();
        Until([&] {
            Session().previousSceneType = SceneType::GameScene;
            Session().retrievedCoinsInLastLevel = coinsWon;
            return !before && HomeState();
        });
    }

    // ---- What is there
    static SceneObject& Uppermost() { return PopUpManager::Instance()->PopUpStack().back()->Host(); }
    static LevelQuestEventView* JourneyButton() {
        return Home().homeUIController->levelQuestEventController->LevelQuestEventButton();
    }
    static WaglyPassLiveOpButton* PassButton() {
        return Home().homeUIController->waglyPassLiveOpUIController->WaglyPassLiveOpButton();
    }
    static std::string BadgeOn(EventButton* button) {
        return Ref(button)->btnAlert->IsActive() ? button->alertQuantity->text : "";
    }

    // No term stands for its text. PICTURES shows it at 4:3 in French, the longest language, and at 20:9 in English.
    void Look(const std::string& name) {
        for (auto* label : The<Scenes>().FindAll<Label>())
            EXPECT_THAT(label->text, testing::Not(testing::ContainsRegex("KeyId|Pass/|Dog/"))) << name;
        if (!settings::TakesPictures()) return;
        auto show = [this](Vector2 size, std::string_view language) {
            The<Screen>().Resize(size);
            The<Translations>().Language(language);
            Wait(0.05);
        };
        auto sizeBefore = The<Screen>().Size();
        std::string languageBefore(The<Translations>().Language());
        for (auto [size, language] : {std::pair{Vector2{1200, 900}, "fr"}, {{1600, 720}, "en"}}) {
            show(size, language);
            Picture(name + "-" + language);
        }
        show(sizeBefore, languageBefore);
    }

    // ---- Touching
    void TapTwice(const SceneObject& button) {
        EXPECT_TRUE(button.IsActiveInScene()) << button.name;
        for (int tap = 0; tap < 2; ++tap) game->Tap(button.Need<Button>());
    }
    void OpenBy(Component* button, PopUpType popup) {
        game->Tap(Ref(button)->Host().Need<Button>());
        UntilOpen(popup);
    }
};

}    // namespace game
