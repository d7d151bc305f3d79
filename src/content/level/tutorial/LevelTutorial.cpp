#include "LevelTutorial.h"

#include "content/level/hud/Motions.h"
#include "content/level/hud/Orientation.h"
#include "content/level/tutorial/WindowRim.h"
#include "content/popups/PopupParts.h"
#include "engine/scene/Templates.h"
#include "match3/flow/tutorial/InGameTutorial.h"
#include "match3/flow/tutorial/InGameTutorialController.h"

namespace game {

using Property = AnimatorTable::Property;

static std::shared_ptr<const AnimatorTable> Shared(AnimatorTable table) {
    return std::make_shared<const AnimatorTable>(std::move(table));
}

// ---- Coming and going

namespace {

// Brings the group on the animator's object to an opacity within its state.
class FadeTo : public StateBehaviour {
public:
    explicit FadeTo(float opacity) : to(opacity) {}

    void OnStateEnter(Animator& animator, const StateInfo&) override { from = animator.Host().Need<Group>().opacity; }
    void OnStateUpdate(Animator& animator, const StateInfo& state) override {
        animator.Host().Need<Group>().opacity = Mix(from, to, std::min(state.time, 1.0f));
    }

private:
    float from = 0, to;
};

}    // namespace

static std::shared_ptr<const AnimatorTable> OverlayTable() {
    AnimatorTable::Transition come{"Coming", {{"Show"}}}, go{"Out", {{"Show", AnimatorTable::Is::Equal, 0}}};
    InGameTutorialStateMachine reports;
    return Shared(
        {.parameters = {{"Show"}},
         .layers = {
             {.states = {
                  {.name = "HideFinish", .transitions = {come}, .behaviours = {reports}},
                  {.name = "Coming", .seconds = 0.22, .transitions = {go, {"In", {}, 1}}, .behaviours = {FadeTo(1)}},
                  {.name = "In", .transitions = {go}, .behaviours = {reports}},
                  {.name = "Out",
                   .seconds = 0.16,
                   .transitions = {{"HideFinish", {}, 1}},
                   .behaviours = {FadeTo(0), reports}},
              }}}});
}

// ---- The hand and the arrow

// The hand comes down, a ring spreads from its fingertip, and it lifts again where it has slid to.
static AnimatorTable::State Gesture(std::string name, Vector3 slide) {
    constexpr Vector3 lifted{12, -16, 0};
    constexpr double down = 0.3;
    double up = slide == Vector3() ? 0.5 : 1.05, end = up + 0.65;
    return {.name = std::move(name),
            .seconds = end,
            .loops = true,
            .pose = {
                {"touch", Property::Position, {{0, {}}, {down + 0.12, {}}, {up, slide}, {up + 0.25, slide}, {end, {}}}},
                {"hand", Property::Position, {{0, lifted}, {down, {}}, {up, {}}, {up + 0.25, lifted}, {end, lifted}}},
                Sizes("hand", {{0, 1.1f}, {down, 0.94f}, {up, 0.94f}, {up + 0.25, 1.1f}, {end, 1.1f}}),
                Sizes("ring", {{0, 0}, {down - 0.04, 0}, {down + 0.14, 1}, {up, 1}, {up + 0.2, 0}, {end, 0}})}};
}

static SceneObject& AddHand(Under parent) {
    auto& finger = AddElement(parent, "finger");
    auto& touch = AddElement(finger, "touch");
    AddImage(touch, "ring", "tutorial/touch").PlaceAt(at::centre, {}, {76, 76}).Host().LocalScale({0, 0, 1});
    auto& hand = AddElement(touch, "hand");
    AddImage(hand, "glove", "tutorial/hand")
        .PlaceAt(at::centre, {60, -70}, {144, 144});    // its tip leaves the tile in sight

    AnimatorTable table{.layers = {{.states = {{.name = "Waiting"}}}}};
    for (auto [name, slide] : {std::pair{"SingleTap", Vector3()},
                               {"Left", {-100, 0, 0}},
                               {"Up", {0, 100, 0}},
                               {"Right", {100, 0, 0}},
                               {"Down", {0, -100, 0}}}) {
        table.parameters.push_back({name, AnimatorTable::Kind::Trigger});
        table.layers[0].states.push_back(Gesture(name, slide));
        table.layers[0].fromAny.push_back({name, {{name}}});
    }
    finger.Host().Add<Animator>(Shared(std::move(table)));
    return finger.Host();
}

static SceneObject& AddPointingArrow(Under parent) {
    auto& arrow = AddElement(parent, "arrow");
    AddImage(AddElement(arrow, "bounce"), "picture", "tutorial/arrow").PlaceAt(at::centre, {0, 66}, {120, 140});
    AnimatorTable::Track bounce{"bounce", Property::Position, {{0, {0, 36, 0}}, {0.4, {}}, {0.8, {0, 36, 0}}}};
    arrow.Host().Add<Animator>(
        Shared({.layers = {{.states = {{.name = "Pointing", .seconds = 0.8, .loops = true, .pose = {bounce}}}}}}));
    return arrow.Host();
}

// ---- The texts: a dog says them

struct TextBoxPlace {
    TextPostion position;
    Vector2 wideAnchor, wide;
    Vector2 upright;    // from the middle, where the board is
};
static constexpr TextBoxPlace textBoxPlaces[] = {
    {TextPostion::Top, at::top, {80, -140}, {0, 520}},
    {TextPostion::Bottom, at::bottom, {80, 170}, {0, -560}},
    {TextPostion::Center, at::centre, {150, -150}, {0, 0}},
};

static InGameTutorial::TextBoxPosition AddTextBox(Under parent, const TextBoxPlace& place) {
    constexpr Vector2 size{1020, 220};
    auto& box = PlaceByOrientation(AddElement(parent, std::string(NameOf(place.position))),
                                   {place.wideAnchor, place.wide, size}, {at::centre, place.upright, size});
    auto& bubble = AddImage(box, "bubble", "tutorial/bubble").Fill(214, 0, 0, 0);
    auto& text = AddSentence(bubble, "text").Fill(76, 34, 40, 22);
    text.style.size = 55;
    auto& tap = AddNumber(bubble, "tap", 42).PlaceAt(at::bottom, {18, -20}, {600, 50});
    tap.colour = Colour::Hex(0xffe38a);
    Pulse(tap.OwnArea(), 1.07f, 1.2);
    Sway(AddImage(box, "dog", "tutorial/guide").PlaceAt(at::left, {112, 6}, {250, 250}).OwnArea(), 3, 2.6);

    AnimatorTable::State appear{
        .name = "Appearing", .seconds = 0.3, .pose = {Sizes("", {{0, 0.5f}, {0.16, 1.04f}, {0.3, 1}})}};
    box.Host().Add<Animator>(Shared({.layers = {{.states = {appear}}}}));
    box.Host().Active(false);
    return {&box.Host(), &text, &tap, place.position};
}

// ---- All of it. Lit tiles lie between the veil and what is in front, with the orders 2 to 4.

static void BuildTutorialOverlay(SceneObject& root) {
    root.Add<Group>().opacity = 0;
    root.Add<Animator>(OverlayTable());
    auto& overlay = root.Add<InGameTutorial>();
    overlay.tutorialWinConditionTexture = overlay.powerUpTexture = The<Sprites>().Load("tutorial/window");

    auto& canvas = MakeCanvas(root.AddChild("Canvas"));
    canvas.sortingLayer = "UI";
    canvas.Host().Add<LevelCanvasScaler>();
    auto& veil = AddElement(canvas, "veil").Fill(-100, -100, -100, -100).Host();    // the camera may shake
    overlay.softMaskScript = &veil.Add<SoftMaskScript>();
    overlay.softMaskScript->colour = Colour::Hex(0x1d1030, 0.7f);
    veil.Add<WindowRim>().colour = Colour::Hex(0xffc93c);
    overlay.softMaskRect = &AddElement(canvas, "window");

    auto& front = AddElement(canvas, "front").Fill().Host().Add<Canvas>();
    front.overridesSorting = true;
    front.sortingLayer = "UI";
    front.sortingOrder = 10;
    front.takesTouches = false;
    for (auto& place : textBoxPlaces) overlay.textBoxPositionList.push_back(AddTextBox(front, place));
    overlay.arrow = &AddPointingArrow(front);
    overlay.finger = &AddHand(front);
}

InGameTutorialController& AddTutorial(SceneObject& object) {
    auto& controller = object.Add<InGameTutorialController>();
    controller.overlayTemplate = Template("tutorial/Overlay");
    controller.tutorialShapeListConfig =
        &The<DataAssets>().Load<TutorialShapeListConfig>("catalogue/tutorials/shapes.json");
    controller.offsetX = controller.offsetY = 88;    // the middle of tutorial/window-cell
    controller.powerUpArrowOffset = {-100, 0};
    controller.sizeIncrementPowerUp = 28;
    controller.sizeIncrementWincondition = 36;
    controller.tileLayerName = "Default";    // that of the board's ground, which would hide what lay on a lower one
    return controller;
}

void RegisterTutorialOverlay() { The<Templates>().Register("tutorial/Overlay", BuildTutorialOverlay); }

}    // namespace game
