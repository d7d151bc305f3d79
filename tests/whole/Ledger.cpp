#include "Ledger.h"

#include "engine/base/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/flow/HomeFSM.h"
#include "match3/flow/powerups/BH_PowerUpButton.h"
#include "match3/flow/powerups/BH_PowerUpsViewController.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/presentation/popups/LevelCompletedPopup.h"
#include "services/economy/BoostersService.h"
#include "services/economy/LivesManagerService.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/home/counters/UILivesController.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/popups/BoosterViewManager.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game {

static constexpr TimeSpan timeForALife = TimeSpan::FromHours(0.5);

Ledger::Ledger(Player& player) : player(player), frames(player.OnFrame.Subscribe(this, &Ledger::Watch)) {}

// ---- Watching

void Ledger::Watch() {
    if (Player::Popup() == PopUpType::None) popupsOpen.clear();
    else {
        auto before = std::exchange(popupsOpen, PopUpManager::Instance()->PopUpStack());
        std::erase_if(popupsOpen, [](auto& popup) { return popup->IsClosing(); });    // and may open again at once
        for (auto& popup : popupsOpen)
            if (std::ranges::count(before, popup) == 0) SeeOpen(popup->Host());
    }
    if (wrappedPresent && Player::Find("collect")) EnterRewards(*std::exchange(wrappedPresent, nullptr));
    if ((player.Yard() || player.Level()) && Service<LivesManagerService>().InfiniteLivesActivated()) {
        lastUnlimited = player.Now();
        FillUpLives();
    }
}

void Ledger::SeeOpen(SceneObject& popup) {
    using enum PopUpType;
    auto type = popup.Need<UIManager>().PopUpType;
    popupsOpened.insert(type);
    if (auto* win = popup.Find<LevelCompletedPopup>()) {
        Enter(coins, Number(*win->levelCompletedCoinsText) + Number(*win->levelBonusCoinsText));
        if (!isSetAside) ++levelsWon;
    }
    if (type == RewardClaimedPopup || type == NewZoneUnlocked || type == ShowRewardInfiniteMode) EnterRewards(popup);
    if (type == CloudMessageRewardPopup) wrappedPresent = &popup;
}

// ---- Entering

int Ledger::Number(const Label& label) {
    std::string digits;
    for (bool isInTag = false; char letter : label.text) {
        isInTag = letter == '<' || (isInTag && letter != '>');
        if (!isInTag && std::isdigit(static_cast<unsigned char>(letter))) digits += letter;
    }
    return digits.empty() ? 0 : std::stoi(digits);
}

void Ledger::Enter(const Good& good, int amount) {
    auto account = accounts.find(good);
    if (isSetAside || account == accounts.end()) return;
    account->second.balance += amount;
    (amount > 0 ? account->second.received : account->second.spent) += std::abs(amount);
    entries += Format("\n    {0} {1} on {2}", amount, good, NameOf(Player::Popup()));
}

void Ledger::Enter(const Image& picture, const Label& amount) {
    if (!amount.text.ends_with('h') && !amount.text.ends_with('\'')) Enter(picture.sprite->name, Number(amount));
}

void Ledger::EnterRewards(const SceneObject& shownIn) {
    for (auto* reward : shownIn.FindAllBelow<ProductReceivedItemView>(Include::All))
        if (reward->image->sprite && reward->quantityLabel && reward->quantityLabel->Host().IsActive())
            Enter(*reward->image, *reward->quantityLabel);
}

void Ledger::LoseLife(DateTime attemptBegan, bool isReported) {
    if (!lives || isSetAside || Service<LivesManagerService>().InfiniteLivesActivated()) return;
    livesLost += isReported;
    --lives->least;
    if (lastUnlimited < attemptBegan) --lives->most;
    else ++livesInDoubt;
    lives->wasOneTaken = true;
}

void Ledger::FillUpLives() {
    int all = WholeGame::Progress().MaxLives();
    if (lives && !isSetAside) lives = {all, all, player.Now(), timeForALife};
}

// ---- Comparing

void Ledger::Check(const Good& good, const Label& counter, int saved) {
    if (isSetAside) return;
    ++comparisons;
    int shown = Number(counter);
    auto& account = accounts.try_emplace(good, Account{.balance = shown, .reported = shown}).first->second;
    if (account.balance != shown || saved != shown)
        differences.push_back(Format("{0}: {1} in the books, {2} shown, {3} saved, {4}{5}", good, account.balance,
                                     shown, saved, player.Where(), entries));
    account.balance = saved;
}

void Ledger::CheckYard() {
    ReadReports();
    auto& screen = *player.Yard()->homeUIController;
    Check(coins, *screen.normalCoinsController->numberText, WholeGame::Progress().Coins());
    Check(gems, *screen.gemCoinsCoinsController->numberText, WholeGame::Progress().PremiumCoins());
    if (!isSetAside) {
        CheckLives();
        CheckReports();
    }
    entries.clear();
}

