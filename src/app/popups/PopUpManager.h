#pragma once

#include "app/popups/BasePopup.h"
#include "engine/scene/Camera.h"

#include <map>
#include <vector>

namespace game {

struct PopupConfiguration;

// Opens and closes all popups. Each is made once in a scene and then kept for the next time; those that are open form
// a stack. An opener fills the popup while it is still hidden, then shows it:
//
//     auto& popup = PopUpManager::Instance()->PreloadPopUp<ConnectedOkPopup>(PopUpType::CloudConnectionOk);
//     popup.Init(CloudIcons::Google);
//     PopUpManager::Instance()->Show(PopUpType::CloudConnectionOk, false);
class PopUpManager : public Component {
public:
    static constexpr std::string_view CACHE_CONTAINER_NAME = "_UICacheContainer";

    static Ref<PopUpManager> Instance();    // null, and a line in the log, before Init
    void Init();                            // takes the place of an earlier one
    bool Initialized() const { return initialized; }

    // A popup without a template throws.
    UIManager& Show(PopUpType popUpId, bool hidePrevious);
    UIManager& PreloadPopUp(PopUpType popUpId);
    UIManager& GetUiManager(PopUpType popUpId);
    template<class Popup> Popup& Show(PopUpType popUpId, bool hidePrevious) {
        return Show(popUpId, hidePrevious).Host().template Need<Popup>();
    }
    template<class Popup> Popup& PreloadPopUp(PopUpType popUpId) {
        return PreloadPopUp(popUpId).Host().template Need<Popup>();
    }
    template<class Popup> Popup* GetPopup(PopUpType popUpId) const {    // null unless it was made before
        auto* root = Cached(popUpId);
        return root ? root->Host().template Find<Popup>() : nullptr;
    }

    // At the end of a closing animation. A popup that this one had hidden is shown again.
    void DismissPopUp(UIManager& uiManager, bool removeFromContainer);

    void Clear();       // hides all open popups at once; nobody is told that they have closed
    void CloseAll();    // the same, but the uppermost one fades out
    void Reset();       // hides all open popups and forgets every popup that was made
    void RemoveFromCache(PopUpType key);

    bool IsAnyPopupActive() const;

    const std::vector<Ref<UIManager>>& PopUpStack() const { return popUpStack; }    // the uppermost last

    static inline Event<UIManager&> OnPopupReady;    // an opening animation has ended

    PopupConfiguration* popupConfiguration = nullptr;
    Ref<Camera> UiCamera;    // unless set, that of the scene
    Ref<BasePopup> LastPopupShowed;
    Ref<UIManager> ActivePopUp;    // the last one that was shown or preloaded; after a dismissal the uppermost

private:
    UIManager* Cached(PopUpType popUpId) const;
    UIManager* GetPreviousPopUp() const;
    void FinishClosing(PopUpType popUpId);
    void Dismiss(UIManager& root, bool removeFromContainer);
    void SetCamera(UIManager& root);
    void AddToCache(UIManager& root);
    void RemoveFromContainer(UIManager& root);

    std::map<PopUpType, Ref<UIManager>> popUpCache;
    std::vector<Ref<UIManager>> popUpStack;
    Ref<SceneObject> UICacheContainer;
    bool initialized = false;

    static inline Ref<PopUpManager> instance;
};

}    // namespace game
