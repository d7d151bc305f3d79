#include "Interruptions.h"

#include "engine/base/Strings.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

static std::function<void()> afterWriting;

// The game writes each file beside the old one and renames it, or adds a line to it. These take the place of the system's
// functions.
extern "C" int rename(const char* from, const char* to) noexcept {
    int result = renameat(AT_FDCWD, from, AT_FDCWD, to);
    if (afterWriting) afterWriting();
    return result;
}
extern "C" ssize_t write(int file, const void* text, size_t size) {
    auto result = syscall(SYS_write, file, text, size);
    if (afterWriting && file > STDERR_FILENO && (fcntl(file, F_GETFL) & O_APPEND)) afterWriting();
    return result;
}

namespace game {

Interruptions::Interruptions(Regular& player) : player(player) {
    connections += player.OnDeal.Subscribe([this](auto name) { Begin(name); });
    connections += player.OnFrame.Subscribe([this] {
        if (afterWriting && this->player.gestures > deals.back().gestures + 1) afterWriting = {};
    });
}

void Interruptions::Begin(std::string_view name) {
    if (std::ranges::count(deals, name, &Deal::name) > 0) return;
    deals.push_back({std::string(name), player.Device(), player.Now(), player.gestures, {}});
    KeepMoment();
    afterWriting = [this] { KeepMoment(); };
}

void Interruptions::KeepMoment() {
    auto& moment = deals.back().moments.emplace_back(std::make_unique<TemporaryFolder>());
    std::filesystem::copy(player.folder.path, moment->path, std::filesystem::copy_options::recursive);
}

std::string Interruptions::BelongingsAfter(const Deal& deal, const TemporaryFolder& moment) {
    Player player(deal.when);
    player.TakeDevice(deal.device);
    std::filesystem::copy(moment.path, player.folder.path, std::filesystem::copy_options::recursive);
    player.GetToIdleYard();
    auto& progress = WholeGame::Progress();
    auto text = Format("{0} coins, {1} gems, {2} lives, unlimited until {3}, happiness {4}, charges", progress.Coins(),
                       progress.PremiumCoins(), progress.Lives(), progress.InfiniteLivesEndDate().ToText(),
                       progress.TotalHappiness());
    for (auto& charge : progress.BoosterChargeList())
        text += Format(" {0} {1}", charge->quantityOfCharges, charge->InfiniteUseEndDate.ToText());
    for (auto& charge : progress.PowerUpChargeList()) text += Format(" {0}", charge->quantityOfCharges);
    text += ", things";
    for (auto& thing : progress.ProductList()) text += Format(" {0}", thing->productId);
    text += ", dogs";
    for (auto& dog : progress.AdoptedDogsList()) text += " " + dog->dogName;
    return text;
}

std::set<std::string> Interruptions::FindHalves() const {
    std::set<std::string> halves;
    for (auto& deal : deals) {
        std::vector<std::string> belongings;
        for (auto& moment : deal.moments) belongings.push_back(BelongingsAfter(deal, *moment));
        auto& before = belongings.front();
        auto& after = belongings.back();
        if (before == after) halves.insert(deal.name + " changes nothing: " + before);
        for (auto& between : belongings)
            if (between != before && between != after)
                halves.insert(
                    Format("{0}\n  before:  {1}\n  between: {2}\n  after:   {3}", deal.name, before, between, after));
    }
    return halves;
}

}    // namespace game
