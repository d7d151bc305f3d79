#pragma once

#include "app/services/LoadableComponent.h"
#include "data/OfferPacks.h"

#include <memory>

namespace game {

struct InitialPackSavedStatusInfo;

// The offer packs as they stand in this run: which bundle, from which level, until when; and what the player has seen
// and taken of them. A pack with dates, or for the weekend, comes again: what is stored of earlier times doesn't count.
class InitialPacksService : public LoadableComponent, public IExecutableAfterRemoteConfig {
public:
    void Execute() override;
    void ExecuteAfterRemoteConfig() override;
    // Updates the packs, and takes all of them out of the gem shop: the game may have been open since last week.
    void Refresh();

    // All packs, on offer or not. There are none until the remote values have come.
    const std::vector<std::shared_ptr<InitialPackViewData>>& GetActiveInitialPacks() const { return initialPacksData; }
    bool IsOnOffer(const InitialPackViewData& pack) const;    // to this player, now

    // What is stored. Without a record a pack was neither shown nor taken.
    InitialPackSavedStatusInfo* GetInitialPackStatusInfo(int packId) const;
    std::string GetHourStartOfPack(int id) const;
    bool HasPackBeenShowedBefore(int packId, std::string_view initialStartDateString) const;
    bool OldDataStored(int packId, std::string_view initialStartDateString) const;
    bool HasPackBeenBoughtBefore(int packId) const;
    void InitialPackHasBeenShowed(InitialPackViewData& pack);                  // doesn't save
    void UpdateHourStart(InitialPackViewData& pack, std::string hourStart);    // the first one stays; doesn't save

    // These find the pack by the first code of one of its bundles.
    int GetIDOfPackWithStoreID(std::string_view code) const;    // or -1
    void InitialPackHasBeenBought(std::string_view code);       // saves
    bool IsUsedUp(std::string_view code) const;                 // the pack is given only once, and was taken

    // The gem shop lists the bundles of the packs on offer.
    void SetShowBundleInStore(bool show, const Bundle& bundle);
    bool IsPackShownInStore(std::string_view bundleID) const;

    AvailableInitialPacks* initialPackList = nullptr;

    static Members Fields(auto list) { return Extend<LoadableComponent, &InitialPacksService::initialPackList>(list); }

private:
    void AddMissingRecords();
    const InitialPackSO* PackWith(std::string_view code) const;
    InitialPackViewData ViewOf(const InitialPackSO& pack) const;

    std::vector<std::shared_ptr<InitialPackViewData>> initialPacksData;
    std::vector<std::string> packsToShowInStore;    // ids of bundles
    Connection replacements;
};

}    // namespace game
