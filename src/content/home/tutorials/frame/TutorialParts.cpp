#include "TutorialParts.h"

#include "app/sound/ISoundEventListener.h"
#include "content/level/hud/Motions.h"
#include "content/popups/PopupParts.h"
#include "engine/scene/Templates.h"

namespace game {

using Table = AnimatorTable;

void RegisterHomeTutorial(HomeTutorialName name, std::function<void(SceneObject& root)> build) {
    The<Templates>().Register("tutorials/" + std::string(NameOf(name)), std::move(build));
}

void AddTutorialFrame(AbstractTutorial& tutorial, HomeTutorialName name) {
    tutorial.tutorialName = name;
    auto& canvas = MakeCanvas(tutorial.Host().AddChild("Canvas"));
    canvas.match = 1;
    auto& overlay = AddImage(canvas, "overlay", Colour::Hex(0x1d1030, 0.62f)).Fill();
    tutorial.generalOverlay = &overlay.Host().Add<Group>();
    tutorial.generalOverlay->opacity = 0;
    tutorial.generalOverlay->takesTouches = false;
    tutorial.front = &AddElement(canvas, "front").Fill().Host().Add<Canvas>();
    tutorial.front->overridesSorting = true;
}

// ---- Steps

// The speech springs up, and shrinks away.
static std::shared_ptr<const Table> StepTable() {
    auto state = [](std::string name, double seconds, Table::Track speech) {
        return Table::State{.name = std::move(name), .seconds = seconds, .pose = {std::move(speech)}};
    };
    auto out = state("Out", 0.12, Sizes("speech", {{0, 1}, {0.12, 0}}));
    out.events = {{0.12, "OutAnimationEnds"}};
    constexpr auto trigger = Table::Kind::Trigger;
    static const auto table = std::make_shared<const Table>(Table{
        .parameters = {{"Show", trigger}, {"FirstAppear", trigger}, {"Out", trigger}, {"LastStep", trigger}},
        .layers = {{.states = {state("Waiting", 0, Sizes("speech", {{0, 0}})),
                               state("In", 0.3, Sizes("speech", {{0, 0.5f}, {0.16, 1.04f}, {0.3, 1}})), out},
                    .fromAny = {
                        {"In", {{"Show"}}}, {"In", {{"FirstAppear"}}}, {"Out", {{"Out"}}}, {"Out", {{"LastStep"}}}}}}});
    return table;
}

static void AddSpeech(TutorialStep& step, const StepPlan& plan) {
    Vector2 size{plan.width, 260}, margin = size / 2 + Vector2(40, 50);
    Vector2 inwards{(1 - 2 * plan.place.x) * margin.x, (1 - 2 * plan.place.y) * margin.y};
    auto& speech = AddElement(step, "speech").PlaceAt(plan.place, inwards + plan.shift, size);
    speech.Host().LocalScale({0, 0, 1});
    speech.Host().Add<Group>().takesTouches = false;
    step.panel = &speech.Host();

    auto& bubble = AddImage(speech, "bubble", "tutorial/bubble").Fill(214, 10, 0, 10);
    auto& text = AddSentence(bubble, "text").Fill(76, 34, 40, 22);
    text.style.size = 52;
    text.text = plan.text;
    step.tutorialText = &text;
    Sway(AddImage(speech, "dog", plan.dog).PlaceAt(at::left, {112, 6}, {250, 250}).KeepProportions().OwnArea(), 3, 2.6);
    if (!plan.goesOnByTap) return;
    auto& paw = AddImage(bubble, "go on", "home-tutorial/go-on").PlaceAt(at::bottomRight, {-44, 18}, {92, 92});
    Pulse(paw.OwnArea(), 1.14f, 1);
}

namespace {

// Keeps a tap that was meant for the step before from skipping this one.
class ReadingPause : public Component {
public:
    void OnEnable() override {
        Host().Need<Group>().interactable = false;
        CallLater(0.6, [this] { Host().Need<Group>().interactable = true; });
    }
};

}    // namespace

TutorialStep& AddStep(AbstractTutorial& tutorial, const StepPlan& plan) {
    bool isFirst = !tutorial.Host().FindBelow<TutorialStep>(Include::All);
    auto& step = AddElement(*tutorial.front, plan.name).Fill().Host().Add<TutorialStep>();
    step.Host().Active(false);
    step.isFirstStep = isFirst;
    step.analyticsDescriptiveName = plan.name;
    step.sendFTUEAtBegin = true;
    step.showsOverlay = plan.showsOverlay;
    step.showTutorialInmediatly = plan.showsAtOnce;
    if (plan.action) step.action.push_back(plan.action);
    if (plan.actionOnShown) step.actionOnShown.push_back(plan.actionOnShown);
    if (plan.actionOnHide) step.actionOnHide.push_back(plan.actionOnHide);

    if (!plan.text.empty()) AddSpeech(step, plan);
    if (plan.goesOnByTap) {
        auto& onward = AddImage(step, "onward", Colour::Hex(0, 0)).Fill().Host();
        onward.Add<Group>();
        onward.Add<ReadingPause>();
        onward.Add<Button>().wired = {[] { PostSound("UiTapTutorial"); },
                                      Bound(tutorial, &AbstractTutorial::GoToNextStep)};
    }
    if (!plan.text.empty())
        step.Host().Add<Animator>(StepTable()).Bind("OutAnimationEnds", Bound(step, &TutorialStep::OutAnimationEnds));
    return step;
}

// ---- Guides

static SceneObject& AddGuide(AbstractTutorial& tutorial, std::string name, Table table) {
    auto& guide = AddElement(*tutorial.front, std::move(name)).Host();
    guide.Active(false);
    guide.Add<Group>().takesTouches = false;
    guide.Add<TutorialGuide>();
    guide.Add<Animator>(std::make_shared<const Table>(std::move(table)));
    return guide;
}

SceneObject& AddTutorialArrow(AbstractTutorial& tutorial) {
    Table::Track bounce{"bounce", Table::Property::Position, {{0, {0, 36, 0}}, {0.4, {}}, {0.8, {0, 36, 0}}}};
    Table::State pointing{.name = "Pointing", .seconds = 0.8, .loops = true, .pose = {bounce}};
    auto& arrow = AddGuide(tutorial, "arrow", {.layers = {{.states = {pointing}}}});
    AddImage(AddElement(arrow, "bounce"), "picture", "tutorial/arrow").PlaceAt(at::centre, {0, 66}, {120, 140});
    return arrow;
}

SceneObject& AddTutorialHand(AbstractTutorial& tutorial) {
    constexpr Vector3 lifted{12, -16, 0};
    Table::State tapping{
        .name = "Tapping",
        .seconds = 1.15,
        .loops = true,
        .pose = {
            {"hand", Table::Property::Position, {{0, lifted}, {0.3, {}}, {0.5, {}}, {0.75, lifted}, {1.15, lifted}}},
            Sizes("hand", {{0, 1.1f}, {0.3, 0.94f}, {0.5, 0.94f}, {0.75, 1.1f}, {1.15, 1.1f}}),
            Sizes("ring", {{0, 0}, {0.26, 0}, {0.44, 1}, {0.5, 1}, {0.7, 0}, {1.15, 0}})}};
    auto& finger =
        AddGuide(tutorial, "finger",
                 {.parameters = {{"Tap", Table::Kind::Trigger}},
                  .layers = {{.states = {{.name = "Waiting"}, tapping}, .fromAny = {{"Tapping", {{"Tap"}}}}}}});
    finger.Add<FingerAnimatorController>();
    AddImage(finger, "ring", "tutorial/touch").PlaceAt(at::centre, {}, {90, 90}).Host().LocalScale({0, 0, 1});
    AddImage(AddElement(finger, "hand"), "glove", "tutorial/hand").PlaceAt(at::centre, {64, -76}, {160, 160});
    return finger;
}

}    // namespace game
