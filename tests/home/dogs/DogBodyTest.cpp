#include "content/yard/YardPlan.h"
#include "data/Dog.h"
#include "engine/drawing/MeshRenderer.h"
#include "home/dogs/animator/DogBehaviours.h"
#include "home/dogs/animator/DogStateMachine.h"
#include "home/dogs/yard/DogEnabler.h"
#include "services/economy/DogsDataManagerService.h"
#include "tests/home/dogs/YardWithDogs.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(DogCatalogue, ItemsAreFoundByTypeAndId) {
    Dog breed;
    breed.dogSkinList.resize(2);
    breed.dogSkinList[1].id = 7;
    EXPECT_TRUE(dynamic_cast<DogSkin*>(breed.GetDogItem(DogItemType::Skin, 7).get()));
    EXPECT_FALSE(breed.GetDogItem(DogItemType::Clothes, 7));
    EXPECT_FALSE(breed.GetDogItem(DogItemType{}, 7));
    EXPECT_EQ(dynamic_cast<DogSpecialAnim&>(*breed.GetDogItem(DogItemType::SpecialAnim, 99)).anim, "special");
}

struct DogBody : YardWithDogs {
    DogBody() { Stage({Spot(2, 5)}); }

    static DogConfiguration& Tuning() { return *Service<DogsDataManagerService>().dogCommonConfig; }
    static DogMovementConfig& Speeds() { return const_cast<DogMovementConfig&>(*Pet().dogMovementConfig); }

    // The places that it passes.
    std::vector<Vector3> Go(Vector3 target, float yaw = 0) {
        reports.clear();
        Pet().MoveTo(DogMoveType::Normal, target, Rotation::Yaw(yaw), Report("done"), Report("cannot"));
        std::vector<Vector3> way;
        Until([&] { return way.push_back(Place()), !reports.empty(); });
        game.Pass(0.3);
        return way;
    }
    DogController::Callback Report(std::string what) {
        return [=, this] { reports.push_back(what); };
    }

    std::vector<std::string> reports;
};

TEST_F(DogBody, TheShippedTuningFitsTheYard) {
    EXPECT_EQ(&Tuning(), Pet().dogConfig);
    EXPECT_EQ(Tuning().initialSpawn, yard::OnGround(yard::newDogPlace));
    EXPECT_FALSE(Tuning().GetReaction(DogReactionType::None));
    for (auto& gait : Speeds().moveConfigList) EXPECT_GT(gait.minSpeed / Speeds().maxSpeed, 0.15f) << "counts as stuck";
    EXPECT_EQ(Speeds().GetMoveConfig(DogMoveType::None, DogMoveType::Normal)->moveType, DogMoveType::Normal);
}

TEST_F(DogBody, SwingsOutToArriveFacingTheRightWay) {
    Tuning().interpolateRotationPointList = {{0.5f, 1}};
    EXPECT_THAT(Go(Spot(6, 5)), testing::Contains(IsWithin(0.11f, Spot(4, 4))));
    EXPECT_THAT(reports, ElementsAre("done"));
    EXPECT_THAT(Place(), IsWithin(0.02f, Spot(6, 5)));
    EXPECT_NEAR(std::remainder(Pet().Host().WorldRotation().Angles().y, 360), 0, 1);

    for (Vector3 place : Go(Spot(6.9f, 5), 180)) ASSERT_NEAR(place.z, Spot(0, 5).z, 0.01) << "too near for a detour";
    EXPECT_NEAR(Pet().Host().WorldRotation().Angles().y, 180, 1);

    Go({500, 0, 500});
    EXPECT_THAT(reports, ElementsAre("cannot"));
}

