#include "bench/SoftwareScreen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Text.h"

namespace engine {

static SpriteRenderer& AddTile(int index) {
    const char* kinds[]{"tiles/pink", "interface/heart", "interface/gem"};
    auto& tile = The<Scenes>().Add("Tile").Add<SpriteRenderer>(The<Sprites>().Load(kinds[index % 3]));
    tile.size = {0.72f, 0.72f};
    tile.Host().LocalPosition(
        {static_cast<float>(index % 20) * 0.6f - 5.7f, static_cast<float>(index / 20) * 0.45f - 3, 0});
    return tile;
}

static void DrawTiles(benchmark::State& state) {
    SoftwareScreen screen;
    for (int i = 0; i < state.range(0); ++i) AddTile(i);
    screen.Draw();
    for (auto _ : state) screen.Draw();
}
BENCHMARK(DrawTiles)->Arg(300)->Unit(benchmark::kMillisecond);

static void DrawTurningTiles(benchmark::State& state) {
    SoftwareScreen screen;
    std::vector<SceneObject*> tiles;
    for (int i = 0; i < state.range(0); ++i) tiles.push_back(&AddTile(i).Host());
    float angle = 0;
    for (auto _ : state) {
        angle += 3;
        for (auto* tile : tiles) tile->LocalRotation(Rotation::AboutZ(angle));
        screen.Draw();
    }
}
BENCHMARK(DrawTurningTiles)->Arg(300)->Unit(benchmark::kMillisecond);

// Three large panels with a border: at rest, and growing.
struct Panels : Visual {
    void Draw(Painter& painter) const override {
        for (int i = 0; i < 3; ++i)
            painter.Draw(*panel, Matrix::Of({640, 360, 0}, {}, {scale, scale, 1}), Rect::Around({}, {1000, 600}), {});
    }
    bool OnScreen() const override { return true; }
    const Sprite* panel = The<Sprites>().Load("interface/panel");
    float scale = 1;
};

static void DrawPanels(benchmark::State& state) {
    SoftwareScreen screen;
    auto& panels = The<Scenes>().Add("Panels").Add<Panels>();
    for (auto _ : state) {
        if (state.range(0)) panels.scale = panels.scale < 1.1f ? panels.scale + 0.01f : 0.5f;
        screen.Draw();
    }
}
BENCHMARK(DrawPanels)->ArgName("growing")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

struct Counter : Visual {
    void Draw(Painter& painter) const override { text.Draw(painter, {}, {{100, 100}, {300, 60}}); }
    bool OnScreen() const override { return true; }
    Text text;
};

static void DrawChangingText(benchmark::State& state) {
    SoftwareScreen screen;
    auto& counter = The<Scenes>().Add("Counter").Add<Counter>();
    counter.text.style.outlineWidth = 3;
    int number = 0;
    for (auto _ : state) {
        if (state.range(0)) counter.text.content = std::to_string(++number);
        else counter.text.content = "12345";
        screen.Draw();
    }
}
BENCHMARK(DrawChangingText)->ArgName("changing")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}    // namespace engine
