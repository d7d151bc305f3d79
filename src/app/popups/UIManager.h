#pragma once

#include "app/popups/MosraOrientationManager.h"
#include "data/PopUpType.h"

#include <string>
#include <string_view>

namespace game {

// The root of a popup: plays its opening and closing animation, and has the popup manager put it away when it has
// closed. What the popup is about lies in its BasePopup, on the same object.
class UIManager : public Component {
public:
    // The parameters of a popup's animator.
    static constexpr std::string_view TRIGGER_ANIM_IN = "In", TRIGGER_ANIM_OUT = "Out", TRIGGER_ANIM_READY = "Ready";

    // In the preferences: 1 when the next popup takes the place of its variant for the other orientation, and so needs
    // no opening animation.
    static constexpr std::string_view PREF_SHOWED_FROM_ORITENTATION_CHANGED = "pref_showed_from_orientation_changed";

    void OnEnable() override;
    void OnDisable() override;

    virtual void Init();    // plays the opening animation, for animators that don't begin with it
    virtual void ClosePopUp(bool removeFromQueue);
    virtual void BackButtonAction() { ClosePopUp(true); }
    virtual void ShowPopUp(game::PopUpType popUpId, bool hidePrevious);
    virtual void ShowPopUp(game::PopUpType popUpIdPortrait, game::PopUpType popUpIdLandscape, bool hidePrevious,
                           bool orientationNeeded, MosraScreenOrientation orientation);
    virtual void Dismiss(bool removeFromContainer);
    virtual void PlaySoundEffect(const std::string& audioClip);

    // A popup with a variant for the other orientation names both here.
    virtual void HandLeOnOrientationChanged(MosraScreenOrientation newOrientation);
    virtual game::PopUpType GetPortraitType() const { return PopUpType; }
    virtual game::PopUpType GetLandscapeType() const { return PopUpType; }
    virtual void ChangeBetweenOrientations(MosraScreenOrientation newOrientation);
    virtual bool CheckIfOrientationIsCorrect(MosraScreenOrientation newOrientation, game::PopUpType portraitType,
                                             game::PopUpType landscapeType) const;
    game::PopUpType GetTypeByOrientation() const;

    // The animations call these: when the popup is open, and when it has closed.
    void OnPopupReadyHandlerUIManager();
    void OnAnimationFinishedCallback() { AnimationFinishedCallback.Raise(); }

    bool IsClosing() const { return closing; }    // the closing animation runs

    game::PopUpType PopUpType{};
    bool isClosed = false;    // also while it is hidden by another popup
    bool CanChangeBetweenOrientations = true;
    bool autoAsignCamera = true;    // its canvas is seen by the popup manager's camera, not on the screen itself

    Event<> OnPopupReady;
    Event<> OnPopupShown;
    // Subscribe after ClosePopUp, which removes earlier listeners. The popup is dismissed before new ones are called.
    Event<> AnimationFinishedCallback;

private:
    Connection orientationChanges, dismissal;
    bool closing = false;
};

}    // namespace game
