#include "engine/base/Translations.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/motion/Animator.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/equipment/DogEquipmentController.h"
#include "services/economy/DogsDataManagerService.h"
#include "tests/content/yard/VisitedYard.h"
#include "ui/popups/dogparty/UnlockedDogPartyController.h"

namespace game {
namespace {

struct ShownDogs : testing::Test, VisitedYard {
    static const Dog& Breed(DogType type) { return *Service<DogsDataManagerService>().GetDog(type); }
};

TEST_F(ShownDogs, EveryBreedHasItsTexts) {
    for (auto* breed : Service<DogsDataManagerService>().dogsList->dogs)
        for (auto& term : {"Dog/" + breed->raceKeyId, "Dog/" + breed->descriptionKeyId})
            EXPECT_THAT(Translate(term), testing::Not(testing::AnyOf("", term)));
}

TEST_F(ShownDogs, ADogWearsWhatItsRecordSays) {
    using enum DogItemType;
    auto& dog = Copy(*Breed(DogType::Boxer).dogFBX);
    auto& equipment = dog.Need<DogEquipmentController>();
    auto record = dog.Need<DogController>().AdoptedDog =
        std::make_shared<AdoptedDog>(AdoptedDog{.dogType = DogType::Boxer});
    auto& coat = *dog.FindBelow<MeshRenderer>();
    const auto ownCoat = coat.mesh;
    auto shown = [&] {
        std::vector<std::string> names;
        for (auto* name : {"Ears", "Collar", "Garment", "party-hat", "cap", "bow-tie"})
            if (auto* part = dog.FindChild(name); part && part->IsActiveInScene()) names.push_back(name);
        if (coat.mesh != ownCoat) names.push_back("another coat");
        return names;
    };
    constexpr int hat = 1, cap = 2, bowTie = 4;
    const std::vector<std::pair<std::vector<DogItemSaved>, std::vector<std::string>>> cases{
        {{{hat, true, Complement}, {cap, true, Complement}}, {"Collar", "cap"}},
        {{{hat, true, Complement}, {cap, false, Complement}}, {"Ears", "Collar"}},
        {{{bowTie, true, Complement}, {1, true, Skin}}, {"Ears", "bow-tie", "another coat"}},
        {{{1, true, Clothes}, {bowTie, true, Complement}}, {"Ears", "Garment"}},
        {{{1, false, Clothes}, {99, true, Skin}, {99, true, Complement}}, {"Ears", "Collar"}}};
    equipment.Init();
    for (auto& [items, expected] : cases) {
        record->dogItemList = items;
        for (int time = 0; time < 2; ++time) {
            equipment.RefreshDogEquippedItems();
            EXPECT_EQ(shown(), expected);
        }
    }
    equipment.ToggleEquip(Clothes);
    EXPECT_THAT(shown(), testing::ElementsAre("Ears", "Garment"));
    equipment.DisableAllClothes();
    EXPECT_THAT(shown(), testing::ElementsAre("Ears", "Collar"));
    dog.DestroyNow();
}

TEST_F(ShownDogs, ThePartyTellsOnceThatItIsOverAlsoWhenCutShort) {
    for (bool isCutShort : {false, true}) {
        auto& root = Copy(*Template(std::string(UnlockedDogPartyController::templatePath)), {-100, 0, -100});
        auto& party = root.Need<UnlockedDogPartyController>();
        root.Active(false);
        party.Init(Breed(DogType::Pug));
        party.Init(Breed(DogType::Corgi));
        Pass(0.1);
        ASSERT_EQ(party.dogContainer->Children().size(), 1u);

        int told = 0;
        root.Active(true);
        party.RunParty([&] { ++told; });
        Pass(1.6);
        auto& dog = *party.dogContainer->FindBelow<Animator>();
        EXPECT_TRUE(dog.IsIn("Party"));
        EXPECT_EQ(told, 0);
        settings::SavePicture("party");

        if (isCutShort) party.Continue();
        Pass(isCutShort ? 0.2 : 3.2);
        EXPECT_TRUE(dog.IsIn("Bow"));
        party.Close();
        Pass(0.5);
        EXPECT_EQ(told, 1);
        EXPECT_EQ(party.dogContainer->WorldScale().y, 0);
        root.DestroyNow();
    }
}

}    // namespace
}    // namespace game
