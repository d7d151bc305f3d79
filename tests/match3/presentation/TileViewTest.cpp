#include "engine/drawing/SpriteRenderer.h"
#include "match3/presentation/views/BH_TileView.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

struct TileViewTest : BoardFixture {
    TileViewTest() {
        auto& view = AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).Host().AddChild("View");
        view.Add<BH_TileView>();
        view.AddChild("picture").Add<SpriteRenderer>();
    }
    BH_TileView& View(int column) { return dynamic_cast<BH_TileView&>(*Tile(0, column).view); }
};

TEST_F(TileViewTest, PopsAndThenLetsTheTileGo) {
    Show("RRR");
    auto& picture = View(0).spriteRenderer->Host();
    Tile(0, 0).DestroyTile(logic);
    Tile(0, 1).DestroyTile(logic, false, false);
    EXPECT_EQ(Text(), "R.R");    // without an effect at once
    float largest = 0;
    for (int i = 0; i < 5; ++i) {
        Run(1 / 60.0);
        largest = std::max(largest, picture.LocalScale().x);
    }
    EXPECT_GT(largest, 1.05f);
    EXPECT_LT(picture.LocalScale().x, 0.7f);
    EXPECT_EQ(Text(), "R.R");
    Run(2 / 60.0);
    EXPECT_EQ(Text(), "..R");

    Tile(0, 2).DestroyTile(logic);
    View(2).Enable(false);    // it has been scrolled out
    RunUntilSettled();
    EXPECT_EQ(Text(), "...");
}

TEST_F(TileViewTest, IsPushedAwayByOneBlastAtATime) {
    Show("RR");
    auto& view = View(0);
    view.animPingTime = view.animPongTime = 0.1f;
    auto place = [&] { return view.Host().LocalPosition(); };
    view.AffectedByShockwave(view.Host().Position() - Vector3{1, 0, 0});
    Run(0.1);
    EXPECT_EQ(place(), (Vector3{0.1f, 0, 0}));
    view.AffectedByShockwave(view.Host().Position() + Vector3{1, 0, 0});
    Run(0.15);
    EXPECT_EQ(place(), Vector3());

    Tile(0, 0).Retain(logic);    // an airplane has it
    view.AffectedByShockwave({5, 0, 0});
    Run(0.05);
    EXPECT_EQ(place(), Vector3());
}

TEST(PushDirection, IsTheMainOne) {
    for (auto& [push, direction] : {std::pair{Vector2{-2, -1}, 1},
                                    {Vector2{2, 1}, 2},
                                    {Vector2{1, 2}, 3},
                                    {Vector2{1, -2}, 4},
                                    {Vector2{1, 1}, 2},
                                    {Vector2{-1, -1}, 4},
                                    {Vector2{-1, 1}, 1},
                                    {Vector2{0, 1}, 3},
                                    {Vector2{0, 0}, 4}})
        EXPECT_EQ(DirectionOfPush(push), direction) << push.x << " " << push.y;
}

TEST_F(TileViewTest, SinksIntoAPortalAndComesOutOfItsExit) {
    Show("R.R. / .... / .... / ....");
    auto &entrance = Piece(2, 3), &exit = Piece(1, 1);
    auto& tile = Tile(0, 0);
    Piece(0, 0).MoveTileTo(exit);
    exit.portalFromBoardPiece = &entrance;
    int entered = 0, left = 0;
    auto counting = entrance.OnTileEnterPortal.Subscribe([&](DefaultTile&) { ++entered; });
    auto alsoCounting = exit.OnTileExitPortal.Subscribe([&](DefaultTile&) { ++left; });

    auto& move = dynamic_cast<BH_Move&>(*tile.movement);
    auto& material = tile.view->spriteRenderer->material;
    auto ring = [&] { return Vector2{material.Float("_PosX"), material.Float("_PosY")}; };
    move.OnTileInPortal.Raise(0.1f);
    EXPECT_EQ(ring(), Vector2(entrance.Host().Position()) - Vector2(0, 0.5f)) << "not beyond the board";
    Run(0.15);
    EXPECT_EQ(material.Float("_Falloff"), 5);
    move.OnTileOutPortal.Raise(0.1f);
    EXPECT_EQ(ring(), Vector2(exit.Host().Position()) + Vector2(0, 0.5f));
    Run(0.15);
    EXPECT_EQ(material.Float("_Falloff"), 0);
    EXPECT_EQ(std::pair(entered, left), std::pair(1, 1));
}

}    // namespace
}    // namespace game
