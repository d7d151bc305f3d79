#include "ProductTemplate.h"

#include "content/yard/ElementFrame.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavMeshVolume.h"
#include "engine/rig/Constraints.h"
#include "home/builder/elements/BuilderInteractionPoints.h"

namespace game {
namespace {

// How far from the obstacle a dog stands: with its nose at the product, and on ground that it can walk on.
constexpr std::array<std::pair<DogSize, float>, 5> standingGaps{{{DogSize::Large, 0.62f},
                                                                 {DogSize::MediumLarge, 0.57f},
                                                                 {DogSize::Medium, 0.52f},
                                                                 {DogSize::MediumSmall, 0.47f},
                                                                 {DogSize::Small, 0.42f}}};
constexpr float passageWidth = 0.8f, passageReach = 0.6f;

bool IsCarried(DogPlay play) { return play == DogPlay::Fetch || play == DogPlay::Tug; }
bool IsStayedIn(DogPlay play) { return play >= DogPlay::Nap && play <= DogPlay::Dance; }
bool IsRunThrough(DogPlay play) { return play >= DogPlay::Jump; }

// ---- What is seen

void ShowShape(SceneObject& object, const Shape& shape) {
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = shape.ToMesh();
    renderer.standsStill = true;
    renderer.material.Int(BuilderElement3D::SelectedProperty, 0);
    renderer.material.Float("_alpha", 1);
}

float HeightOf(const ProductModel& product) {
    float height = product.body.Top();
    for (auto& part : product.parts) height = std::max(height, part.shape.Turned(part.turn).At(part.pivot).Top());
    return height;
}

// The idle motion, and for all else that an action moves the place where it rests.
std::vector<AnimatorTable::Track> RestingPose(const ProductModel& product) {
    auto pose = product.idle.tracks;
    for (auto track : product.action.tracks) {
        auto& part = *std::ranges::find(product.parts, track.child, &ProductModel::Part::name);
        switch (track.property) {
        case AnimatorTable::Property::Position: track.keys = {{0, part.pivot}}; break;
        case AnimatorTable::Property::Rotation: track.keys = {{0, part.turn}}; break;
        case AnimatorTable::Property::Scale: track.keys = {{0, {1, 1, 1}}}; break;
        }
        pose.push_back(std::move(track));
    }
    return pose;
}

AnimatorTable InteractionAnimations(const ProductModel& product) {
    using Table = AnimatorTable;
    const std::string action(BuilderAnimatorParams::circuitAction), fromRight(BuilderAnimatorParams::rFlag);
    auto playing = [&](std::string name, const ProductModel::Motion& own) {
        auto& motion = !own.tracks.empty() ? own : !product.action.tracks.empty() ? product.action : product.idle;
        return Table::State{.name = std::move(name),
                            .seconds = motion.seconds,
                            .loops = !IsRunThrough(product.play),
                            .transitions = {{.to = "Rest", .conditions = {{action, Table::Is::Equal}}, .seconds = 0.3}},
                            .pose = motion.tracks};
    };
    Table::State rest{.name = "Rest",
                      .seconds = product.idle.seconds,
                      .loops = true,
                      .transitions = {{.to = "ActionFromRight", .conditions = {{action}, {fromRight}}, .seconds = 0.2},
                                      {.to = "Action", .conditions = {{action}}, .seconds = 0.2}},
                      .pose = RestingPose(product)};
    return {.parameters = {{action}, {fromRight}},
            .layers = {{.states = {rest, playing("Action", product.action),
                                   playing("ActionFromRight", product.actionFromRight)}}}};
}

// ---- What dogs need

// A place on the ground from which one looks at the middle of the product.
SceneObject& AddPlace(SceneObject& root, std::string name, Vector3 position) {
    auto& place = root.AddChild(std::move(name));
    place.LocalPosition(position);
    place.LocalRotation(LookRotation(-position));
    return place;
}

void AddInteractionPoints(SceneObject& root, const ProductModel& product) {
    using enum ProductModel::Approach;
    auto approach = IsRunThrough(product.play) ? LeftAndRight : product.approach;
    auto& points = root.Add<BuilderInteractionPoints>().interactionPoints;
    auto add = [&](DogSize size, float gap) {
        Vector3 front = approach == LeftAndRight ? Vector3{-product.obstacle.x / 2 - gap, 0, 0}
                                                 : Vector3{0, 0, -product.obstacle.y / 2 - gap};
        points.push_back({&AddPlace(root, "Point", front), size, RelativePosition::Front});
        if (approach != Front) points.push_back({&AddPlace(root, "Point", -front), size, RelativePosition::Back});
    };
    // Between two links of a circuit only the very joint can be walked on.
    if (IsRunThrough(product.play))
        return add(DogSize::All, (static_cast<float>(product.width) - product.obstacle.x) / 2);
    for (auto [size, gap] : standingGaps) add(size, gap);
}

void AddBones(BuilderElement3D& element, Vector3 left, Vector3 right) {
    element.objectType = BuilderElement3D::ObjectType::DogIsMovedByThis;
    element.l_bone_CircuitElement = &AddPlace(element.Host(), "L_Bone", left);
    element.r_bone_CircuitElement = &AddPlace(element.Host(), "R_Bone", right);
}

void PrepareForPlay(BuilderElement3D& element, SceneObject& model, const ProductModel& product) {
    auto& root = element.Host();
    element.objectIdentifier = static_cast<int>(product.play);
    element.objectType = BuilderElement3D::ObjectType::Other;
    AddInteractionPoints(root, product);

    if (IsCarried(product.play)) {
        auto& toy = *model.FindChild(product.parts.front().name);
        toy.Add<ParentConstraint>();
        element.objectType = BuilderElement3D::ObjectType::MovedByDog;
        element.elementToAttachToDogFront = element.elementToAttachToDogBack = &toy;
    } else if (IsStayedIn(product.play)) {
        Vector3 front{0, 0, -product.obstacle.y / 2 - standingGaps[2].second};
        AddBones(element, front, -front);
        element.animationPhases = PhasesType::InLoopOutPhases;
        model.AddChild("Seat").LocalPosition(product.seat);
    } else if (IsRunThrough(product.play)) {
        Vector3 right{static_cast<float>(product.width) / 2, 0, 0};
        AddBones(element, -right, right);
        element.canBePartOfCircuit = true;
        root.Add<NavMeshPassage>(Vector3{product.obstacle.x + 2 * passageReach, 1, passageWidth});
    }
}

}    // namespace

void BuildProduct(SceneObject& root, const ProductModel& product) {
    auto [element, model] = AddElementFrame(root, {product.width, product.depth}, HeightOf(product));
    ShowShape(model, product.body);
    for (auto& part : product.parts) {
        auto& object = model.AddChild(part.name);
        object.LocalPosition(part.pivot);
        object.LocalRotation(Rotation::Of(part.turn));
        ShowShape(object, part.shape);
    }
    element.interactionAnimator =
        &model.Add<Animator>(std::make_shared<const AnimatorTable>(InteractionAnimations(product)));
    root.Add<NavMeshObstacle>(Vector3{product.obstacle.x, 1, product.obstacle.y});
    PrepareForPlay(element, model, product);
}

}    // namespace game
