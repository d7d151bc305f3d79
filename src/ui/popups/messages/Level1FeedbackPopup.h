#pragma once

#include "app/popups/BasePopup.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class InputField;
}    // namespace engine

namespace game {

// Asks what the player thought of the first level: any of five answers, and one in their own words, which is mailed.
// The choice goes to the statistics when it closes.
class Level1FeedbackPopup : public BasePopup {
public:
    static constexpr int otherOption = 5;

    void Initialize() override;
    void SelectFeedback(int id);    // or takes it back
    using BasePopup::Close;
    void Close() override;

    // In the player's own words
    void Other() { otherTextPanel->Active(true); }
    void CloseOtherPanel() { otherTextPanel->Active(false); }
    void OnInputFieldValueChanged();
    void AcceptOtherText();

    std::vector<Ref<Image>> buttonImages;    // by option
    Ref<SceneObject> acceptButtonMain, acceptButtonOther, otherTextPanel;
    Ref<InputField> inputField;

    void OnCreate() override;

private:
    void ShowSelection();
    static void SendFeedbackEmail(const std::string& text);

    std::vector<int> feedbacksSelected;    // in the order of their choice
};

}    // namespace game
