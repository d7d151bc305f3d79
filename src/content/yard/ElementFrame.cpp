#include "ElementFrame.h"

#include "content/yard/YardLayers.h"
#include "engine/input/Collider.h"
#include "engine/motion/Animator.h"
#include "home/builder/elements/BuilderAnimConfig.h"

namespace game {

static AnimatorTable PlacementAnimations() {
    using Table = AnimatorTable;
    using Keys = std::vector<Table::Key>;
    constexpr Vector3 ground, lifted{0, 0.45f, 0}, hovering{0, 0.55f, 0};
    constexpr Vector3 whole{1, 1, 1}, stretched{0.94f, 1.1f, 0.94f}, squashed{1.1f, 0.82f, 1.1f};

    auto pose = [](Keys places, Keys scales) -> std::vector<Table::Track> {
        return {{"Model", Table::Property::Position, std::move(places)},
                {"Model", Table::Property::Scale, std::move(scales)}};
    };
    // An object taken while in the air, or dropped while it stands or falls, doesn't jump to the other height first.
    auto onGround = [](std::string then, std::optional<double> landing = {}) -> std::vector<Table::Transition> {
        std::vector<Table::Transition> ways{{"Take", {{"Take"}}}, {"Bounce", {{"Drop"}}, landing}};
        if (!then.empty()) ways.push_back({.to = std::move(then), .exitTime = 1});
        return ways;
    };
    auto inAir = [](std::string then) -> std::vector<Table::Transition> {
        std::vector<Table::Transition> ways{{.to = "Hover", .conditions = {{"Take"}}, .seconds = 0.1},
                                            {.to = "Drop", .conditions = {{"Drop"}}, .seconds = 0.05}};
        if (!then.empty()) ways.push_back({.to = std::move(then), .exitTime = 1});
        return ways;
    };

    std::vector<Table::State> states{
        {.name = "Show", .transitions = onGround({}), .pose = pose({{0, ground}}, {{0, whole}})},
        {.name = "Take",
         .seconds = 0.25,
         .transitions = inAir("Hover"),
         .pose = pose({{0, ground}, {0.15, hovering}, {0.25, lifted}}, {{0, whole}, {0.1, stretched}, {0.25, whole}})},
        {.name = "NewAnim",
         .seconds = 0.35,
         .transitions = inAir("Hover"),
         .pose = pose({{0, lifted}}, {{0, whole * 0.1f}, {0.22, whole * 1.15f}, {0.35, whole}})},
        {.name = "Hover",
         .seconds = 1.2,
         .loops = true,
         .transitions = inAir({}),
         .pose = pose({{0, lifted}, {0.6, hovering}, {1.2, lifted}}, {{0, whole}})},
        {.name = "Drop",
         .seconds = 0.45,
         .transitions = onGround("Show", 0.13 / 0.45),
         .pose = pose({{0, lifted}, {0.13, ground}}, {{0, whole}, {0.1, stretched}, {0.2, squashed}, {0.45, whole}})},
        {.name = "Bounce",
         .seconds = 0.5,
         .transitions = onGround("Show"),
         .pose = pose({{0, ground}, {0.08, lifted * 0.5f}, {0.17, ground}},
                      {{0, whole}, {0.1, stretched}, {0.24, squashed}, {0.5, whole}})},
    };
    constexpr auto trigger = Table::Kind::Trigger;
    return {.parameters = {{"Take", trigger}, {"Drop", trigger}, {"Show", trigger}, {"NewAnim", trigger}},
            .layers = {{.states = std::move(states), .fromAny = {{"NewAnim", {{"NewAnim"}}}, {"Show", {{"Show"}}}}}}};
}

ElementFrame AddElementFrame(SceneObject& root, GridCell dimensions, float height) {
    static const auto animations = std::make_shared<const AnimatorTable>(PlacementAnimations());

    root.layer = The<Layers>().Index(yard_layer::element);
    auto& model = root.AddChild("Model");
    auto& element = root.Add<BuilderElement3D>();
    element.dimensions = dimensions;
    element.builderAnimConfig = &The<DataAssets>().Load<BuilderAnimConfig>("catalogue/builder-animations.json");
    element.buyAnimator = &root.Add<Animator>(animations);

    auto& box = root.Add<Collider>();
    element.AdjustCollider(&box);
    if (height > box.size.y) {
        element.disableAdjustCollider = true;
        box.size.y = height;
        box.centre.y = height / 2;
    }
    return {element, model};
}

}    // namespace game
