#include "Popups.h"

#include "app/popups/PopUpManager.h"
#include "content/home/events/EventScreens.h"
#include "content/level/popups/LevelPopups.h"
#include "content/popups/messages/MessagePopups.h"
#include "content/popups/offers/OfferPopups.h"
#include "content/popups/settings/SettingsPopups.h"
#include "content/popups/shops/ShopPopups.h"
#include "content/popups/yardshop/YardShop.h"
#include "data/PopupConfiguration.h"
#include "engine/scene/Templates.h"

namespace game {

void RegisterPopups() {
    The<Templates>().Register("PopUpManager", [](SceneObject& root) {
        root.Add<PopUpManager>().popupConfiguration =
            &The<DataAssets>().Load<PopupConfiguration>("catalogue/popups.json");
    });
    RegisterAccountPopups();
    RegisterAchievements();
    RegisterAdoptedDogsList();
    RegisterAdoptionPopups();
    RegisterInformationPopups();
    RegisterPresentPopups();
    RegisterLevelPopups();
    RegisterMessagePopups();
    RegisterOfferPopups();
    RegisterSettingsPopups();
    RegisterShopPopups();
    RegisterYardShop();
    RegisterJourneyTemplates();
    RegisterMicroQuestTemplates();
    RegisterPassTemplates();
    RegisterRoadMapTemplates();
    RegisterTournamentTemplates();
}

}    // namespace game
