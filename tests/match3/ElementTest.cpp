#include "tests/match3/BoardFixture.h"

#include "engine/scene/Templates.h"
#include "match3/board/View.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Ends its hits and its destruction when the test says so.
struct PatientView : View {
    void Hit(End end) override { hits.push_back(std::move(end)); }
    void PlayDestruction(bool) override {}
    void EndHit() { std::exchange(hits, {}).front()(*this); }
    std::vector<End> hits;
};

struct PatientEffect : AbstractDestroyElementEffect {
    void Execute(Match3BoardElement* at, Callback onFinish) override {
        BoardElement = at;
        OnFinishEffect = std::move(onFinish);
    }
    using AbstractEffect::RaiseOnEffectEnd;
};

struct ElementTest : BoardFixture {
    ElementTest() {
        auto& ice = AddTile<BH_DefaultTile>('i', TileType::LAYERED_CHAIN_TILE);
        ice.health = 3;
        ice.Host().AddChild("view").Add<PatientView>();
        for (auto [event, word] : {std::pair{&Match3BoardElement::OnStartElementHit, "hit "},
                                   {&Match3BoardElement::OnAnyElementPreDestroyed, "accepted "},
                                   {&Match3BoardElement::OnStartElementDestroy, "destroy "},
                                   {&Match3BoardElement::OnAnyElementDestroyed, "gone "}})
            connections += event->Subscribe([this, word](Match3BoardElement&) { told += word; });
        Show("Ri2 / RG1");
    }
    PatientView& ViewOf(DefaultTile& tile) { return dynamic_cast<PatientView&>(*tile.view); }
    std::string Told() { return std::exchange(told, {}); }

    std::string told;
    Connections connections;
    Component& source = *logic;
};

TEST_F(ElementTest, HealthDecidesBetweenHitAndDestruction) {
    auto& ice = Tile(0, 1);
    ice.DestroyTile(&source);
    EXPECT_EQ(ice.health, 2);
    EXPECT_EQ(Told(), "hit ");
    EXPECT_FALSE(ice.CanBeMatched());
    EXPECT_FALSE(StabilityChecker::Instance()->IsStable());

    ice.DestroyTile(&source);    // in the middle of the hit
    EXPECT_EQ(ice.health, 2);
    EXPECT_TRUE(Logged(LogLevel::Warning, "trying to destroy a tile what is being destroying for: Game"));

    ViewOf(ice).EndHit();
    EXPECT_TRUE(ice.CanBeMatched());
    EXPECT_FALSE(ice.owner || ice.sourceDestroy);

    Ref<DefaultTile> gone = &ice;
    static_cast<Match3BoardElement&>(ice).Destroy(5, &source, false, false, true, nullptr);
    EXPECT_EQ(ice.health, 0);
    EXPECT_EQ(Told(), "accepted destroy ");
    Run(1);
    EXPECT_EQ(Text(), "Ri2 / RG1");    // until its view has ended
    ViewOf(ice).RaiseOnDestroyViewFinished();
    RunUntilSettled();
    EXPECT_FALSE(gone);
    EXPECT_EQ(Told(), "gone ");
    EXPECT_EQ(Text(), "R.2 / RG1");
}

TEST_F(ElementTest, AHitThatEndsAfterTheDestructionBeganDoesNotReviveTheTile) {
    auto& ice = Tile(0, 1);
    ice.health = 2;
    int ended = 0;
    ice.DestroyTile(&source, false, true, [&] { ++ended; });
    ice.DestroyTile(&source, true);
    ViewOf(ice).EndHit();
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(ice.isBeingDestroyed);
    EXPECT_FALSE(ice.CanBeMatched());
    ViewOf(ice).RaiseOnDestroyViewFinished();
    RunUntilSettled();
    EXPECT_EQ(Text(), "R.2 / RG1");
}

TEST_F(ElementTest, RefusesThoseWhoMayNot) {
    auto& red = Tile(0, 0);
    red.isDestructible = false;
    red.DestroyTile(&source);
    EXPECT_FALSE(red.owner || red.sourceDestroy);
    red.isDestructible = true;

    EXPECT_TRUE(red.Retain(&game.Need<BoardAnimations>()));
    EXPECT_FALSE(red.Retain(&source));
    red.sourceMovement = &red;
    red.DestroyTile(&source);
    red.DestroyTile(&source, true);
    EXPECT_EQ(Told(), "");
    red.sourceMovement = nullptr;    // a claim alone keeps nobody off
    red.DestroyTile(&source);
    EXPECT_EQ(Told(), "accepted destroy ");
}

TEST_F(ElementTest, ACellCanKeepItsTile) {
    auto& red = Tile(0, 0);
    Piece(0, 0).allowTileDestroy = false;
    red.Lock();
    red.DestroyTile(&source);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(red.health, 1);
    EXPECT_TRUE(red.CanBeMatched() && red.AllowToMove && red.IsMoveEnabled());    // and the lock is gone
    EXPECT_TRUE(IsSettled());
}

TEST_F(ElementTest, LocksAreCounted) {
    auto& red = Tile(0, 0);
    int unlocked = 0;
    auto connection = red.OnElementUnlocked.Subscribe([&] { ++unlocked; });
    red.Lock();
    red.Lock();
    red.Unlock();
    EXPECT_TRUE(red.IsLocked() && Piece(0, 0).IsLocked() && LockChecker::Instance()->IsLocked());
    EXPECT_FALSE(red.CanBeMatched());
    EXPECT_EQ(unlocked, 0);
    red.Unlock();
    EXPECT_FALSE(red.IsLocked() || Piece(0, 0).IsLocked() || LockChecker::Instance()->IsLocked());
    EXPECT_EQ(unlocked, 1);
    red.Unlock();
    EXPECT_TRUE(Logged(LogLevel::Error, "Unlocking element but no had been locked first"));
}

TEST_F(ElementTest, NoLockOutlivesItsTile) {
    auto& red = Tile(0, 0);
    red.Lock();
    red.Lock();
    logic->CurrentBoardData->SwitchTiles(Piece(0, 0), Piece(1, 1), true);    // to a cell that it hasn't locked
    red.DestroyTile(&source);
    RunUntilSettled();
    EXPECT_FALSE(Piece(0, 0).IsLocked() || Piece(1, 1).IsLocked());

    Tile(1, 0).Lock();
    Tile(1, 0).Host().DestroyNow();
    EXPECT_FALSE(Piece(1, 0).IsLocked() || LockChecker::Instance()->IsLocked());
}

TEST_F(ElementTest, TheEffectOfADestructionTellsItsEnd) {
    The<Templates>().Register("Effects/Row", [](SceneObject& root) { root.Add<PatientEffect>(); });
    auto &special = Tile(0, 2), &other = Tile(1, 2);
    special.destroyEffectPrefab = Template("Effects/Row");
    int ended = 0;
    special.DestroyTile(&special, false, true, [&] { ++ended; });
    auto* effect = The<Scenes>().FindFirst<PatientEffect>();
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->BoardElement.Get(), &Piece(0, 2));
    EXPECT_EQ(effect->Host().Position(), Piece(0, 2).Host().Position());
    EXPECT_EQ(ended, 0);
    effect->RaiseOnEffectEnd();
    EXPECT_EQ(ended, 1);

    other.DestroyTile(&other, false, true, [&] { ++ended; });
    EXPECT_EQ(ended, 1);    // it has none
    Tile(1, 1).DestroyTile(&other, false, false, [&] { ++ended; }, true);
    EXPECT_EQ(ended, 2);    // and is told all the same
}

}    // namespace game
