#include "match3/presentation/board/SpawnMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

using SpawnMaskTest = PlayFixture;

TEST_F(SpawnMaskTest, ANewTileAppearsFromBelowAsItComesIn) {
    for (auto& tile : templates) tile->AddChild("picture").Add<SpriteRenderer>().size = {1, 1};
    spawnersOnTop = true;
    auto& board = Show("R");
    auto& mask = board.Host().AddChild("mask");
    mask.LocalPosition(Piece(0, 0).LocalPosition() + Vector3{0, 1, 0});
    mask.Add<SpawnMask>();
    Tile(0, 0).DestroyTile(logic);

    std::vector<float> seen;
    for (int frame = 0; frame < 120; ++frame) {
        process.RunFrames(1);
        auto* tile = Piece(0, 0).Tile();
        if (tile && !tile->isBeingDestroyed) seen.push_back(tile->Host().FindBelow<SpriteRenderer>()->part.size.y);
    }
    ASSERT_FALSE(seen.empty());
    EXPECT_LT(seen.front(), 0.2f);
    EXPECT_TRUE(std::ranges::is_sorted(seen));
    EXPECT_EQ(seen.back(), 1);

    // A spawner may lie in the middle of a board, and its mask over another cell.
    mask.LocalPosition(Piece(0, 0).LocalPosition());
    auto& special = *board.BoardRenderer()->SpawnSpecificTileAt({0, 0}, TileType::SPECIAL_ROW, TileColorType::None);
    process.RunFrames(2);
    EXPECT_EQ(special.Host().FindBelow<SpriteRenderer>()->part.size.y, 1);
}

}    // namespace
}    // namespace game
