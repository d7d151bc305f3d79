#pragma once

#include "app/services/LoadableComponent.h"
#include "data/Dog.h"
#include "data/DogConfiguration.h"

#include <memory>

namespace game {

class SavegameManagerService;
struct AdoptedDog;

// The breeds that there are and the dogs that the player has adopted. What changes them also saves.
class DogsDataManagerService : public LoadableComponent {
public:
    void Execute() override;

    // Breeds
    const Dog* GetDog(int id) const;    // null for what isn't in the catalogue
    const Dog* GetDog(DogType dogType) const;
    const Dog* GetDogByType(DogType dogType) const { return GetDog(dogType); }
    bool IsDogUnlocked(const Dog& dog) const;
    std::vector<const Dog*> GetDogsUnlocked() const;    // without those that only come as presents
    std::vector<const Dog*> GetDogsByLevel() const;     // all but presents; those that unlock first come first
    bool DogHasBeenViewed(const Dog& dog) const;
    int GetNewUnlockedDogsQuantity() const;    // not viewed yet
    void UpdateViewedDog(DogType dogType);     // doesn't save: the caller does, once for all dogs that were seen

    // Adopted dogs
    std::vector<std::shared_ptr<AdoptedDog>>& GetAdoptedDogsList() const;
    bool HasDogBeenAdoptedBefore(DogType dogType) const;
    std::string GetCurrentDogName(int id) const;
    void ChangeDogName(int id, std::string name);
    void RemoveDogs();    // but the French bulldogs, which are presents

    // Adoption
    bool CanAdoptDog(const Dog& dog) const;    // has the player enough coins?
    // Takes the dog's price: ask CanAdoptDog first.
    std::shared_ptr<AdoptedDog> StartDogAdoption(const Dog& dog, std::string name);
    std::shared_ptr<AdoptedDog> StartDogAdoption(DogType dogType, std::string name);
    // These adopt the dog for free.
    std::shared_ptr<AdoptedDog> ResumeDogAdoption(const Dog& dog, std::string name);
    std::shared_ptr<AdoptedDog> AdoptDogWithoutCost(DogType dogType, std::string name);
    std::shared_ptr<AdoptedDog> AdoptDogWithRandomNameWithoutCost(DogType dogType);
    std::string GetRandomDogName() const;
    const std::string& InitialDogName() const { return initialDogName; }
    const DogConfiguration& DogCommonConfig() const { return *dogCommonConfig; }

    DogsList* dogsList = nullptr;
    DogsNames* dogsNames = nullptr;
    DogConfiguration* dogCommonConfig = nullptr;
    std::string initialDogName = "Toby";    // of the first dog, unless the player chooses another

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &DogsDataManagerService::dogsList, &DogsDataManagerService::dogsNames,
                      &DogsDataManagerService::dogCommonConfig, &DogsDataManagerService::initialDogName>(list);
    }

private:
    const Dog& Breed(DogType dogType) const;    // throws for what isn't in the catalogue
    bool IsListedAsViewed(const Dog& dog) const;
    int GetNewId() const;
    void RepairSavegame();

    SavegameManagerService* savegameManager = nullptr;
    Connection replacements;
};

}    // namespace game
