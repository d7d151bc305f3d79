#pragma once

#include "app/popups/BasePopup.h"
#include "engine/ui/Label.h"

namespace game {

// Says why something can't be had at present. Its opener listens to OnPopupClosed.
class ErrorPopup : public BasePopup {
public:
    void SetTextErrorMsg(std::string text) { message->text = std::move(text); }    // after Initialize

    Ref<Label> message;
};

}    // namespace game
