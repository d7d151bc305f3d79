#include "CloudMessagePopUpManager.h"

#include "app/popups/PopUpManager.h"
#include "data/FindEntry.h"
#include "engine/base/Task.h"

namespace game {

void CloudMessagePopUpManager::AddShowRequestGamePanel(PopUpType popUpType, Fill fill) {
    bool isThere = !fill && FindEntry(QueueToShow, &PopUpNode::PopUpType, popUpType);
    if (!isThere) QueueToShow.push_back({popUpType, std::move(fill)});
    CheckToShow();
}

void CloudMessagePopUpManager::SetEnable(bool enable) {
    EnabledToShow = enable;
    CheckToShow();
}

void CloudMessagePopUpManager::CheckToShow() {
    if (EnabledToShow && !QueueToShow.empty() && !isClosing && !IsHeadOpen()) ShowNext();
}

// A scene that was left has taken its popups with it: the head is shown again in the next one.
bool CloudMessagePopUpManager::IsHeadOpen() const {
    if (!head) return false;
    auto& open = PopUpManager::Instance()->PopUpStack();
    return std::ranges::find(open, head) != open.end();
}

void CloudMessagePopUpManager::ShowNext() {
    auto& [type, fill] = QueueToShow.front();
    auto& root = PopUpManager::Instance()->Show(type, false);
    auto& popup = root.Host().Need<BasePopup>();
    head = &root;
    closed = popup.OnPopupClosed.Subscribe(this, &CloudMessagePopUpManager::PopupClosed);
    popup.Initialize();
    if (fill) filled = fill(popup);
}

// The popup tells how it ended only after this event, and may be the next one as well: so the rest waits a frame.
void CloudMessagePopUpManager::PopupClosed() {
    QueueToShow.pop_front();
    isClosing = true;
    PostAnswer([self = Ref(this)] {
        if (!self) return;
        self->isClosing = false;
        self->closed.Disconnect();
        self->filled.Disconnect();
        self->CheckToShow();
    });
}

}    // namespace game
