#pragma once

#include "app/services/LoadableComponent.h"
#include "services/save/Savegame.h"

namespace game {

struct Cost;

// Owns the player's progress. Everybody changes it here and then calls Save:
//
//     auto& progress = Service<SavegameManagerService>();
//     progress.Coins() += 50;
//     progress.Save();
//
// Another savegame may take its place, from the cloud for instance: fetch records and lists each time they are needed.
class SavegameManagerService : public LoadableComponent {
public:
    void Execute() override;

    // The progress is in the file when this returns, unless a SavedTogether is there. A signed-in player's goes to the
    // cloud too, as soon as CloudCopy allows it. Until then its LastSavedDate stays as it is.
    void Save();
    void OverrideSavegameFile(std::shared_ptr<game::Savegame> newSavegame);    // the old one is kept beside the file
    void Delete();
    void RestoreMaxLives();

    // What was read, created or taken from the cloud has become the current savegame: repair it where old ones need it.
    Event<> OnSavegameReplaced;

    Event<> OnSaveFailed;    // the device can't store the progress

    // None of these saves.
    void ResetProductList();
    PowerUpCharge* GetPowerUpCharge(int powerUpType) const;    // the searches answer null for what isn't there
    int GetPowerUpCharges(int id) const;
    void SetPowerUpCharges(int id, int numCharges);
    void AddPowerUpCharges(int id, int numCharges);
    void UsePowerUp(int id);
    bool HasEnoughResources(const Cost& cost) const;
    void SubtractCost(const Cost& cost);    // ask HasEnoughResources first
    void AddInfiniteLivesMinutes(int minutes);
    int GetAreaLevelWhenUnlocked(AreaName areaName) const;
    ElementTimeRepeatStart* GetElementTimeRepeatStart(std::string_view idElementTime) const;
    std::shared_ptr<ProductBrought> GetProductBrought(int productId) const;
    std::shared_ptr<AdoptedDog> GetDogAdopted(int id) const;
    std::shared_ptr<AdoptedDog> GetDogAdopted(DogType dogType) const;

    const std::shared_ptr<game::Savegame>& Savegame() const { return savegame; }    // never null
    std::string& Username() const { return savegame->username; }
    std::string& VersionCheckedForReward() const { return savegame->versionCheckedForReward; }
    int& Lives() const { return savegame->lives; }
    int& MaxLives() const { return savegame->maxLives; }
    int& Coins() const { return savegame->coins; }
    int& PremiumCoins() const { return savegame->premiumCoins; }
    int& MaxLevelWon() const { return savegame->maxLevelWon; }
    int& HappinessLevel() const { return savegame->happinessLevel; }
    int& HappinessInLevel() const { return savegame->happinessInLevel; }
    int& TotalHappiness() const { return savegame->totalHappiness; }
    bool& MusicEnabled() const { return savegame->musicEnabled; }
    bool& FxEnabled() const { return savegame->fxEnabled; }
    bool& IsGeneratingLive() const { return savegame->isGeneratingLive; }
    bool& Rated() const { return savegame->rated; }
    int& CurrentProductBoughtIndex() const { return savegame->currentProductBoughtIndex; }
    DateTime& LiveGenerationStartedTime() const { return savegame->LiveGenerationStartedTime; }
    DateTime& InfiniteLivesEndDate() const { return savegame->InfiniteLivesEndDate; }
    game::EndlessModeData& EndlessModeData() const { return savegame->endlessModeData; }
    game::LevelQuestEventData& LevelQuestEventData() const { return savegame->levelQuestEventData; }
    game::RoadMapData& RoadMapData() const { return savegame->roadMapData; }
    auto& ProductViewedList() const { return savegame->productViewedList; }
    auto& DogViewedList() const { return savegame->dogViewedList; }
    auto& DogTypesViewedList() const { return savegame->dogTypesViewedList; }
    auto& TutorialViewedList() const { return savegame->tutorialViewedList; }
    auto& InGameTutorialViewedList() const { return savegame->inGameTutorialViewedList; }
    auto& SetupSchematicsCollected() const { return savegame->setupSchematicsCollected; }
    auto& ProductList() const { return savegame->productList; }
    auto& AdoptedDogsList() const { return savegame->adoptedDogsList; }
    auto& PlacementGridList() const { return savegame->placementGridList; }
    auto& PowerUpChargeList() const { return savegame->powerUpChargeList; }
    auto& BoosterChargeList() const { return savegame->boosterChargeList; }
    auto& InitialPackStatusInfo() const { return savegame->initialPackStatusInfos; }
    auto& RepeatableElementsList() const { return savegame->elementTimeRepeatStartList; }
    auto& AreaLevelWhenUnlockedList() const { return savegame->areaLevelWhenUnlockedList; }
    auto& ReceivedProductsOfTutorials() const { return savegame->receivedProductsOfTutorials; }
    LevelsStreakData& LevelsStreakEventData() const { return savegame->levelsStreakEventData; }
    auto& DailyRewardCollected() const { return savegame->dailyRewardCollected; }    // may be null
    auto& UnlockedUnlockedAreaNameList() const { return savegame->unlockedAreaNameList; }
    auto& LeaderboardData() const { return savegame->leaderboardData; }
    game::WaglyPassLiveOpData& WaglyPassLiveOpData() const { return savegame->waglyPassLiveOpData; }
    game::TournamentData& TournamentData() const { return savegame->tournamentData; }

private:
    void Load();
    void Take(std::shared_ptr<game::Savegame> other);
    bool SaveOnDevice() const;

    std::shared_ptr<game::Savegame> savegame = std::make_shared<game::Savegame>();

    friend class SavedTogether;
    int openGroups = 0;
    bool isSaveDue = false;    // Save was called while a SavedTogether was there
};

// Changes that no kill may part, as a price and what it buys: while one of these is there Save waits, and its end saves
// all of them at once. An exception undoes none of them, so nothing that can fail belongs between the two. It stays in
// one call: a routine that waits with it would keep the whole game from saving.
//
//     SavedTogether purchase(progress);
class SavedTogether {
public:
    explicit SavedTogether(SavegameManagerService& progress) : progress(progress) { ++progress.openGroups; }
    ~SavedTogether() {
        if (--progress.openGroups == 0 && std::exchange(progress.isSaveDue, false)) progress.Save();
    }
    SavedTogether(const SavedTogether&) = delete;
    SavedTogether& operator=(const SavedTogether&) = delete;

private:
    SavegameManagerService& progress;
};

}    // namespace game
