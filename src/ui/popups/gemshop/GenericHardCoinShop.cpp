#include "GenericHardCoinShop.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Translations.h"
#include "services/session/GameConfigReaderService.h"
#include "services/shop/InitialPacksService.h"
#include "services/shop/PurchaseManagerService.h"
#include "services/shop/ShopSale.h"
#include "ui/popups/gemshop/HardCoinsShopPopup.h"
#include "ui/popups/messages/ErrorPopup.h"

namespace game {

// ---- Choosing the bundles

bool GenericHardCoinShop::IsPackShownInStore(const Bundle& bundle) {
    if (bundle.showInStore && !bundle.isSpecialPackBundle) return true;
    return Service<InitialPacksService>().IsPackShownInStore(bundle.id);
}

std::vector<Bundle*> GenericHardCoinShop::GetOnlyShowingOnStorePacks(std::span<Bundle* const> bundles) {
    std::vector<Bundle*> shown;
    std::ranges::copy_if(bundles, std::back_inserter(shown), [](auto* bundle) { return IsPackShownInStore(*bundle); });
    return shown;
}

static std::vector<Bundle*> ShownByPriority(std::span<Bundle* const> bundles) {
    auto shown = GenericHardCoinShop::GetOnlyShowingOnStorePacks(bundles);
    std::ranges::stable_sort(shown, std::greater(),
                             [](auto* bundle) { return PurchaseManagerService::GetPriority(*bundle); });
    return shown;
}

std::vector<Bundle*> GenericHardCoinShop::GetBasicBundleList(std::span<Bundle* const> bundles, int size) {
    constexpr std::size_t third = 2;
    constexpr int mostRemovals = 3;
    auto list = ShownByPriority(bundles);
    for (int removal = 0; removal < mostRemovals; ++removal)
        if (list.size() > third && list[third]->ProductReceivedList().size() > 1) list.erase(list.begin() + third);
    list.resize(std::clamp(size, 0, static_cast<int>(list.size())));
    return list;
}

// ---- The player's visit to the shop

void GenericHardCoinShop::Enter() {
    if (Service<GameConfigReaderService>().GameConfig().gemsShopEnabled) return ShowShop();
    errorPopup = &PopUpManager::Instance()->Show<ErrorPopup>(PopUpType::ErrorPopup, false);
    errorPopup->Initialize();
    errorPopup->SetTextErrorMsg(Translate("ConnectionErrorTitleKeyId"));
    errorExit = errorPopup->OnPopupClosed.Subscribe([this] { OnExitHandler.Raise(); });
}

void GenericHardCoinShop::ShowShop() {
    auto& popup = PopUpManager::Instance()->PreloadPopUp<game::HardCoinsShopPopup>(PopUpType::HardCoinsShopPopup);
    hardCoinsShopPopup = &popup;
    choice = popup.OnSomeItemBought.Subscribe(this, &GenericHardCoinShop::OnSomeItemBought);
    shopExit = popup.OnExit.Subscribe([this] { OnExitHandler.Raise(); });

    int size = Service<GameConfigReaderService>().GameConfig().packsToShowInBasicMode;
    popup.Init(this, ShopSale::IsRunning());
    popup.SetupPopupBundles(GetBasicBundleList(Service<PurchaseManagerService>().BundleList(), size), true);
    popup.DeactivateScrollRect();
    PopUpManager::Instance()->Show(PopUpType::HardCoinsShopPopup, false);
}

void GenericHardCoinShop::ShowExtendedShop() {
    if (!hardCoinsShopPopup) return;
    hardCoinsShopPopup->ActivateScrollRect();
    hardCoinsShopPopup->SetupPopupBundles(ShownByPriority(Service<PurchaseManagerService>().BundleList()), false);
}

void GenericHardCoinShop::OnSomeItemBought(const Bundle& bundle) {
    auto dog = Service<PurchaseManagerService>().GrantBundle(bundle);
    OnBundleGranted.Raise(bundle, dog);
}

HardCoinsShopPopup* GenericHardCoinShop::HardCoinsShopPopup() const { return hardCoinsShopPopup.Get(); }

// ---- The end of the player's visit

static void CloseIfOpen(BasePopup& popup) {
    if (popup.Host().IsActive()) popup.Close();
}

void GenericHardCoinShop::CleanHardCoinShopPopup() {
    choice.Disconnect();
    shopExit.Disconnect();
    auto popup = std::exchange(hardCoinsShopPopup, nullptr);
    if (!popup) return;
    popup->genericHardCoinShop = nullptr;
    popup->DeactivateScrollRect();
    popup->ResetScrollPosition();
    CloseIfOpen(*popup);
}

void GenericHardCoinShop::CleanDisabledHardCoinShopPopup() {
    errorExit.Disconnect();
    if (auto popup = std::exchange(errorPopup, nullptr)) CloseIfOpen(*popup);
}

GenericHardCoinShop::~GenericHardCoinShop() {
    if (hardCoinsShopPopup && hardCoinsShopPopup->genericHardCoinShop == this)
        hardCoinsShopPopup->genericHardCoinShop = nullptr;
}

}    // namespace game
