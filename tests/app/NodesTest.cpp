#include "app/nodes/NodeFSM.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

namespace game {

// Init -> A -> B -> End, and an interruption that may lead to B or C.
struct NodesTest : testing::Test {
    template<char name> struct State : NodeFSMState {
        void Enter(const Parameters& parameters) override {
            entered = parameters.Get<int>("number", 0);
            if (inEnter) inEnter();
        }
        int entered = -1;
        std::function<void()> inEnter;
    };
    using A = State<'A'>;
    using B = State<'B'>;
    using C = State<'C'>;
    struct Asking : NodeFSMState {
        NodePort numberIn{this}, otherIn{this};
    };
    struct Number : SimpleNodeFSM {
        std::any GetValue(const NodePort& asking) override { return dynamic_cast<Asking*>(asking.node.Get()) ? 7 : 0; }
        NodePort answer{this};
    };

    NodesTest() {
        auto& a = pattern.Add<A>();
        auto& b = pattern.Add<B>();
        auto& c = pattern.Add<C>();
        Connect(pattern.Add<InitState>().exit, a.enter);
        Connect(a.exit, b.enter);
        Connect(b.exit, pattern.Add<EndState>().enter);
        auto& interruption = pattern.Add<InterruptionState>();
        Connect(interruption.exit, b.enter);
        Connect(interruption.exit, c.enter);
        Connect(pattern.Add<Number>().answer, pattern.Add<Asking>().numberIn);
    }

    NodeFSM& Machine() {
        auto& machine = The<Scenes>().Add("machine").Add<NodeFSM>();
        machine.fsmGraph = std::make_shared<NodeFSMGraph>(pattern);
        machine.fsmGraph->Initialize(machine);
        connections += machine.fsmGraph->OnStateChange.Subscribe([this](NodeFSMState* state) {
            told += dynamic_cast<InitState*>(state)  ? "Init "
                    : dynamic_cast<EndState*>(state) ? "End "
                    : dynamic_cast<A*>(state)        ? "A "
                    : dynamic_cast<B*>(state)        ? "B "
                    : dynamic_cast<C*>(state)        ? "C "
                                                     : "Interruption ";
        });
        return machine;
    }
    template<class T> static T& Find(NodeFSM& machine) {
        return dynamic_cast<T&>(*machine.fsmGraph->GetDogStateFromRuntimeType(typeid(T)));
    }
    std::string Told() { return std::exchange(told, {}); }

    Process process;
    NodeFSMGraph pattern;
    std::string told;
    Connections connections;
};

TEST_F(NodesTest, TheGraphLeadsFromStateToStateAndFromItsEndToItsBeginning) {
    auto& machine = Machine();
    machine.ChangeToNextState();
    EXPECT_EQ(Told(), "Init A ");
    machine.ChangeToNextState();
    machine.ChangeToNextState();
    EXPECT_EQ(Told(), "B End Init A ");
    EXPECT_EQ(machine.GetCurrentState(), &Find<A>(machine));
    EXPECT_EQ(machine.GetPreviousState(), machine.fsmGraph->GetInitialState());

    machine.ChangeState(typeid(Component));    // no state of the graph
    EXPECT_EQ(machine.GetCurrentState(), nullptr);
    EXPECT_EQ(machine.GetPreviousState(), &Find<A>(machine));
    process.RunFrame(0.02);
}

TEST_F(NodesTest, AnInterruptionLeadsToTheChosenState) {
    auto& machine = Machine();
    auto& interruption = Find<InterruptionState>(machine);
    machine.ChangeState(typeid(InterruptionState));
    EXPECT_EQ(Told(), "Interruption Init A ");
    interruption.nextState = typeid(C);
    interruption.parameters = Parameters{{"number", 5}};
    machine.ChangeState(typeid(InterruptionState));
    EXPECT_EQ(Told(), "Interruption C ");
    EXPECT_EQ(Find<C>(machine).entered, 5);
}

TEST_F(NodesTest, WhatIsAskedForWhileDisabledWaitsForInit) {
    auto& machine = Machine();
    machine.Enabled(false);
    machine.ChangeState(typeid(A));
    machine.ChangeState(typeid(B), Parameters{{"number", 3}});
    machine.Enabled(true);
    EXPECT_EQ(Told(), "");
    machine.Init(false);
    EXPECT_EQ(Told(), "B ");
    EXPECT_EQ(Find<B>(machine).entered, 3);

    Find<B>(machine).entered = 0;
    machine.Init(false);    // enters the current state again as it was entered
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(Find<B>(machine).entered, 3);
}

TEST_F(NodesTest, ANestedChangeWins) {
    auto& machine = Machine();
    Find<B>(machine).inEnter = [&] { machine.ChangeState(typeid(C), Parameters{{"number", 4}}); };
    machine.ChangeState(typeid(B), Parameters{{"number", 2}});
    EXPECT_EQ(Told(), "B C ");
    EXPECT_EQ(Find<C>(machine).entered, 4);

    connections += machine.fsmGraph->OnStateChange.Subscribe([&](NodeFSMState* state) {
        if (state == machine.fsmGraph->GetInitialState()) machine.ChangeState(typeid(C));
    });
    machine.fsmGraph->GoToInitState();
    EXPECT_EQ(machine.GetCurrentState(), &Find<C>(machine));
}

TEST_F(NodesTest, EveryMachineHasACopyOfTheGraph) {
    auto &first = Machine(), &second = Machine();
    first.ChangeState(typeid(B));
    second.ChangeToNextState();
    EXPECT_EQ(first.GetCurrentState(), &Find<B>(first));
    EXPECT_EQ(second.GetCurrentState(), &Find<A>(second));
    second.ChangeToNextState();
    EXPECT_EQ(second.GetCurrentState(), &Find<B>(second));

    EXPECT_EQ(Find<Asking>(second).numberIn.Value<int>(), 7);
    EXPECT_EQ(Find<Asking>(second).numberIn.Value<std::string>(), "");
    EXPECT_EQ(Find<Asking>(second).otherIn.Value<int>(), 0);
}

}    // namespace game
