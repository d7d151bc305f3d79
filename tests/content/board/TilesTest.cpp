#include "content/board/Tiles.h"
#include "engine/base/Process.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "match3/board/BH_LayeredBoardPiece.h"
#include "match3/board/setup/TemplateSets.h"
#include "match3/board/tiles/BH_MultiBoardPieceLayeredTile.h"

#include <gtest/gtest.h>

namespace game {

static constexpr int columns = 14;

// Row by row on one table; the large ones take three cells each, below the others.
static void LayOut(Scene& scene, const TileSet& tiles) {
    auto& camera = scene.Add("Camera");
    camera.LocalPosition({0.5f * (columns - 1), -3.5f, -20});
    auto& view = camera.Add<Camera>();
    view.size = 4.5f;
    view.clears = true;
    view.background = Colour::Hex(0xcfe8b8);

    int place = 0, largePlace = 0;
    for (SceneObject* prefab : tiles.prefabs) {
        auto& shown = scene.Adopt(CopyTemplate(*prefab));
        auto& tile = shown.Need<DefaultTile>();
        tile.Enabled(false);    // collectibles would take themselves away
        bool isLarge = shown.Find<BH_MultiBoardPieceLayeredTile>();
        if (tile.health == 2) tile.health += place % 3;    // layers
        int at = isLarge ? 5 * columns + std::exchange(largePlace, largePlace + 1) * 5 / 2 : place++;
        shown.LocalPosition({static_cast<float>(at % columns), -static_cast<float>(at / columns), 0});
    }
    for (int layers = 1; layers <= 3; ++layers) {
        auto& grass = scene.Adopt(CopyTemplate(*Template("Cells/Grass")));
        grass.Need<BH_LayeredBoardPiece>().health = 1 + layers;
        grass.LocalPosition({static_cast<float>(columns - layers), -3, 0});
    }
}

// All kinds of tiles side by side. The picture is saved as tiles.png, to be looked at.
TEST(Tiles, EachKindHasATemplateAndAPicture) {
    Process process;
    LogCapture log;
    The<Screen>().Resize({1680, 1080});
    RegisterTiles();
    auto& tiles = The<DataAssets>().Load<TileSet>("catalogue/board/tiles.json");
    for (auto& prefab : tiles.prefabs) ASSERT_TRUE(prefab) << prefab.Path();
    The<Scenes>().Register(0, "Tiles", [&](Scene& scene) { LayOut(scene, tiles); });
    The<Scenes>().Load(0);
    process.RunFrames(3);
    EXPECT_TRUE(The<Drawing>().TakePicture().Save("tiles.png"));
    EXPECT_TRUE(log.lines.empty()) << log.lines.front().text;
}

}    // namespace game
