#pragma once

#include "data/Engine.h"
#include "data/PopUpType.h"
#include "engine/base/Event.h"

#include <deque>
#include <functional>

namespace game {

class BasePopup;
class UIManager;

// Popups that push messages ask for: The<CloudMessagePopUpManager>(). They wait until the player is in the yard and no
// tutorial runs, and are shown one after the other.
class CloudMessagePopUpManager : public Object {
public:
    // Fills the popup when its turn has come, as one popup serves all requests of its type. The connection that it
    // returns ends when the popup has closed. A popup that needs no filling waits in the queue only once.
    using Fill = std::function<Connection(BasePopup&)>;

    void AddShowRequestGamePanel(PopUpType popUpType, Fill fill = {});
    void SetEnable(bool enable);
    bool IsShowing() const { return isClosing || IsHeadOpen(); }    // until the last of them has closed

private:
    struct PopUpNode {
        game::PopUpType PopUpType;
        Fill fill;
    };

    void CheckToShow();
    void ShowNext();
    void PopupClosed();
    bool IsHeadOpen() const;

    std::deque<PopUpNode> QueueToShow;    // the popup on screen stays its head until it is closed
    bool EnabledToShow = false;
    bool isClosing = false;
    Ref<UIManager> head;
    Connection closed, filled;
};

}    // namespace game
