#include "BoostersService.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/base/Types.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

static const TypeTable boostersTypes{Type::Of<BoostersService, LoadableComponent>("Services.BoostersService")};

constexpr int chargesWithUnlimitedUse = 3;    // for who has never had the booster

void BoostersService::Execute() {
    LoadableComponent::Execute();
    savegameManager = &Service<SavegameManagerService>();
    // Another savegame may not have a charge of what was chosen.
    replacements = savegameManager->OnSavegameReplaced.Subscribe(this, &BoostersService::CleanSelectedBoosters);
}

BoosterCharge* BoostersService::Find(BoosterType type) const {
    auto found =
        FindEntry(savegameManager->BoosterChargeList(), [](auto& charge) { return charge->boosterType; }, type);
    return found ? found->get() : nullptr;
}

// ---- Charges

int BoostersService::GetBoosterNumCharges(BoosterType type) const {
    auto* charge = Find(type);
    return charge ? charge->quantityOfCharges : 0;
}

void BoostersService::SetBoosterCharges(BoosterType type, int charges) {
    if (auto* charge = Find(type)) charge->quantityOfCharges = charges;
    else
        savegameManager->BoosterChargeList().push_back(
            std::make_shared<BoosterCharge>(BoosterCharge{static_cast<int>(type), type, charges}));
}

void BoostersService::AddBoosterCharges(BoosterType type, int charges) {
    SetBoosterCharges(type, GetBoosterNumCharges(type) + charges);
}

void BoostersService::UseBoosterCharge(BoosterType type) {
    if (auto* charge = Find(type); charge && charge->quantityOfCharges > 0) --charge->quantityOfCharges;
}

// ---- Locks

bool BoostersService::IsBoosterLocked(BoosterType type) const {
    if (auto* charge = Find(type); charge && charge->haveBeenUsedBefore) return false;
    auto* info = GetBoosterInfo(type);
    return !info || savegameManager->MaxLevelWon() < info->unlockAtLevel;
}

void BoostersService::BoosterHaveBeenUsedForFirstTime(BoosterType type) {
    if (auto* charge = Find(type)) charge->haveBeenUsedBefore = true;
}

// ---- Unlimited use

void BoostersService::AddInfiniteTimeOfUseForBooster(BoosterType type, int minutes) {
    if (!Find(type)) AddBoosterCharges(type, chargesWithUnlimitedUse);
    auto& end = Find(type)->InfiniteUseEndDate;
    end = std::max(end, The<Clock>().LocalNow()) + TimeSpan::FromSeconds(minutes * 60.0);
    savegameManager->Save();
}

DateTime BoostersService::GetBoosterInfiniteTimeToUse(BoosterType type) const {
    auto* charge = Find(type);
    return charge && charge->InfiniteUseEndDate >= The<Clock>().LocalNow() ? charge->InfiniteUseEndDate : DateTime();
}

bool BoostersService::HasBoosterInfiniteTimeToUse(BoosterType type) const {
    auto* charge = Find(type);
    return charge && charge->InfiniteUseEndDate > The<Clock>().LocalNow();
}

std::vector<BoosterType> BoostersService::GetInfiniteBoosters() const {
    std::vector<BoosterType> infinite;
    for (auto& charge : savegameManager->BoosterChargeList())
        if (charge->InfiniteUseEndDate > The<Clock>().LocalNow()) infinite.push_back(charge->boosterType);
    return infinite;
}

// ---- The choice for the next level

void BoostersService::SwapSelectedBooster(BoosterType type) {
    if (!std::erase(selectedBoosters, type)) selectedBoosters.push_back(type);
}

bool BoostersService::IsBoosterSelected(BoosterType type) const {
    return std::ranges::find(selectedBoosters, type) != selectedBoosters.end();
}

void BoostersService::CleanSelectedBoosters() {
    selectedBoosters.clear();
    unpaidBoosters.clear();
}

void BoostersService::TakeIntoLevel(const std::vector<BoosterType>& boosters) {
    GameSessionData::Find()->SelectedBoostersList = unpaidBoosters = boosters;
}

void BoostersService::PayForTaken() {
    for (auto type : std::exchange(unpaidBoosters, {})) {
        BoosterHaveBeenUsedForFirstTime(type);
        if (!HasBoosterInfiniteTimeToUse(type)) UseBoosterCharge(type);
    }
    CleanSelectedBoosters();
    savegameManager->Save();
}

}    // namespace game
