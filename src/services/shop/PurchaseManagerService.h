#pragma once

#include "app/services/LoadableComponent.h"
#include "data/Bundle.h"
#include "engine/base/Event.h"

#include <memory>

namespace game {

struct AdoptedDog;

// The catalogue of bundles, and what happens when the player takes one: in the gem shop, as an offer, as the season pass
// or on the road map.
class PurchaseManagerService : public LoadableComponent {
public:
    const std::vector<Bundle*>& BundleList() const { return bundleList->bundlesListItems; }
    static int GetPriority(const Bundle& bundle) { return bundle.priority; }

    // Grants and saves. The bundle's dog is adopted here; the caller brings the one that is answered into the yard. A
    // pack that is given only once grants nothing the second time. The road map is advanced by its own caller.
    std::shared_ptr<AdoptedDog> GrantBundle(const Bundle& bundle) const;
    std::shared_ptr<AdoptedDog> AddVirtualResourcesToSavegame(const Bundle& bundle) const;    // gives only its contents
    static std::shared_ptr<AdoptedDog> AdoptDogOf(const Bundle& bundle);                      // null without one

    static inline Event<> OnPassBought;    // within the purchase

    BundlesList* bundleList = nullptr;

    static Members Fields(auto list) { return Extend<LoadableComponent, &PurchaseManagerService::bundleList>(list); }
};

}    // namespace game
