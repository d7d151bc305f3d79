#pragma once

#include "engine/drawing/Material.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogFSM.h"
#include "home/dogs/states/circuit/CircuitStates.h"
#include "home/dogs/states/greeting/InteractionBetweenDogsState.h"
#include "home/dogs/states/idle/DogAIState.h"
#include "home/dogs/states/idle/DogWalkState.h"
#include "home/dogs/states/idle/PoseStates.h"
#include "home/dogs/states/idle/SpecialStates.h"
#include "home/dogs/states/play/PlayStates.h"
#include "home/dogs/yard/DogsController.h"
#include "tests/home/builder/PlayedYard.h"

namespace engine {
inline void PrintTo(Vector3 v, std::ostream* out) { *out << '(' << v.x << ", " << v.y << ", " << v.z << ')'; }
}    // namespace engine

namespace game {

MATCHER_P2(IsWithin, distance, point, "") { return (arg - point).Length() <= distance; }

// The shipped yard with the savegame's dogs in it.
struct YardWithDogs : PlayedYard {
    using ObjectResult = InteractionWithObjectAttemptResult;
    using DogResult = InteractionWithDogAttemptResult;
    using Play = DogObjectInteractionAnimationState;
    using Ride = InteractionDogMovedByObjectState;
    using Greeting = InteractionBetweenDogsState;
    static constexpr int ball = 3, cushion = 7, foodBowl = 20, slide = 6, seesaw = 30, slalom = 31;

    void TearDown() override {
        for (auto& line : game.log.lines)
            if (line.level >= LogLevel::Warning && !expectedWarnings.contains(line.text)) ADD_FAILURE() << line.text;
    }

    // Dogs of these breeds are loaded, and decide for themselves.
    void Adopt(const std::vector<DogType>& breeds, const std::vector<ProductBrought>& products = {}) {
        auto& records = Progress().AdoptedDogsList();
        records.clear();
        for (auto breed : breeds)
            records.push_back(std::make_shared<AdoptedDog>(
                AdoptedDog{static_cast<int>(records.size()) + 1, breed, "Dog " + std::to_string(records.size())}));
        Enter(products);
        ASSERT_TRUE(Until([&] { return !Dogs().currentDogs.empty(); }, 2));
    }

    // A dog for each place, where it stands until it is told otherwise.
    void Stage(const std::vector<Vector3>& places, const std::vector<ProductBrought>& products = {}) {
        Adopt(std::vector(places.size(), DogType::Labrador), products);
        for (std::size_t i = 0; i < places.size(); ++i) Stand(Pet(i), places[i]);
        Until([] { return std::ranges::all_of(Dogs().currentDogs, &DogController::IsStandingStill); });
        Frames(1);
    }
    static void Stand(DogController& dog, Vector3 place) {
        dog.DogFsm().GoToStandState();
        dog.Warp(place);
        dog.Host().WorldRotation({});
    }
    std::vector<ProductBrought> CircuitOfThree() const {
        return {Saved(tireJump, At(3, 4)), Saved(tunnel, At(5, 4)), Saved(tireJump, At(9, 4))};
    }

    Vector3 Spot(float x, float z) const { return Grid().GridToWorld(home, {0, 0}) + Vector3{x, 0, z}; }
    static DogsController& Dogs() { return InScene<DogsController>(); }
    static DogController& Pet(std::size_t index = 0) { return *Dogs().currentDogs.at(index); }
    static DogFSM& Mind(std::size_t index = 0) { return Pet(index).DogFsm(); }
    static Vector3 Place(std::size_t index = 0) { return Pet(index).Host().Position(); }
    static bool IsLit(const BuilderElement3D& element) {
        return element.builderMaterialList.front()->Float(BuilderElement3D::SelectedProperty) > 0;
    }

    bool Until(const std::function<bool()>& holds, double seconds = 20) {
        for (double end = The<Clock>().Now() + seconds; !holds(); Frames(1))
            if (The<Clock>().Now() > end) return false;
        return true;
    }
    template<class... States> bool UntilIn(std::size_t dog = 0, double seconds = 20) {
        return Until([&mind = Mind(dog)] { return mind.IsIn<States...>(); }, seconds);
    }
    bool UntilIdle(std::size_t dog = 0) {
        return UntilIn<DogWalkState>(dog) && UntilIn<DogStandState, DogSitState, DogRestState>(dog);
    }

    // The states that a dog comes to from now on, by whatever way.
    using States = std::vector<std::type_index>;
    States& Watch(std::size_t dog = 0) {
        watching = Mind(dog).fsmGraph->OnStateChange.Subscribe([this](auto* state) { seen.push_back(typeid(*state)); });
        return seen = {};
    }

    std::set<std::string> expectedWarnings;

private:
    States seen;
    Connection watching;
};

}    // namespace game
