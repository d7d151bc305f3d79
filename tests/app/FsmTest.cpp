#include "app/fsm/FSM.h"
#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

namespace game {

struct FsmTest : testing::Test {
    struct State : FSM::FSMState {
        State(std::string name, std::string& journal) : name(std::move(name)), journal(journal) {}
        void Enter(const Parameters&) override {
            journal += "+" + name;
            if (goesOnTo) ChangeState(goesOnTo);
        }
        void Exit(FSMState* next) override {
            journal += "-" + name;
            FSMState::Exit(next);
        }
        std::string name;
        std::string& journal;
        FSMState* goesOnTo = nullptr;
    };

    FsmTest() {
        for (auto* state : {&a, &b, &c}) machine.AddFSMState(*state);
    }
    std::string Told() { return std::exchange(journal, {}); }

    Process process;
    std::string journal;
    State a{"a", journal}, b{"b", journal}, c{"c", journal};
    FSM& machine = The<Scenes>().Add("machine").Add<FSM>();
};

TEST_F(FsmTest, AChangeInsideEnterIsCompleteBeforeTheOuterOneGoesOn) {
    Connection tells = machine.OnStateChange.Subscribe([&](auto* from, auto* to) {
        journal += "(" + (from ? static_cast<State*>(from)->name : "") + ">" + static_cast<State*>(to)->name + ")";
    });
    a.initialState = b.initialState = true;
    b.goesOnTo = &c;
    machine.SetInitialState();
    EXPECT_EQ(Told(), "+a(>a)");
    machine.ChangeState(&b);
    EXPECT_EQ(Told(), "-a+b-b+c(b>c)(b>c)");
    EXPECT_EQ(machine.GetPreviousState(), &b);
}

TEST_F(FsmTest, OnlyRecursiveStatesAreEnteredAgainAndFinalOnesEndEverything) {
    machine.ChangeState(&a);
    machine.ChangeState(&a);
    EXPECT_EQ(Told(), "+a");
    a.recursiveState = true;
    machine.ChangeState(&a);
    EXPECT_EQ(Told(), "-a+a");
    a.finalState = true;
    machine.ChangeState(&b);
    machine.RevertToPreviousState();
    EXPECT_EQ(Told(), "");
}

TEST_F(FsmTest, KeyZeroNamesTheStateThatFollows) {
    LogCapture log;
    enum class Other { Zero };
    machine.ChangeState(&a, Parameters{{0, StateValue(b)}, {Other::Zero, 5}});
    machine.ChangeToNextState();
    machine.ChangeState(&c, Parameters{{Other::Zero, StateValue(a)}});
    EXPECT_EQ(Told(), "+a-a+b-b+c");
    machine.ChangeToNextState();
    EXPECT_EQ(Told(), "-c+b");
    machine.ChangeState(&a, Parameters{{0, 7}});
    machine.ChangeToNextState();
    EXPECT_EQ(Told(), "-b+a");
}

TEST_F(FsmTest, LeavingAStateShutsItsInnerMachinesDown) {
    auto& inner = The<Scenes>().Add("inner").Add<FSM>();
    State x("x", journal);
    inner.AddFSMState(x);
    inner.ChangeState(&x);
    a.subFSMList = {&inner};
    machine.ChangeState(&a);
    machine.ChangeState(&b);
    EXPECT_EQ(Told(), "+x+a-a-x+b");
    EXPECT_EQ(inner.GetCurrentState(), nullptr);
    EXPECT_FALSE(inner.IsEnabled());
}

}    // namespace game
