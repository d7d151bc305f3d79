#include "Kennel.h"

#include "engine/ui/Image.h"
#include "home/dogs/equipment/DogEquipmentController.h"
#include "home/dogs/views/DogMapController.h"
#include "tests/Settings.h"

// For PICTURES: how dogs look and move. A series is a row, the smallest dog beside the largest.
namespace game {
namespace {

class DogSheets : public Kennel {
protected:
    void SetUp() override {
        if (!settings::TakesPictures()) GTEST_SKIP();
        camera = &lawn->AddChild("Camera").Add<Camera>();
        camera->drawsWithDepth = true;
        camera->Host().LocalRotation(view);
        auto& grass = lawn->AddChild("Grass").Add<MeshRenderer>();
        grass.mesh = Patch(CircleContour(60), palette::lawn).ToMesh();
        grass.isGround = grass.standsStill = true;
    }

    void Frame(Vector2 pixels, float size, float height) {
        The<Screen>().Resize(pixels);
        camera->size = size;
        camera->Host().LocalPosition(Vector3{0, height, 0} + view * Vector3{0, 0, -30});
    }
    Vector3 Beside(float right, float up = 0) const { return Rotation::Yaw(45) * Vector3{right, 0, 2 * up}; }

    // The call is told the seconds before each frame.
    void SaveSeries(const std::string& name, double seconds, int count, const std::function<void(double)>& step) {
        Pixels row;
        for (int shot = 0, frame = 0; shot < count; ++shot) {
            for (; frame < seconds * 60 * (shot + 1) / count; ++frame) {
                step(frame / 60.0);
                process.RunFrames(1);
            }
            auto picture = The<Drawing>().TakePicture();
            if (shot == 0) row.Resize(picture.width * count, picture.height);
            for (int y = 0; y < picture.height; ++y)
                std::copy_n(picture.Row(y), picture.width, row.Row(y) + shot * picture.width);
        }
        settings::SavePicture(name, row);
    }

    const Rotation view = Rotation::Of({30, 45, 0});
    Camera* camera = nullptr;
};

TEST_F(DogSheets, Breeds) {
    Frame({1920, 1080}, 3.7f, 0.7f);
    for (int i = 0; auto* breed : Breeds()) {
        auto& dog = AddDog(breed->dogFBX.Path().substr(5), Beside((i % 8 - 3.5f) * 1.7f, (1 - i / 8) * 2.4f));
        dog.Host().LocalRotation(Rotation::Yaw(180));
        settings::SavePicture("portrait-" + breed->Name(),
                              *static_cast<const Sprite*>(breed->imagePortrait)->Render({256, 256}, 1, true));
        ++i;
    }
    process.RunFrames(3);
    settings::SavePicture("breeds");
}

TEST_F(DogSheets, Popups) {
    Frame({1920, 1080}, 3, 0);
    auto& canvas = MakeCanvas(The<Scenes>().Add("Canvas"));
    AddImage(canvas, "paper", palette::cream).Fill();
    for (int i = 0; i < 8; ++i) {
        auto& dog = Copy(*Breeds()[i * 3 % 23]->dogShopPrefab, &canvas.Host());
        dog.LocalPosition({(i % 4 - 1.5f) * 470, 60.0f - i / 4 * 540, 0});
        dog.LocalScale({330, 330, 330});
        dog.LocalRotation(Rotation::Of({9.243f, -125, 17.456f}));
        dog.Active(false);
        if (i == 3) dog.Need<DogMapController>().SetLockedDog();
        dog.Active(true);
        dog.Need<DogMapController>().SetAlpha(1);
    }
    process.RunFrames(170);
    settings::SavePicture("popups");
}

TEST_F(DogSheets, Items) {
    Frame({1920, 500}, 1.3f, 0.7f);
    for (int i = 0; i < 6; ++i) {
        auto& breed = *Breeds()[i * 2];
        auto& dog = Copy(*breed.dogFBX, Beside((i - 2.5f) * 1.6f), lawn);
        dog.LocalRotation(Rotation::Yaw(190));
        auto& equipment = dog.Need<DogEquipmentController>();
        equipment.dog = &breed;
        equipment.ActiveEquipItem(DogItemType::Complement, i % 4 + 1);
        equipment.ActiveEquipItem(i % 2 ? DogItemType::Skin : DogItemType::Clothes, 1);
    }
    settings::SavePicture("items");
}

TEST_F(DogSheets, Poses) {
    struct Case {
        std::string name, parameter;
        int value;
        double seconds;
        float speed = 0;
    };
    std::vector<Case> cases{{"walk", "Move", 1, 0.9, 0.9f},   {"run", "Move", 1, 0.7, 3.2f},
                            {"crawl", "Creep", 1, 1, 0.9f},   {"sit", "DogStopState", 1, 1.5},
                            {"sleep", "DogStopState", 3, 3},  {"paw", "GivePaw", 1, 2},
                            {"special", "SpecialAnim", 1, 3}, {"spawn", "NewDog", 1, 2},
                            {"pee", "objectNumber", -3, 3.5}, {"camp", "objectNumber", 8, 7}};
    for (int i = 1; i <= 6; ++i) {
        cases.push_back({"break" + std::to_string(i), "Break", i, 2.2});
        cases.push_back({"greeting" + std::to_string(i), "dogInteraction", i, 2.8});
    }
    for (auto& [name, parameter, value, seconds, speed] : cases) {
        bool greets = name.starts_with("greeting");
        Frame({320, 240}, 1.25f, 0.8f);
        std::array dogs{&AddDog("chihuahua", Beside(greets ? -0.7f : -0.95f)), &AddDog("great-dane", Beside(0.7f))};
        for (auto* dog : dogs) {
            dog->Host().LocalRotation(Rotation::Yaw(!greets ? 165 : dog == dogs[0] ? 135 : -45));
            dog->Bind("FirecampStart", [] {});
            dog->SetInt(parameter, value);
        }
        dogs[0]->SetBool("Active", true);
        SaveSeries("pose-" + name, seconds, 6, [&](double) {
            for (auto* object : {&dogs[0]->Host(), &dogs[1]->Host(), &camera->Host()})
                object->LocalPosition(object->LocalPosition() + Rotation::Yaw(165) * Vector3{0, 0, speed / 60});
        });
        for (auto* dog : dogs) dog->Host().DestroyNow();
    }
}

TEST_F(DogSheets, Plays) {
    for (auto* product : Products())
        for (std::string breed : {"chihuahua", "great-dane"}) {
            auto& element = Copy(*product->productSkins.front().yardGameObject, {}, lawn).Need<BuilderElement3D>();
            bool stays = element.animationPhases == PhasesType::InLoopOutPhases;
            Frame({240, 200}, 0.95f + 0.25f * static_cast<float>(element.dimensions.x), 0.7f);
            camera->Host().LocalPosition(camera->Host().LocalPosition() +
                                         Vector3{0, 0, element.canBePartOfCircuit ? 0 : -0.6f});
            auto& dog = AddDog(breed);
            BeginPlay(dog, element, false);
            double seconds = stays ? 4.8 : element.Host().name == "tire-jump" ? 1.2 : 2.8;
            SaveSeries("play-" + element.Host().name + "-" + breed, seconds, 8, [&](double time) {
                if (stays && time == 3.5) EndStay(dog, element);
            });
            dog.Host().DestroyNow();
            element.Host().DestroyNow();
        }
}

}    // namespace
}    // namespace game
