#include "YardDogs.h"

#include "app/services/ServiceLocator.h"
#include "content/yard/YardLayers.h"
#include "content/yard/YardPlan.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/loading/YardLoader.h"
#include "home/dogs/balloons/DogBalloon.h"
#include "home/dogs/balloons/GameCamera.h"
#include "home/dogs/yard/DogMovementInputController.h"
#include "home/dogs/yard/DogsController.h"
#include "home/dogs/yard/EffectsOnNewDogController.h"
#include "services/save/SavegameManagerService.h"

namespace game {

// ---- The welcome of a new dog

static const std::vector partyColours{Colour::Hex(0xec4547), Colour::Hex(0xffb01f), Colour::Hex(0xfff07a),
                                      Colour::Hex(0x2f9cf0), Colour::Hex(0xf0489a), Colour::Hex(0x9a45e8),
                                      Colour::Hex(0xffffff)};

static Emitter ConfettiCannon(float direction) {
    return {.loops = false,
            .rate = 0,
            .bursts = {{0, 45}, {0.35, 30}, {0.7, 20}},
            .lifetime = {1.6f, 2.6f},
            .direction = {direction - 20, direction + 20},
            .speed = {5, 12},
            .gravity = 4,
            .drag = 2.2f,
            .turn = {0, 360},
            .spin = {-420, 420},
            .size = {0.16f, 0.28f},
            .sizes = {1, 1, 1, 1, 0},
            .startColours = partyColours,
            .shape = ParticleShape::Paper};
}

static Emitter Firework(double time, Colour colour) {
    return {.duration = time + 0.1,
            .loops = false,
            .rate = 0,
            .bursts = {{time, 34}},
            .lifetime = {0.8f, 1.1f},
            .speed = {3.6f, 4.6f},
            .gravity = 1.2f,
            .drag = 2.6f,
            .spin = {-200, 200},
            .size = {0.24f, 0.4f},
            .sizes = {0.5f, 1, 0.9f, 0},
            .colours = {{}, colour, colour},
            .shape = ParticleShape::Star};
}

static void AddWelcome(SceneObject& stage, DogsController& dogs) {
    stage.LocalPosition(dogs.dogConfiguration->initialSpawn);
    stage.LocalRotation(Rotation::Of(yard::viewAngles));
    auto add = [](SceneObject& parent, Vector2 place, Emitter emitter) -> SceneObject& {
        auto& source = parent.AddChild("Source");
        source.LocalPosition(place);
        source.Add<Particles>(std::move(emitter));
        return source;
    };

    auto& effects = stage.Add<EffectsOnNewDogController>();
    effects.dogsController = &dogs;
    effects.confetti = &stage.AddChild("Confetti");
    add(*effects.confetti, {-2.2f, 0}, ConfettiCannon(68));
    add(*effects.confetti, {2.2f, 0}, ConfettiCannon(112));
    effects.fireworks = {&add(stage, {-2.4f, 3}, Firework(0.3, partyColours[1])),
                         &add(stage, {2.5f, 3.3f}, Firework(0.7, partyColours[4])),
                         &add(stage, {0, 4}, Firework(1.1, partyColours[3]))};
    for (auto& effect : stage.Children()) effect->Active(false);
}

// ---- The manager

static void AddDogInput(SceneObject& root, const DogsController& dogs) {
    auto& input = root.Add<DogMovementInputController>();
    input.inputCamera = dogs.builderController->camera;
    for (std::string_view layer : {std::string_view(dogs.dogConfiguration->dogTapLayer), yard_layer::element,
                                   yard_layer::placementArea, yard_layer::zoneShadow})
        input.tappeableMask |= The<Layers>().Mask(layer);
}

DogsController& AddYardDogs(SceneObject& root, const YardLogic& yard) {
    yard.builder.camera->Host().AddChild("Game camera").tag = gameCameraTag;

    auto& templates = The<Templates>();
    auto& dogs = root.Add<DogsController>();
    dogs.builderController = &yard.builder;
    dogs.dogConfiguration = &The<DataAssets>().Load<DogConfiguration>("catalogue/dogs/behaviour/configuration.json");
    dogs.dogBalloon = templates.Find<DogBalloon>("dogs/NameBalloon");
    dogs.dogBalloonThoughts = templates.Find<DogBalloonThoughts>("dogs/ThoughtBalloon");
    dogs.moveToPointFX = templates.Find("dogs/MoveToPoint");
    dogs.dogsContainer = &root.AddChild("Dogs");
    dogs.dogsContainer->LocalRotation(Rotation::Yaw(yard::viewAngles.y + 180));    // they come facing the player

    auto& canvas = MakeCanvas(root.AddChild("Balloons"));
    canvas.takesTouches = false;
    canvas.sortingOrder = -1;
    dogs.dogBalloonSpawnZone = &canvas.Host();

    auto& loader = yard.loading.loader;
    dogs.Keep(loader.OnRemoveAllDogs.Subscribe(&dogs, &DogsController::RemoveAllDogs));
    dogs.Keep(loader.OnContinueLoadingDogsStuff.Subscribe([&dogs] {
        dogs.Init();
        dogs.LoadDogListToYard(Service<SavegameManagerService>().AdoptedDogsList());
        dogs.ReorganizeDogs();
    }));

    AddDogInput(root, dogs);
    AddWelcome(root.AddChild("Welcome"), dogs);
    return dogs;
}

}    // namespace game
