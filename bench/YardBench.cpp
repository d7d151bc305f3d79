#include "bench/SoftwareScreen.h"
#include "content/dogs/Breeds.h"
#include "content/dogs/DogLook.h"
#include "content/products/Products.h"
#include "engine/drawing/depth/Stopwatch.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/shapes/Solids.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "home/dogs/views/DogMapController.h"

#include <sys/resource.h>

#include <random>
#include <set>

namespace game {
namespace {

// The squares that show the builder's cells, around what is dragged.
struct BuilderCells : Visual {
    void Draw(Painter& painter) const override {
        std::vector<Vertex> vertices;
        std::vector<int> indices;
        for (float x = -10; x < 10; ++x)
            for (float z = -10; z < 10; ++z) {
                bool isBelow = std::abs(x + 0.5f - dragged.x) < 1.5f && std::abs(z + 0.5f - dragged.z) < 1.5f;
                for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<int>(vertices.size()) + corner);
                for (Vector2 corner : {Vector2{0.05f, 0.05f}, {0.95f, 0.05f}, {0.95f, 0.95f}, {0.05f, 0.95f}})
                    vertices.push_back({Vector2(x, z) + corner, Colour::Hex(isBelow ? 0x20a0ff : 0xffffff, 0.35f)});
            }
        painter.Draw(vertices, indices, {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}, {}});
    }
    Vector3 dragged;
};

// 90 x 70 units with 3,000 pieces of scenery, 100 products and 24 running dogs.
class FullYard {
public:
    FullYard() {
        camera.drawsWithDepth = true;
        LookAt({}, 10);
        AddGround();
        AddScenery();
        AddProducts();
        AddDogs();
    }

    void LookAt(Vector3 point, float size) {
        auto turn = Rotation::Of({30, 45, 0});
        camera.Host().LocalRotation(turn);
        camera.Host().LocalPosition(point - turn * Vector3{0, 0, 60});
        camera.size = size;
    }

    // Every frame begins with the call, which is told the time.
    template<class Call> void Measure(benchmark::State& state, Call call) {
        auto frame = [&] {
            time += 1 / 60.0f;
            call(time);
            RunDogs();
            screen.Draw();
        };
        for (int i = 0; i < 120; ++i) frame();
        double worst = 0;
        for (auto _ : state) {
            Stopwatch watch;
            frame();
            worst = std::max(worst, watch.Seconds());
        }
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        state.counters = {{"worst ms", worst * 1000}, {"peak MB", static_cast<double>(usage.ru_maxrss) / 1024}};
        screen.SavePicture("yard");
    }

