#pragma once

#include "data/Engine.h"
#include "data/TimeWindows.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>

namespace engine {
class Label;
}

namespace game {

class BasePopup;

// Keeps a label at the time that an event or offer has left. It rests while it is hidden.
class PopupTimer : public Component {
public:
    void Init(const std::string& endDate);                                            // shows 2d 5:07:09, or 07:09
    void Init(const ElementTime& window);                                             // always with the hours: 0:07:09
    void Init(const ElementTimeRepeatUIData& window, const std::string& entityId);    // always with the hours, too

    // What is to happen when the time is over: call one of these two.
    void HideAtEnd(SceneObject& button);
    void CancelAtEnd(BasePopup& popup);    // even when the popup's own Cancel wouldn't close it

    Event<> OnTimeEnded;    // never within Init; in every frame from then on

    Ref<Label> timer;

    void OnFrame() override;

private:
    void Start(TimeSpan timeLeft, bool withZeroHours);
    TimeSpan UpdateTime() const;

    std::optional<DateTime> end;
    bool showsZeroHours = false;
    Connection ending;
};

}    // namespace game