TEST_F(DogBody, GoesThroughPositionsAndANewOrderEndsTheOldSilently) {
    Pet().MoveTo(Spot(12, 5), Report("first"));
    game.Pass(0.5);
    std::vector positions{Spot(4, 7), Spot(6, 3), Spot(7, 5)};
    auto onStep = [&](int index) {
        reports.push_back(std::to_string(index));
        EXPECT_THAT(Place(), IsWithin(0.1f, positions.at(static_cast<std::size_t>(index))));
    };
    Pet().MoveTo({DogMoveType::Run, positions, true, 0, onStep}, Report("second"));
    game.Pass(7);
    EXPECT_THAT(reports, ElementsAre("0", "1", "2", "second"));
}

TEST_F(DogBody, GathersSpeedAndGivesUpWhenItHardlyMoves) {
    Speeds().moveConfigList.insert(Speeds().moveConfigList.begin(), {DogMoveType::Run, 1, 3, 0.5f, 720});
    Mind().MoveToPoint(Spot(13, 5), DogMoveType::Run);
    game.Pass(1);
    EXPECT_NEAR(Pet().navMeshAgent->speed, 2, 0.01);
    game.Pass(1.1);
    EXPECT_FLOAT_EQ(Pet().navMeshAgent->speed, 3);
    EXPECT_NEAR(Pet().animator->GetFloat("Speed"), 0.75, 0.01);

    Speeds().moveConfigList.front() = {DogMoveType::Run, 0.3f, 0.3f};
    game.Pass(2.95);
    EXPECT_TRUE(Mind().IsIn<DogWalkState>());
    game.Pass(0.15);
    EXPECT_TRUE(Mind().IsIn<DogStandState>());
}

TEST_F(DogBody, FrozenItNeitherMovesNorDecides) {
    Mind().MoveToPoint(Spot(12, 5), DogMoveType::Run);
    game.Pass(1);
    auto& states = Watch();
    Dogs().PauseAllDogs(false);
    Vector3 place = Place();
    game.Pass(5);
    EXPECT_EQ(Place(), place);
    EXPECT_THAT(states, testing::IsEmpty());

    Dogs().ResumeAllDogs(true);
    EXPECT_TRUE(UntilIdle());
    EXPECT_THAT(Place(), IsWithin(0.05f, Spot(12, 5)));
}

TEST_F(DogBody, ATimelineTakesItOverAndGivesItBack) {
    auto& timeline = The<Scenes>().Add("Timeline").Add<Timeline>();
    timeline.tracks = {DogEnablerTrack{&Pet().Host(), {DogEnablerClip(0.5, 1, false), DogEnablerClip(2, 0.5, true)}}};
    Mind().MoveToPoint(Spot(12, 5), DogMoveType::Run);
    timeline.Play();
    game.Pass(0.6);
    Pet().Host().Position(Spot(3, 8));
    game.Pass(1.2);
    EXPECT_THAT(Place(), IsWithin(0.001f, Spot(3, 8)));
    game.Pass(0.5);
    EXPECT_TRUE(Pet().IsWorking() && Mind().IsWorking());
    EXPECT_THAT(Place(), IsWithin(0.05f, Spot(3, 8)));
}

TEST_F(DogBody, TranslatesAheadAndToItsRight) {
    Pet().Host().WorldRotation(Rotation::Yaw(90));
    Pet().Translate({5, 1, 2}, {0, 45, 0}, 0.2f);
    game.Pass(0.3);
    EXPECT_THAT(Place(), IsWithin(0.001f, Spot(4, 4)));
    EXPECT_NEAR(Pet().Host().WorldRotation().Angles().y, 135, 0.1);
}

TEST_F(DogBody, BarksByItsSizeAndRemembersHowItShone) {
    for (auto [size, voice] : {std::pair{DogSize::Large, "DogSwitchBig"},
                               {DogSize::All, "DogSwitchNormal"},
                               {DogSize::MediumSmall, "DogSwitchLittle"}}) {
        Pet().dogSize = size;
        Pet().PostSoundEvent("DogOrder");
        EXPECT_EQ(Heard(voice), 1) << voice;
    }

    auto& material = Pet().Host().AddChild("Coat").Add<MeshRenderer>().material;
    material.Int("_ztestMode", 5);
    Pet().SearchMaterials();
    for (bool ghost : {false, false, true}) {
        Pet().ChangeGhostMode(ghost);
        EXPECT_EQ(material.Int("_ztestMode"), ghost ? 5 : 1);
    }
}