void Ledger::CheckLives() {
    constexpr TimeSpan slack = TimeSpan::FromSeconds(3);    // screens show whole seconds
    auto& counter = *player.Yard()->homeUIController->uiLivesController;
    auto& progress = WholeGame::Progress();
    int shown = counter.infiniteSymbol->IsActive() ? progress.MaxLives() : Number(*counter.quantityText);
    auto now = player.Now();
    if (lives) {
        auto with = [&](int before, DateTime first) {
            auto regained = now < first ? 0 : 1 + static_cast<int>((now - first).ticks / timeForALife.ticks);
            return std::min(before + regained, progress.MaxLives());
        };
        auto next = lives->readAt + lives->untilNext;
        auto latest = lives->wasOneTaken ? lives->readAt + timeForALife + timeForALife : next;
        int least = with(lives->least, latest + slack), most = with(lives->most, next - slack);
        if (shown < least || shown > most || shown != progress.Lives())
            differences.push_back(Format("lives: {0} to {1} in the books, {2} shown, {3} saved, {4}", least, most,
                                         shown, progress.Lives(), player.Where()));
    }
    int minutes = 0, seconds = 0;
    bool countsDown = std::sscanf(counter.labelText->text.c_str(), "%d:%d", &minutes, &seconds) == 2;
    lives = {shown, shown, now, countsDown ? TimeSpan::FromSeconds(minutes * 60 + seconds) : timeForALife};
}

namespace {

// What the books can tell of an event.
struct Report {
    std::string virtual_currency_name, value, source_id, item_name, mission_id, endless_mode, success;
    static Members Fields(auto list) {
        using R = Report;
        return list(Field("virtual_currency_name", &R::virtual_currency_name), Field("value", &R::value),
                    Field("source_id", &R::source_id), Field("item_name", &R::item_name),
                    Field("mission_id", &R::mission_id), Field("endless_mode", &R::endless_mode),
                    Field("success", &R::success));
    }
};

}    // namespace

void Ledger::ReadReports() {
    auto news = The<platform::LocalBackend>().database.Ask(
        "select number, name, texts from journal where kind = 'event' and number > ? order by number",
        {reports.newest});
    while (news.Next()) {
        reports.newest = news.Number(0);
        auto name = news.Text(1);
        Report report;
        ReadJson(news.Text(2), report);
        if (isSetAside || report.source_id.starts_with("INITIAL_")) continue;

        auto& currency = report.virtual_currency_name;
        bool isSpent = name == "spend_virtual_currency";
        if (currency == "ENERGY") reports.livesLost += isSpent;
        else if (auto account = accounts.find(currency == "COIN" ? coins : gems);
                 !currency.empty() && account != accounts.end())
            account->second.reported += isSpent ? -std::stoi(report.value) : std::stoi(report.value);

        bool isAsItShouldBe = true;
        if (name == "level_start") isAsItShouldBe = reports.levelsBegun.insert(report.mission_id).second;
        if (name == "level_end") isAsItShouldBe = reports.levelsBegun.erase(report.mission_id) == 1;
        if (!isAsItShouldBe) differences.push_back(Format("{0} of {1} came twice", name, report.mission_id));
        reports.levelsWon += report.success == "1" && report.endless_mode == "0";
    }
}

void Ledger::CheckReports() {
    auto compare = [this](std::string_view what, int& reported, int least, int most) {
        if (reported < least || reported > most)
            differences.push_back(Format("{0}: {1} to {2} in the books, {3} reported, {4}{5}", what, least, most,
                                         reported, player.Where(), entries));
        reported = most;
    };
    for (auto& good : {coins, gems}) {
        auto& account = accounts.at(good);
        compare(good, account.reported, account.balance, account.balance);
    }
    compare("lives lost", reports.livesLost, livesLost - std::exchange(livesInDoubt, 0), livesLost);
    compare("levels won", reports.levelsWon, levelsWon, levelsWon);
    for (auto& level : std::exchange(reports.levelsBegun, {})) differences.push_back(level + " has no level_end");
}

void Ledger::CheckBoosters() {
    auto& boosters = Service<BoostersService>();
    for (auto& [button, type] : Player::PopupRoot()->FindBelow<BoosterViewManager>()->boosterButtonViewList)
        if (!boosters.IsBoosterLocked(type))
            Check(button->boosterImagesList.front()->sprite->name, *button->quantityLabel,
                  boosters.GetBoosterNumCharges(type));
}

void Ledger::CheckPowerUps() {
    for (auto& button : player.Level()->powerUpsViewController->PowerUpBtnList)
        Check(button->icon->sprite->name, *button->counter,
              WholeGame::Progress().GetPowerUpCharges(std::to_underlying(button->Type())));
}

}    // namespace game
