#include "DogModel.h"

#include "engine/drawing/MeshRenderer.h"

#include <array>
#include <string>

namespace game {
namespace {

constexpr Colour black = Colour::Hex(0x33231f), white = Colour::Hex(0xffffff), pink = Colour::Hex(0xf58a8f);

class DogBuilder {
public:
    explicit DogBuilder(const DogLook& look) : look(look) {}
    std::unique_ptr<SceneObject> Build();

private:
    int AddJoint(std::string name, SceneObject& parent, Vector3 place);
    SceneObject& Joint(int joint) { return *joints[joint]; }
    SceneObject& AddPiece(std::string name, SceneObject& parent, Vector3 place, Clay shape, float outline, float lift);
    void BuildTorso();
    void BuildHead();
    void BuildLegs();
    void BuildTail();
    void BuildFace();
    void BuildEar(float side);
    void BuildCollar();
    void BuildToes(SceneObject& leg, Vector3 paw, float thick);
    void AddFluff();
    Vector3 OnCoat(Vector3 inside, Vector3 direction) const;    // where one comes out of the body

    const DogLook& look;
    std::unique_ptr<SceneObject> dog = std::make_unique<SceneObject>("Dog");
    std::vector<SceneObject*> joints;
    Clay coat{.detail = 0.045f};
    int body = 0, neck = 0, head = 0;
    float legs = 0.17f * look.legs;     // height of the belly
    float back = -0.17f * look.body;    // where the hips are
    float chest = 0.15f * look.body;
    float girth = 0.17f * look.bulk;
    Vector3 skull, snout;    // the middles of the head and of the muzzle
    float skullRadius = 0.27f * look.head;
};

int DogBuilder::AddJoint(std::string name, SceneObject& parent, Vector3 place) {
    auto& joint = parent.AddChild(std::move(name));
    joint.Position(place);
    joints.push_back(&joint);
    coat.joints.push_back(place);
    return static_cast<int>(joints.size()) - 1;
}

// A piece of its own, modelled around its place.
SceneObject& DogBuilder::AddPiece(std::string name, SceneObject& parent, Vector3 place, Clay shape, float outline,
                                  float lift) {
    auto& piece = parent.AddChild(std::move(name));
    piece.Position(place);
    auto& renderer = piece.Add<MeshRenderer>();
    renderer.mesh = std::make_shared<Mesh>(std::move(shape));
    renderer.outline = outline;
    renderer.lift = lift;
    return piece;
}

void DogBuilder::BuildTorso() {
    float height = legs + girth * 0.8f;
    body = AddJoint("Body", *dog, {0, height, back});
    neck = AddJoint("Neck", Joint(body), {0, height + 0.08f, chest + 0.04f});
    skull = {0, height + girth * 0.7f + skullRadius * 1.02f, chest + 0.15f};
    head = AddJoint("Head", Joint(neck), skull - Vector3{0, skullRadius * 0.7f, 0.06f});

    coat.parts.push_back({.from = {0, height, back},
                          .to = {0, height + 0.02f, chest},
                          .radius = girth,
                          .endRadius = girth * 1.06f,
                          .colour = look.coat,
                          .joint = body});
    coat.parts.push_back({.from = {0, height + 0.05f, chest + 0.03f},
                          .to = skull - Vector3{0, 0.1f, 0.06f},
                          .radius = girth * 0.8f,
                          .endRadius = 0.12f,
                          .colour = look.coat,
                          .joint = neck,
                          .blend = 0.12f});
    if (look.saddle)
        coat.paint.push_back({.from = {0, height + 0.15f, back - 0.05f},
                              .to = {0, height + 0.17f, chest - 0.05f},
                              .radius = girth,
                              .colour = *look.saddle});
    if (look.chest) {
        coat.paint.push_back({.from = {0, height - girth * 0.9f, back},
                              .to = {0, height - girth * 0.75f, chest},
                              .radius = girth * 0.62f,
                              .colour = *look.chest});
        coat.paint.push_back({.from = {0, height - 0.05f, chest + girth},
                              .to = {0, height + 0.14f, chest + girth},
                              .radius = girth * 0.66f,
                              .colour = *look.chest});
    }
}

void DogBuilder::BuildHead() {
    float r = skullRadius, length = look.muzzle;
    Vector3 muzzle = skull + Vector3{0, -0.3f * r, 0.74f * r};
    snout = muzzle + Vector3{0, 0.03f * r, 0.3f * r * length};
    coat.parts.push_back({.from = skull,
                          .to = skull,
                          .radius = r * 0.95f,
                          .colour = look.coat,
                          .joint = head,
                          .blend = 0.06f,
                          .across = {1, 0, 0},
                          .squeeze = 1.12f});
    for (float side : {-1.0f, 1.0f}) {
        Vector3 cheek = skull + Vector3{side * 0.45f * r, -0.33f * r, 0.25f * r};
        coat.parts.push_back(
            {.from = cheek, .to = cheek, .radius = r * 0.55f, .colour = look.coat, .joint = head, .blend = 0.1f});
        Vector3 lip = muzzle + Vector3{side * 0.16f * r * look.jowls, -0.06f * r, 0.4f * r * length};
        coat.parts.push_back({.from = lip,
                              .to = lip,
                              .radius = r * 0.27f * look.jowls,
                              .colour = look.face.value_or(look.coat),
                              .joint = head,
                              .blend = 0.06f});
    }
    coat.parts.push_back({.from = muzzle,
                          .to = muzzle + Vector3{0, 0.05f * r, 0.48f * r * length},
                          .radius = r * 0.42f,
                          .endRadius = r * 0.3f,
                          .colour = look.face.value_or(look.coat),
                          .joint = head,
                          .blend = 0.08f});
    if (look.mask)
        coat.paint.push_back({.from = skull + Vector3{0, 0.55f * r, 0.45f * r},
                              .to = skull + Vector3{0, 0.1f * r, -0.6f * r},
                              .radius = r * 0.85f,
                              .colour = *look.mask});
    if (look.eyePatch) {
        Vector3 eye = skull + Vector3{0.42f * r, 0.1f * r, 0.8f * r};
        coat.paint.push_back(
            {.from = eye, .to = eye + Vector3{0.1f * r, 0.2f * r, 0}, .radius = r * 0.4f, .colour = *look.eyePatch});
    }
    if (look.face)
        coat.paint.push_back({.from = skull + Vector3{0, -0.1f * r, 1.0f * r},
                              .to = skull + Vector3{0, 0.8f * r, 0.7f * r},
                              .radius = r * 0.24f,
                              .endRadius = r * 0.06f,
                              .colour = *look.face});
    if (look.brows)
        for (float side : {-1.0f, 1.0f}) {
            Vector3 brow = skull + Vector3{side * 0.36f * r, 0.5f * r, 0.8f * r};
            coat.paint.push_back({.from = brow, .to = brow, .radius = r * 0.14f, .colour = *look.brows});
        }
}

void DogBuilder::BuildLegs() {
    static constexpr std::array names{"BackLeft", "BackRight", "FrontLeft", "FrontRight"};
    for (int i = 0; i < 4; ++i) {
        bool front = i >= 2;
        float side = i % 2 == 0 ? -1.0f : 1.0f, thick = 0.07f * std::sqrt(look.bulk);
        float x = side * (girth - thick * 0.75f), z = front ? chest + 0.04f : back - 0.02f;
        int leg = AddJoint(names[i], Joint(body), {x, legs + 0.06f, z});
        Vector3 paw{x, thick * 0.8f, z + 0.045f};
        Colour foot = look.socks.value_or(look.coat);
        if (!front)
            coat.parts.push_back({.from = {x * 0.95f, legs + 0.07f, z},
                                  .to = {x, legs, z + 0.02f},
                                  .radius = thick * 1.4f,
                                  .endRadius = thick * 1.1f,
                                  .colour = look.coat,
                                  .joint = leg});
        coat.parts.push_back({.from = {x, legs + 0.06f, z},
                              .to = {x, thick, z},
                              .radius = thick * 1.1f,
                              .endRadius = thick,
                              .colour = look.coat,
                              .joint = leg});
        coat.parts.push_back({.from = {x, thick * 0.85f, z + 0.01f},
                              .to = paw,
                              .radius = thick * 1.05f,
                              .endRadius = thick * 1.08f,
                              .colour = foot,
                              .joint = leg,
                              .blend = 0.03f});
        BuildToes(Joint(leg), paw, thick);
    }
}

// Balls of wool on the head and around the neck.
void DogBuilder::AddFluff() {
    float r = skullRadius, wool = look.fluff;
    auto add = [&](Vector3 at, float radius, Colour colour, int joint) {
        coat.parts.push_back(
            {.from = at, .to = at, .radius = radius * wool, .colour = colour, .joint = joint, .blend = 0.03f});
    };
    add(skull + Vector3{0, 0.85f * r, 0.1f * r}, 0.5f * r, look.coat, head);
    Colour front = look.chest.value_or(look.coat);
    for (float side : {-1.0f, 1.0f}) {
        add(skull + Vector3{side * 0.4f * r, 0.75f * r, 0}, 0.42f * r, look.coat, head);
        add(skull + Vector3{side * 0.75f * r, -0.5f * r, 0}, 0.36f * r, look.coat, head);
        add({side * girth * 0.6f, legs + girth * 1.2f, chest + 0.06f}, girth * 0.8f, front, neck);
    }
    add({0, legs + girth * 0.8f, chest + girth * 0.7f}, girth * 0.75f, front, body);
}

void DogBuilder::BuildTail() {
    float height = legs + girth * 1.5f, end = back - girth * 0.85f;
    int tail = AddJoint("Tail", Joint(body), {0, height, end});
    int tip = AddJoint("TailTip", Joint(tail), {0, height + 0.12f, end - 0.1f});
    std::vector<Vector3> bends{{0, height, end},
                               {0, height + 0.04f, end - 0.06f},
                               {0, height + 0.12f, end - 0.1f},
                               {0, height + 0.2f, end - 0.1f},
                               {0, height + 0.27f, end - 0.07f}};
    if (look.tail == DogTail::Curled)
        bends = {{0, height, end},
                 {0, height + 0.1f, end - 0.07f},
                 {0.02f, height + 0.19f, end - 0.02f},
                 {0.05f, height + 0.17f, end + 0.06f},
                 {0.08f, height + 0.1f, end + 0.07f}};
    if (look.tail == DogTail::Stub) bends = {{0, height, end}, {0, height + 0.05f, end - 0.05f}};
    auto tube =
        Tube(bends, {.radius = 0.055f, .endRadius = 0.04f + 0.04f * look.fluff, .colour = look.coat, .blend = 0.03f});
    for (std::size_t i = 0; i < tube.size(); ++i) tube[i].joint = i < 2 ? tail : tip;
    if (look.tailTip) tube.back().colour = *look.tailTip;
    coat.parts.insert(coat.parts.end(), tube.begin(), tube.end());
}

Vector3 DogBuilder::OnCoat(Vector3 inside, Vector3 direction) const {
    direction = direction.Unit();
    for (int i = 0; i < 40; ++i) inside += direction * -coat.Distance(inside);
    return inside;
}

void DogBuilder::BuildToes(SceneObject& leg, Vector3 paw, float thick) {
    Clay toes{.detail = thick * 0.18f};
    for (float side : {-0.35f, 0.35f}) {
        std::vector<Vector3> bends;
        for (float height : {-0.15f, 0.2f, 0.6f}) bends.push_back(Vector3{side, height, 1}.Unit() * (thick * 1.08f));
        auto tube = Tube(bends, {.radius = thick * 0.11f, .colour = Mix(look.coat, black, 0.75f), .blend = 0.005f});
        toes.parts.insert(toes.parts.end(), tube.begin(), tube.end());
    }
    AddPiece("Toes", leg, paw, std::move(toes), 0, 0.06f);
}

void DogBuilder::BuildFace() {
    float r = skullRadius;
    auto& parent = Joint(head);
    for (float side : {-1.0f, 1.0f}) {
        Vector3 eye = OnCoat(skull, {side * 0.43f, 0.06f, 0.85f}), out = coat.Normal(eye);
        float size = r * 0.22f;
        auto& ball = AddPiece(side < 0 ? "EyeLeft" : "EyeRight", parent, eye,
                              {.parts = {{.from = {0, -size * 0.2f, 0},
                                          .to = {0, size * 0.2f, 0},
                                          .radius = size,
                                          .colour = look.eyes,
                                          .across = out,
                                          .squeeze = 0.4f}},
                               .detail = size * 0.35f},
                              0.008f, 0.1f);
        auto add = [&](const char* name, float x, float y, float part, Colour colour, float lift) {
            AddPiece(name, ball, eye + out * (size * 0.36f) + Vector3{x * size, y * size, 0},
                     {.parts = {{.radius = size * part, .colour = colour, .across = out, .squeeze = 0.3f}},
                      .detail = size * part * 0.5f},
                     0, lift);
        };
        add("Pupil", 0, 0.05f, 0.8f, black, 0.13f);
        add("Light", -0.28f, 0.48f, 0.36f, white, 0.16f);
        add("Light", 0.3f, -0.4f, 0.18f, white, 0.16f);
    }

    Vector3 nose = OnCoat(snout, {0, 0.42f, 0.9f});
    AddPiece("Nose", parent, nose,
             {.parts = {{.from = {-0.08f * r, 0, 0},
                         .to = {0.08f * r, 0, 0},
                         .radius = 0.13f * r,
                         .colour = black,
                         .across = {0, 1, 0},
                         .squeeze = 0.8f}},
              .detail = 0.07f * r,
              .gloss = 0.7f},
             0.006f, 0.1f);

    // The mouth hangs from the nose like a small w.
    Clay mouth{.detail = 0.04f * r};
    for (float side : {-1.0f, 1.0f}) {
        std::vector<Vector3> bends{OnCoat(snout, {0, 0.1f, 0.9f}) - nose};
        for (float turn = 180; turn <= 330; turn += 25)
            bends.push_back(OnCoat(snout, {side * (0.3f + 0.3f * std::cos(Radians(turn))),
                                           -0.22f + 0.3f * std::sin(Radians(turn)), 0.9f}) -
                            nose);
        auto tube = Tube(bends, {.radius = 0.03f * r, .endRadius = 0.022f * r, .colour = black, .blend = 0.01f});
        mouth.parts.insert(mouth.parts.end(), tube.begin(), tube.end());
    }
    AddPiece("Mouth", parent, nose, std::move(mouth), 0, 0.12f);

    Vector3 lip = OnCoat(snout, {0, -0.5f, 0.9f});
    AddPiece("Tongue", parent, lip,
             {.parts = {{.to = {0, -0.2f * r, 0.04f * r},
                         .radius = 0.1f * r,
                         .endRadius = 0.12f * r,
                         .colour = pink,
                         .across = {0, 0, 1},
                         .squeeze = 0.4f}},
              .detail = 0.07f * r},
             0.008f, 0.07f)
        .Active(false);
}

void DogBuilder::BuildEar(float side) {
    float r = skullRadius, length = look.earLength;
    Colour colour = look.earColour.value_or(look.coat);
    Clay ear{.detail = 0.1f * r};
    Vector3 root;
    if (look.ears == DogEars::Floppy) {
        root = OnCoat(skull, {side * 0.78f, 0.62f, -0.1f});
        Vector3 bend = Vector3{side * 0.36f, 0.0f, 0} * r, tip = Vector3{side * 0.6f, -0.85f * length, 0.08f} * r;
        ear.parts = {{.to = bend,
                      .radius = 0.16f * r,
                      .endRadius = 0.2f * r,
                      .colour = colour,
                      .across = {0, 1, 0},
                      .squeeze = 0.6f},
                     {.from = bend,
                      .to = tip,
                      .radius = 0.2f * r,
                      .endRadius = 0.33f * r,
                      .colour = colour,
                      .blend = 0.08f,
                      .across = Vector3{side * 0.75f, 0.15f, 0.6f}.Unit(),
                      .squeeze = 0.5f}};
    } else {
        root = OnCoat(skull, {side * 0.62f, 0.78f, -0.05f});
        Vector3 tip = Vector3{side * 0.2f, 0.7f * length, 0} * r;
        ear.parts = {{.to = tip,
                      .radius = 0.34f * r,
                      .endRadius = 0.07f * r,
                      .colour = colour,
                      .across = {0, 0, 1},
                      .squeeze = 0.45f}};
        if (look.ears == DogEars::Folded)
            ear.parts.push_back({.from = tip,
                                 .to = tip + Vector3{side * 0.12f, -0.36f, 0.3f} * r,
                                 .radius = 0.15f * r,
                                 .endRadius = 0.1f * r,
                                 .colour = colour});
        else
            ear.paint = {{.from = Vector3{side * 0.02f, 0.1f, 0.2f} * r,
                          .to = tip * 0.65f + Vector3{0, 0, 0.12f} * r,
                          .radius = 0.2f * r,
                          .endRadius = 0.05f * r,
                          .colour = pink,
                          .blend = 0.02f}};
    }
    AddPiece(side < 0 ? "EarLeft" : "EarRight", Joint(head), root, std::move(ear), 0.018f, 0.1f);
}

void DogBuilder::BuildCollar() {
    Vector3 centre = skull + Vector3{0, -skullRadius * 0.98f, -0.06f};
    Clay ring{.detail = 0.035f};
    std::vector<Vector3> bends;
    for (int i = 0; i <= 12; ++i) {
        float turn = pi / 6 * static_cast<float>(i);
        bends.push_back(OnCoat(centre, {std::sin(turn), -0.25f * std::cos(turn), std::cos(turn)}) - centre);
    }
    ring.parts = Tube(bends, {.radius = 0.026f, .colour = look.collar, .blend = 0.01f});
    Vector3 tag = bends.front() + Vector3{0, -0.05f, 0.02f};
    ring.parts.push_back({.from = tag, .to = tag, .radius = 0.035f, .colour = Colour::Hex(0xffd23f), .blend = 0.005f});
    AddPiece("Collar", Joint(neck), centre, std::move(ring), 0.01f, 0.05f);
}

std::unique_ptr<SceneObject> DogBuilder::Build() {
    BuildTorso();
    BuildHead();
    BuildLegs();
    BuildTail();
    if (look.fluff > 0) AddFluff();
    BuildFace();
    for (float side : {-1.0f, 1.0f}) BuildEar(side);
    BuildCollar();
    auto& renderer = dog->Add<MeshRenderer>();
    renderer.joints.assign(joints.begin(), joints.end());
    renderer.mesh = std::make_shared<Mesh>(std::move(coat));
    dog->LocalScale(Vector3{1, 1, 1} * look.size);
    return std::move(dog);
}

}    // namespace

std::unique_ptr<SceneObject> BuildDog(const DogLook& look) { return DogBuilder(look).Build(); }

std::vector<AnimatorTable::Track> SittingDog() {
    std::vector<AnimatorTable::Track> tracks;
    for (auto [joint, pitch] : {std::pair("Body", -40.0f),
                                {"Neck", 30.0f},
                                {"Head", 10.0f},
                                {"FrontLeft", 40.0f},
                                {"FrontRight", 40.0f},
                                {"BackLeft", -40.0f},
                                {"BackRight", -40.0f}})
        tracks.push_back({joint, AnimatorTable::Property::Rotation, {{0, {pitch, 0, 0}}}});
    return tracks;
}

}    // namespace game
