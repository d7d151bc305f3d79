#include "content/dogs/DogModel.h"
#include "engine/base/Process.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

#include <gtest/gtest.h>

namespace game {

static const TextStyle title{.size = 64, .outline = Colour::Hex(0x7a1f2b), .outlineWidth = 5};

static void BuildYard(Scene& scene) {
    auto& camera = scene.Add("Main Camera");
    camera.tag = "MainCamera";
    camera.LocalPosition({0, 0, -20});
    camera.Add<Camera>().size = 3.6f;

    auto& background = scene.Add("background").Add<SpriteRenderer>(The<Sprites>().Load("start/background"));
    background.size = {16, 7.2f};
    background.sortingOrder = -1;

    auto& dog = scene.Adopt(BuildDog({.face = Colour::Hex(0xfff3e0), .chest = Colour::Hex(0xfff3e0)}));
    dog.LocalPosition({-3.4f, -2.9f, 0});
    dog.LocalScale({2.9f, 2.9f, 2.9f});
    dog.LocalRotation(Rotation::Of({12, 150, 0}));
    dog.FindChild("Head")->LocalRotation(Rotation::Of({0, 0, 16}));
    dog.FindChild("Tongue")->LocalScale({1, 1, 1});

    auto& hearts = scene.Add("hearts");
    hearts.LocalPosition({-3.6f, 0.6f, 0});
    hearts
        .Add<Particles>(Emitter{.rate = 7,
                                .lifetime = {1.5f, 2.5f},
                                .area = {4, 0.5f},
                                .direction = {70, 110},
                                .speed = {0.7f, 1.3f},
                                .turn = {-20, 20},
                                .size = {0.35f, 0.6f},
                                .sizes = {0.3f, 1, 0.9f},
                                .colours = {{}, {}, Colour{1, 1, 1, 0}},
                                .sprite = "home/heart"})
        .sortingOrder = 1;
}

static void BuildShelf(Scene& scene) {
    auto& canvas = MakeCanvas(scene.Add("Canvas"));
    auto& panel = AddImage(canvas, "panel", "interface/panel").PlaceAt(at::right, {-470, -20}, {840, 820});
    auto& ribbon = AddImage(panel, "ribbon", "interface/ribbon").PlaceAt(at::top, {0, 0}, {640, 130});
    AddLabel(ribbon, "title", "Good boy!", title).Fill(0, 10);

    auto& bar = AddImage(panel, "bar", "start/progress-frame").PlaceAt(at::top, {0, -130}, {640, 72});
    AddImage(bar, "fill", "start/progress-fill").Fill(16, 16, 16, 16).FillBy(Image::FillMethod::Horizontal, 0.5f);
    AddLabel(bar, "label", "<b>12</b> / 24", {.size = 36, .outlineWidth = 4}).Fill();

    auto& list = AddScrollView(panel, "list");
    list.OwnArea().PlaceAt(at::bottom, {0, 325}, {700, 530});
    auto& grid = AddGrid(*list.content, "tiles", {150, 150}, {24, 24}, 4);
    grid.Align(at::top).PlaceAt(at::top, {0, -390}, {700, 780});
    list.content->Size({700, 780});
    for (auto* tile : {"red", "bomb", "yellow", "blue", "green", "row-rocket", "pink", "white", "color-bomb", "yellow",
                       "airplane", "red", "blue", "white", "column-rocket", "green"}) {
        auto& cell = AddImage(grid, "cell", "tiles/cell-light");
        AddImage(cell, "tile", std::string("tiles/") + tile).Fill(10, 10, 10, 10);
    }
    list.NormalisedPosition({0, 0.55f});
}

// One picture with everything that can be drawn: it is saved as gallery.png, to be looked at.
TEST(Gallery, ShowsEverythingAtOnce) {
    Process process;
    The<Screen>().Resize({1280, 720});
    The<Scenes>().Register(0, "Gallery", [](Scene& scene) {
        BuildYard(scene);
        BuildShelf(scene);
    });
    The<Scenes>().Load(0);
    LogCapture log;
    process.RunFrames(120);
    auto picture = The<Drawing>().TakePicture();
    EXPECT_TRUE(picture.Save("gallery.png"));
    EXPECT_TRUE(log.lines.empty()) << log.lines.front().text;

    auto isNear = [&](int x, int y, std::uint32_t wanted) {
        auto found = picture.At(x, y), colour = Colour::Hex(wanted);
        return std::abs(found.r - colour.r) + std::abs(found.g - colour.g) + std::abs(found.b - colour.b) < 0.25f;
    };
    EXPECT_TRUE(isNear(800, 187, 0xffb930)) << "the full half of the bar";
    EXPECT_TRUE(isNear(1140, 187, 0x70402a)) << "its empty half";
}

}    // namespace game