    SoftwareScreen screen;
    Camera& camera = *Camera::Main();
    std::vector<SceneObject*> products, dogs;

private:
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(chance); }

    MeshRenderer& AddStill(std::shared_ptr<const Mesh> mesh, Vector3 place, float yaw = 0) {
        auto& renderer = scenery.AddChild("Thing").Add<MeshRenderer>();
        renderer.mesh = std::move(mesh);
        renderer.standsStill = true;
        renderer.Host().LocalPosition(place);
        renderer.Host().LocalRotation(Rotation::Yaw(yaw));
        return renderer;
    }

    void AddGround() {
        auto oblong = [](float x, float z, std::uint32_t colour) {
            return Patch({{-x, -z}, {x, -z}, {x, z}, {-x, z}}, Colour::Hex(colour));
        };
        auto disc = [](float radius, std::uint32_t colour, int sides) {
            return Lathe({{radius, 0}, {0, 0}}, Colour::Hex(colour), {sides});
        };
        Shape lawn{oblong(90, 90, 0x92d257), oblong(1, 90, 0x9fdb62).Row(45, {4, 0, 0}).At({0, 0.002f, 0})};
        for (int i = 0; i < 10; ++i)
            lawn += disc(5, i % 2 ? 0xf3dda0 : 0xb8e67a, 32).At({Between(-25, 25), 0.004f, Between(-25, 25)});
        AddStill(lawn.ToMesh(), {}).isGround = true;
        auto daisy = Shape{disc(0.13f, 0xffffff, 6), disc(0.05f, 0xffc93c, 4)}.ToMesh();
        for (int i = 0; i < 1000; ++i) AddStill(daisy, {Between(-45, 45), 0.006f, Between(-35, 35)}).isGround = true;
    }

    void AddScenery() {
        constexpr Colour leaves = Colour::Hex(0x5fbf4a), bark = Colour::Hex(0xa86f3f);
        std::array large{Shape{Cylinder(0.2f, 1.6f, bark, 8), Blob(1, leaves, 1).At({0, 2.4f, 0}),
                               Blob(0.7f, leaves, 2, 8).At({0.6f, 1.9f, 0}).Around(3)}
                             .ToMesh(),
                         Blob(0.5f, leaves, 3).At({0.3f, 0.3f, 0}).Around(2).ToMesh(),
                         Block({0.28f, 1, 0.1f}, Colour::Hex(0xfff6e8)).Row(4, {0.5f, 0, 0}).At({0, 0.5f, 0}).ToMesh()};
        auto tuft = Cone(0.06f, 0.3f, leaves, 4).At({0.07f, 0, 0}).Around(3).ToMesh();
        for (int i = 0; i < 2000; ++i) {
            Vector3 place{Between(-45, 45), 0, Between(-35, 35)};
            bool isOutside = std::max(std::abs(place.x), std::abs(place.z)) > 23;
            if (isOutside && i % 2) AddStill(large[i % 3], place, Between(0, 360));
            else AddStill(tuft, place, Between(0, 360)).outline = 0;
        }
    }

    // Those of the catalogue, in turn.
    void AddProducts() {
        RegisterProducts();
        std::set<std::string> names;
        for (auto& file : std::filesystem::directory_iterator(screen.process.assetFolder / "catalogue/products"))
            names.insert("products/" + file.path().stem().string());
        auto name = names.begin();
        for (int i = 0; i < 100; ++i, ++name) {
            if (name == names.end()) name = names.begin();
            auto& model = *The<Templates>().Find(*name)->FindChild("Model");
            Vector3 cell{static_cast<float>(i % 10) - 4.5f, 0, static_cast<float>(i / 10) - 4.5f};
            products.push_back(&Copy(model, cell * 4.3f));
            products.back()->LocalRotation(Rotation::Yaw(static_cast<float>(i % 4) * 90));
        }
    }

    // One of each breed, with its animator but without its mind.
    void AddDogs() {
        RegisterBreeds();
        for (int i = 0; auto& look : The<DataAssets>().Load<DogLooks>(DogLooks::file).looks) {
            dogs.push_back(&Copy(*The<Templates>().Find("dogs/" + look.name)->FindChild("Model")));
            float reach = i++ < 6 ? 3 : 13;
            rounds.push_back({Between(-reach, reach), 0, Between(-reach, reach)});
        }
    }

    void RunDogs() {
        for (std::size_t i = 0; i < dogs.size(); ++i) {
            auto turn = Rotation::Yaw(time * 40 + static_cast<float>(i) * 57);
            dogs[i]->LocalPosition(rounds[i] + turn * Vector3{-2.3f, 0, 0});
            dogs[i]->LocalRotation(turn);
        }
    }

    SceneObject& scenery = The<Scenes>().Add("Scenery");
    std::vector<Vector3> rounds;    // the middles of the dogs' ways
    std::mt19937 chance{5};
    float time = 0;
};

// The aims, as multiples of DrawTiles/300: 4 still or panning, 7 near, 10 zooming or dragging.
void YardStill(benchmark::State& state) {
    FullYard yard;
    yard.LookAt({}, static_cast<float>(state.range(0)));
    yard.Measure(state, [](float) {});
}

