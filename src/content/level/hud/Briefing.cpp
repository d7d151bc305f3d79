#include "Briefing.h"

#include "app/sound/ISoundEventListener.h"
#include "content/level/hud/Goals.h"
#include "content/level/hud/Motions.h"
#include "content/level/hud/Orientation.h"
#include "content/popups/PopupParts.h"
#include "engine/base/Strings.h"
#include "match3/flow/briefing/BriefingController.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

static std::string LimitInWords() {
    auto* limit = Match3BoardGameLogic::Instance()->CurrentLoseCondition();
    if (auto* time = dynamic_cast<TimeLoseCondition*>(limit))
        return Format(Translate("WithinSecondsKeyId"), static_cast<int>(time->MaxTime));
    auto* moves = dynamic_cast<CountedMoves*>(limit);
    if (!moves || !moves->CheckMoves) return Translate("WithoutLimitKeyId");
    bool isRescue = dynamic_cast<RescueLoseCondition*>(moves);
    return Format(Translate(isRescue ? "WithinRescueMovesKeyId" : "WithinMovesKeyId"), moves->MovesLeft);
}

// It waits for the loading cover to lift, then the card sweeps in from the left and out to the right.
static std::shared_ptr<const AnimatorTable> BriefingTable() {
    using Property = AnimatorTable::Property;
    constexpr double begin = 0.3, leave = 2.25, end = 2.6;
    constexpr float away = 1900;
    AnimatorTable::Track shade{
        "shade",
        Property::Scale,
        {{0, {1, 0, 1}}, {begin, {1, 0, 1}}, {begin + 0.2, {1, 1, 1}}, {end - 0.2, {1, 1, 1}}, {end, {1, 0, 1}}}};
    AnimatorTable::Track card{"card",
                              Property::Position,
                              {{0, {-away, 0, 0}},
                               {begin, {-away, 0, 0}},
                               {begin + 0.35, {40, 0, 0}},
                               {begin + 0.5, {}},
                               {leave - 0.12, {}},
                               {leave, {-40, 0, 0}},
                               {end, {away, 0, 0}}}};
    return std::make_shared<const AnimatorTable>(
        AnimatorTable{.parameters = {{"Show", AnimatorTable::Kind::Trigger}},
                      .layers = {{.states = {{.name = "Waiting", .transitions = {{"Briefing", {{"Show"}}}}},
                                             {.name = "Briefing",
                                              .seconds = end,
                                              .events = {{begin, "Arrive"}, {leave, "Leave"}},
                                              .transitions = {{"Over", {}, 1}},
                                              .pose = {shade, card},
                                              .behaviours = {BriefingWinConditionAnimatorBehaviour()}},
                                             {.name = "Over"}}}}});
}

BriefingController& AddBriefing(SceneObject& root) {
    auto& canvas = MakeCanvas(root.AddChild("Canvas"));
    canvas.takesTouches = false;
    canvas.Host().Add<LevelCanvasScaler>();

    auto& shade = AddImage(canvas, "shade", Colour::Hex(0x1d1030, 0.5f)).PlaceAt(at::centre, {}, {4000, 2800});
    for (auto edge : {at::top, at::bottom})
        AddImage(shade, "edge", Colour::Hex(0xffd257)).PlaceAt(edge, {}, {4000, 10});
    shade.Host().LocalScale({1, 0, 1});

    auto& card = AddElement(canvas, "card").PlaceAt(at::centre, {-4000, 0}, {860, 340});
    auto& panel = AddImage(card, "panel", "interface/panel").PlaceAt(at::centre, {0, 0}, {860, 340});
    AddImage(card, "dog", "level/dog-keen").PlaceAt(at::top, {-290, 108});
    auto& ribbon = AddImage(card, "ribbon", "level/ribbon-green").PlaceAt(at::top, {120, 6}, {580, 124});
    AddLine(ribbon, "title", "BriefingKeyId", TitleOn(Ribbon::Green), Colour()).Fill(90, 28, 90, 4);
    AddGoalRow(AddElement(panel, "list").Fill(20, 44, 20, 40), 200).Host().Add<WinConditionGameInitializer>();
    auto& plate = AddImage(card, "limit", "level/tab").PlaceAt(at::bottom, {0, 0}, {660, 80});
    auto& limit = AddNumber(plate, "text", 46, style::blue).Fill(30, 4, 30, 4);

    auto& animator = canvas.Host().Add<Animator>(BriefingTable());
    animator.Bind("Arrive", [limit = Ref(&limit)] {
        limit->text = LimitInWords();
        PostSound("UiScreenOpen");
    });
    animator.Bind("Leave", [] { PostSound("UiScreenClose"); });

    auto& briefing = root.Add<BriefingController>();
    briefing.canvas = &canvas.Host();
    return briefing;
}

}    // namespace game
