#pragma once

#include "app/popups/BasePopup.h"
#include "engine/ui/Label.h"

namespace game {

// Says why something can't be had at present. Its opener listens to OnPopupClosed.
class ErrorPopup : public BasePopup {
public:
    enum class Cause { NoConnection, NoRoom };    // each has its picture

    void SetTextErrorMsg(std::string text, Cause cause = Cause::NoConnection) {    // after Initialize
        message->text = std::move(text);
        noConnectionPicture->Active(cause == Cause::NoConnection);
        noRoomPicture->Active(cause == Cause::NoRoom);
    }

    void OnBackKey() override { Close(); }

    Ref<Label> message;
    Ref<SceneObject> noConnectionPicture, noRoomPicture;
};

}    // namespace game