void YardPanning(benchmark::State& state) {
    FullYard yard;
    yard.Measure(state, [&](float time) { yard.LookAt(Rotation::Yaw(time * 30) * Vector3{20, 0, 0}, 10); });
}

void YardZooming(benchmark::State& state) {
    FullYard yard;
    yard.Measure(state, [&](float time) { yard.LookAt({}, 4 * std::pow(5.0f, 0.5f + 0.5f * std::sin(time * 1.5f))); });
}

// Twelve steps a second, with the pauses between them.
void YardWheel(benchmark::State& state) {
    FullYard yard;
    yard.Measure(state, [&](float time) {
        int step = static_cast<int>(time * 12) % 24;
        yard.LookAt({}, 4 * std::pow(5.0f, static_cast<float>(std::min(step, 24 - step)) / 12));
    });
}

void YardDragging(benchmark::State& state) {
    FullYard yard;
    auto& cells = The<Scenes>().Add("Cells").Add<BuilderCells>();
    cells.sortingOrder = -1;
    yard.Measure(state, [&](float time) {
        cells.dragged = Rotation::Yaw(time * 60) * Vector3{5, 0.5f, 0};
        yard.products[45]->LocalPosition(cells.dragged);
    });
}

// The frame in which a breed is first needed and seen.
void DogFirstSeen(benchmark::State& state) {
    SoftwareScreen screen;
    Camera::Main()->drawsWithDepth = true;
    RegisterBreeds();
    screen.Draw();
    auto look = The<DataAssets>().Load<DogLooks>(DogLooks::file).looks.begin();
    for (auto _ : state) {
        auto& dog = Copy(*The<Templates>().Find("dogs/" + look++->name)->FindChild("Model"), {0, 0, 5});
        screen.Draw();
        dog.DestroyNow();
    }
}

// Eight cards of the adoption panel.
void DogsInPopup(benchmark::State& state) {
    SoftwareScreen screen;
    RegisterBreeds();
    auto& canvas = MakeCanvas(The<Scenes>().Add("Canvas"));
    auto& looks = The<DataAssets>().Load<DogLooks>(DogLooks::file).looks;
    for (int i = 0; i < 8; ++i) {
        auto& dog = Copy(*The<Templates>().Find("dogs/popup/" + looks[i].name), &canvas.Host());
        dog.LocalPosition({static_cast<float>(i % 4 * 400 - 600), i < 4 ? 50.0f : -400.0f, 0});
        dog.LocalScale({200, 200, 200});
        dog.LocalRotation(Rotation::Of({9, -125, 17}));
        dog.Need<DogMapController>().SetAlpha(1);
    }
    double worst = 0;
    for (auto _ : state) {
        Stopwatch watch;
        screen.Draw();
        worst = std::max(worst, watch.Seconds());
    }
    state.counters = {{"worst ms", worst * 1000}};
    screen.SavePicture("dogs-in-popup");
}

// Within half a second.
void YardFirstFrame(benchmark::State& state) {
    for (auto _ : state) FullYard().screen.Draw();
}

BENCHMARK(YardStill)->ArgName("size")->Arg(4)->Arg(10)->Arg(20)->Iterations(500)->Unit(benchmark::kMillisecond);
BENCHMARK(YardPanning)->Iterations(720)->Unit(benchmark::kMillisecond);
BENCHMARK(YardZooming)->Iterations(500)->Unit(benchmark::kMillisecond);
BENCHMARK(YardWheel)->Iterations(480)->Unit(benchmark::kMillisecond);
BENCHMARK(YardDragging)->Iterations(500)->Unit(benchmark::kMillisecond);
BENCHMARK(DogFirstSeen)->Iterations(24)->Unit(benchmark::kMillisecond);
BENCHMARK(DogsInPopup)->Iterations(300)->Unit(benchmark::kMillisecond);
BENCHMARK(YardFirstFrame)->Iterations(3)->Unit(benchmark::kMillisecond);

}    // namespace
}    // namespace game
