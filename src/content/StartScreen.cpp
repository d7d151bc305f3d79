#include "StartScreen.h"

#include "engine/base/Translations.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void BuildInitScene(Scene& scene) {
    auto& camera = scene.Add("Main Camera");
    camera.tag = "MainCamera";
    camera.Add<Camera>();

    auto& canvas = MakeCanvas(scene.Add("Canvas"));
    canvas.match = 1;
    AddImage(canvas, "background", "start/background");
    AddImage(canvas, "logo", "start/logo").PlaceAt(at::top, {0, -330}, {880, 512});

    auto& bar = AddImage(canvas, "progress", "start/progress-frame").PlaceAt(at::bottom, {0, 130}, {720, 72});
    AddImage(bar, "fill", "start/progress-fill").Fill(16, 16, 16, 16).FillBy(Image::FillMethod::Horizontal, 0);
    AddLabel(bar, "label", Translate("LoadingKeyId"), {.size = 34, .outlineWidth = 3}).Fill();
}

}    // namespace game