// ---- The behaviours, on an animator that goes from "First" to "Second" to "Last", a second each

struct DogBehaviour : DogBody {
    using Table = AnimatorTable;

    Animator& Run(std::vector<BehaviourPattern> onFirst, std::vector<BehaviourPattern> onBoth = {}) {
        auto state = [](std::string name, std::string next) {
            return Table::State{.name = name, .machine = "Both", .seconds = 1, .transitions = {{next, {}, 1}}};
        };
        Table::Layer base{.states = {state("First", "Second"), state("Second", "Last"), {.name = "Last"}},
                          .machines = {{.name = "Both", .behaviours = std::move(onBoth)}}};
        base.states[0].behaviours = std::move(onFirst);
        Table table{.parameters = {{"Head"}, {"Tail"}, {"Lie"}, {"preventAnyState"}},
                    .layers = {base, {.name = "Ears", .weight = 0.2}}};
        return Pet().Host().AddChild("Rig").Add<Animator>(std::make_shared<const Table>(table));
    }
};

TEST_F(DogBehaviour, OnAMachineItTellsOfThatAlone) {
    auto& animator = Run({}, {DogStateMachine(), PreventAnyStateMachine()});
    auto& behaviour = *animator.FindBehaviour<DogStateMachine>();
    behaviour.Add(behaviour.OnStateEnterCallback, Report("in"));
    behaviour.Add(behaviour.OnStateExitCallback, Report("out"));
    game.Pass(1.5);
    EXPECT_TRUE(behaviour.running && animator.GetBool("preventAnyState"));
    game.Pass(1);
    EXPECT_THAT(reports, ElementsAre("in", "out"));
    EXPECT_FALSE(animator.GetBool("preventAnyState"));
}

TEST_F(DogBehaviour, WhatAStateSetsLastsAsLongAsIt) {
    auto& animator = Run({EnableHeadAnimStateMachine(true, 2), EnableTailAnimStateMachine(), TailStateMachine(),
                          ChangeLayerStateMachine("Ears"), DogAnimatorInfoSetterStateMachine(AnimatorState::Lie),
                          DogLieRandomStateMachine(3, 3), LieStateMachine(0.6f, 0.6f)});
    auto values = [&] {
        return std::tuple(animator.GetInt("Head"), animator.GetInt("Tail"), animator.GetInt("Lie"),
                          animator.LayerWeight(1));
    };
    game.Pass(0.5);
    EXPECT_EQ(values(), std::tuple(2, 1, 3, 0.5f));
    EXPECT_EQ(Pet().Host().Need<DogAnimatorInfo>().currentAnimatorState, AnimatorState::Lie);
    game.Pass(1);
    EXPECT_EQ(values(), std::tuple(0, 0, 0, 0.2f));
}

TEST_F(DogBehaviour, RootMotionLeavesTheDogWhereItsAnimationEnded) {
    ChangeRootMotionStateMachine baking;
    auto& bone = Pet().Host().AddChild("Bone");
    Pet().dogPivot = &Pet().Host().AddChild("Pivot").Add<DogPivot>();
    Pet().dogPivot->follow = &bone;
    Run({baking});
    game.Pass(0.5);
    bone.LocalPosition({1, 3, 2});
    bone.LocalRotation(Rotation::Of({20, 90, 0}));
    game.Pass(0.6);
    EXPECT_THAT(Place(), IsWithin(0.001f, Spot(3, 7)));
    EXPECT_EQ(Pet().Host().WorldRotation(), Rotation::Yaw(90));
}

}    // namespace
}    // namespace game
