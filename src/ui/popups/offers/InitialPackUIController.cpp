#include "InitialPackUIController.h"

#include "engine/ui/Image.h"
#include "ui/popups/PopupTimer.h"

namespace game {

// ---- One icon

void InitialPackView::Init(std::shared_ptr<InitialPackViewData> pack) {
    initialPackViewData = std::move(pack);
    icon->sprite = initialPackViewData->icon;
    icon->Host().Active(icon->sprite != nullptr);
    timer->Init(initialPackViewData->timeData);
    timer->HideAtEnd(Host());
}

InitialPackType InitialPackView::InitialPackType() const {
    return initialPackViewData ? initialPackViewData->initialPackType : game::InitialPackType::Empty;
}

void InitialPackView::ShowPackInfo() { OnInitialPackPressed.Raise(initialPackViewData, Host()); }

// ---- The icons of all offers

void InitialPackUIController::ClearList() {
    if (!container) return;
    for (auto* view : container->FindAllBelow<InitialPackView>()) view->Host().Active(false);
}

void InitialPackUIController::AddInitialPack(std::shared_ptr<InitialPackViewData> pack) {
    auto views = container->FindAllBelow<InitialPackView>(Include::All);
    auto known = std::ranges::find(views, pack->initialPackType, &InitialPackView::InitialPackType);
    auto* view = known != views.end() ? *known : nullptr;
    if (!view) {
        view = &Copy(*pack->iconPrefabToShow, container.Get()).Need<InitialPackView>();
        Keep(view->OnInitialPackPressed.Subscribe(this, &InitialPackUIController::ShowPackInfo));
    }
    view->SetLiveOpType(GetLiveOpTypeFromInitialPack(pack->initialPackType));
    view->Init(std::move(pack));
    view->Host().Active(true);
}

void InitialPackUIController::ShowPackInfo(std::shared_ptr<InitialPackViewData> pack, SceneObject&) {
    OnShowPackInfo.Raise(std::move(pack));
}

LiveOpType InitialPackUIController::GetLiveOpTypeFromInitialPack(InitialPackType type) {
    return type < InitialPackType::Empty ? static_cast<LiveOpType>(type) : LiveOpType::Empty;
}

}    // namespace game
