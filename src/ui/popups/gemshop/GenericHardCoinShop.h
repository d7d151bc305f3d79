#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"
#include "engine/base/Object.h"

#include <memory>
#include <span>
#include <vector>

namespace game {

class ErrorPopup;
class HardCoinsShopPopup;
struct AdoptedDog;
struct Bundle;

// Runs the gem shop for a state of the yard or of a level: chooses the bundles, opens the popup and grants the one that
// the player takes. A visit gives one bundle at most; the state then closes the popup.
//
//     listening += shop.OnExitHandler.Subscribe([this] { GoBack(); });
//     listening += shop.OnBundleGranted.Subscribe([this](auto&&...) {
//         shop.HardCoinsShopPopup()->Close([this] { GoOn(); });
//     });
//     shop.Enter();
class GenericHardCoinShop {
public:
    GenericHardCoinShop() = default;
    GenericHardCoinShop(const GenericHardCoinShop&) = delete;
    ~GenericHardCoinShop();

    void Enter();    // the shop, or a message while it is switched off
    void ShowShop();
    void ShowExtendedShop();

    // To be called when the state that opened the shop is left. They close the popup if it is still open, and stop
    // listening to it.
    void CleanHardCoinShopPopup();
    void CleanDisabledHardCoinShopPopup();

    game::HardCoinsShopPopup* HardCoinsShopPopup() const;    // null outside a visit

    // The most important bundles. From the third place on, single products are preferred.
    static std::vector<Bundle*> GetBasicBundleList(std::span<Bundle* const> bundles, int size);
    static std::vector<Bundle*> GetOnlyShowingOnStorePacks(std::span<Bundle* const> bundles);
    static bool IsPackShownInStore(const Bundle& bundle);

    Event<> OnExitHandler;    // the player has closed the shop or the message
    Event<const Bundle&, std::shared_ptr<AdoptedDog>> OnBundleGranted;    // and saved; with its dog, if it had one

private:
    void OnSomeItemBought(const Bundle& bundle);

    Ref<game::HardCoinsShopPopup> hardCoinsShopPopup;
    Ref<ErrorPopup> errorPopup;
    Connection choice, shopExit, errorExit;
};

}    // namespace game
