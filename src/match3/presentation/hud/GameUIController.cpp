#include "GameUIController.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "match3/presentation/hud/GameHUD.h"
#include "services/levels/EndlessModeManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

void GameUIController::Init() {
    bool isEndless = Service<EndlessModeManagerService>().IsEndlessMode();
    infiniteImage->Active(isEndless);
    levelText->text =
        isEndless ? "" : Format("{0} {1} ", Translate("LevelTitleKeyId"), GameSessionData::Find()->CurrentLevel);
}

void GameUIController::OnFrame() {
    if (!gameHUD || !The<Touches>().WentDown(Key::Back)) return;
    auto popups = PopUpManager::Instance();
    if (!popups || !popups->IsAnyPopupActive()) gameHUD->ShowQuitLevelConfirmationPopup();
}

void GameUIController::ToggleCanvases() {
    hiddenCanvas = !hiddenCanvas;
    for (auto& group : canvasToHide)
        if (group) group->opacity = hiddenCanvas ? 0 : 1;
}

}    // namespace game
