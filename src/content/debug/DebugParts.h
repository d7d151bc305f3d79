#pragma once

#include "data/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"

namespace game {
class GameFSM;
class HomeFSM;
}    // namespace game

// What the developers' button panels are made of: plain, in English, and above the popups.
namespace game::debugparts {

constexpr Vector2 keySize{170, 54};
constexpr float gap = 8;

Canvas& AddScreen(SceneObject& root);    // with the object's DebugGui above it

// A dark sheet that hangs by its upper right corner and is as large as its rows.
Layout& AddSheet(Under parent, std::string name, Vector2 fromTopRight);
Layout& AddKeys(Under sheet, const std::string& heading, int columns);    // a grid below its heading

// Each of these objects is named by its text.
Button& AddKey(Under parent, const std::string& text);
InputField& AddField(Under parent, const std::string& hint);
Toggle& AddSwitch(Under parent, const std::string& text);
SceneObject& AddMark(Under key);    // a bar along its lower edge

template<class Class>
SceneObject& AddKey(Under parent, const std::string& text, std::type_identity_t<Class>& object,
                    void (Class::*operation)()) {
    auto& key = AddKey(parent, text);
    key.Wire(object, operation);
    return key.Host();
}

void BuildLevelTools(SceneObject& root, GameFSM& machine);
void BuildYardTools(SceneObject& root, HomeFSM& machine);

}    // namespace game::debugparts
