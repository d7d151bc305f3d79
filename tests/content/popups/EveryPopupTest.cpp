#include "engine/drawing/Drawing.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/content/popups/PopupOpenings.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// With PICTURES set to a folder, all that is looked at is saved there.
struct EveryPopup : testing::TestWithParam<std::tuple<PopupStage::Place, std::string>>, PopupStage {
    EveryPopup() : PopupStage(std::get<Place>(GetParam()), std::get<std::string>(GetParam())) {}

    // At 4:3 and at 20:9.
    void Look(SceneObject* popup, std::string_view name) {
        for (Vector2 size : {Vector2{960, 720}, {1600, 720}}) {
            The<Screen>().Resize(size);
            process.RunFrames(3);
            for (auto* label : popup ? popup->FindAllBelow<Label>() : The<Scenes>().FindAll<Label>())
                EXPECT_THAT(label->text, testing::Not(testing::ContainsRegex("KeyId|LiveOps/|[{]"))) << name;
            if (auto* folder = std::getenv("PICTURES"))
                The<Drawing>().SavePicture(
                    Format("{0}/{1}-{2}-{3}.png", folder, name, The<Translations>().Language(), size.x));
        }
    }
};

TEST_P(EveryPopup, OpensWithoutErrorAndShowsNoTermInPlaceOfItsText) {
    Look(nullptr, place == Place::Yard ? "Yard" : "Level");
    for (auto& opening : openings::All()) {
        if (opening.place != place) continue;
        auto name = NameOf(opening.type);
        opening.Open();
        Pass(opening.type == PopUpType::ReshufflingPopup ? 0.35 : 2.5);    // that one leaves by itself
        ASSERT_TRUE(Uppermost()) << name;
        EXPECT_EQ(NameOf(Uppermost()->PopUpType), name);
        Look(&Uppermost()->Host(), name);
        ComeToRest();
        for (auto& line : std::exchange(log.lines, {})) EXPECT_LT(line.level, LogLevel::Error) << name << line.text;
    }
}

INSTANTIATE_TEST_SUITE_P(InEnglishAndTheLongestLanguage, EveryPopup,
                         testing::Combine(testing::Values(PopupStage::Place::Yard, PopupStage::Place::Level),
                                          testing::Values("en", "fr")));

}    // namespace
}    // namespace game
