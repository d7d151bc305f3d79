#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <string>

// What puts names into a tutorial's texts. The components work on the label of their object.
namespace game {

struct KeystringReplacer {
    // The result is empty when the value is.
    static std::string GetTextReplaced(std::string text, std::string_view key, std::string_view value);
};

class UsernameReplacer : public Component {
public:
    void OnStart() override;
};

class DogNameReplacer : public Component {
public:
    std::string dogKeyName = "{dogName}";

    void ReplaceName();    // with that of the player's first dog, if there is one
    void ReplaceName(const std::string& dogName);
};

}    // namespace game
