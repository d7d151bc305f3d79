#include "CollectPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void CollectItemView::Show(const std::vector<ProductReceived>& products, const Sprite* background) {
    backgroundImage->sprite = background;
    auto& views = Host().Need<ProductReceivedViewManager>();
    views.Initialize(products, true, false);
    views.HideQuantityText();
}

void CollectItemView::Collect() { Host().Need<Animator>().SetTrigger("Collect"); }

void CollectItemView::ShowQuantityText() { Host().Need<ProductReceivedViewManager>().ShowQuantityText(); }

void CollectItemView::OnFrame() { Host().Need<Animator>().SetBool("Collected", Collected); }

// ---- The popup

void CollectPopup::StartAutoCollect() {
    collecting.Stop();
    autoCollect.Stop();
    isTaken = false;
    collectButton->Host().Active(false);
    autoCollect = StartRoutine(AutoCollect());
}

Routine CollectPopup::AutoCollect() {
    co_await Seconds{waitForAutoCollect};
    CollectItems();
    co_await Seconds{waitForReadyCollect};
    collectButton->Host().Active(true);
    Host().Need<Animator>().SetTrigger("ReadyForCollect");
}

void CollectPopup::OnPopupReadyHandler() {
    BasePopup::OnPopupReadyHandler();
    CollectItems();
}

void CollectPopup::Collect() {
    if (!std::exchange(isTaken, true)) collecting = StartRoutine(Collecting());
}

Routine CollectPopup::Collecting() {
    CollectItems();
    Host().Need<Animator>().SetTrigger("Collect");
    co_await Seconds{waitForCloseAfterCollect};
    HandOver();
}

}    // namespace game
