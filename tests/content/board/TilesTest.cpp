#include "content/board/Tiles.h"
#include "data/BaseSet.h"
#include "engine/base/Process.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "match3/board/setup/TemplateSets.h"
#include "match3/board/tiles/DefaultTile.h"

#include <gtest/gtest.h>

namespace game {

// All kinds of tiles side by side. The picture is saved as tiles.png, to be looked at.
TEST(Tiles, EachKindHasATemplateAndAPicture) {
    Process process;
    The<Screen>().Resize({1650, 1200});
    RegisterTiles();
    auto& set = The<DataAssets>().Load<TileSet>("catalogue/board/tiles.json");
    The<Scenes>().Register(0, "Tiles", [&](Scene& scene) {
        auto& camera = scene.Add("Camera");
        camera.LocalPosition({5, -4, -20});
        camera.Add<Camera>().size = 4;
        int place = 0;
        for (SceneObject* prefab : set.prefabs) {
            ASSERT_NE(prefab, nullptr);
            Vector3 middle{static_cast<float>(place % 11), -static_cast<float>(place / 11), 0};
            auto& shown = scene.Adopt(CopyTemplate(*prefab));
            shown.LocalPosition(middle);
            ++place;
        }
    });
    The<Scenes>().Load(0);
    LogCapture log;
    process.RunFrames(2);
    EXPECT_TRUE(The<Drawing>().TakePicture().Save("tiles.png"));
    EXPECT_TRUE(log.lines.empty()) << log.lines.front().text;
}

}    // namespace game
