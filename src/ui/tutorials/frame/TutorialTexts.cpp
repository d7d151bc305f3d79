#include "TutorialTexts.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "engine/ui/Label.h"
#include "services/save/SavegameManagerService.h"

namespace game {

std::string KeystringReplacer::GetTextReplaced(std::string text, std::string_view key, std::string_view value) {
    if (value.empty()) return {};
    for (auto place = text.find(key); place != text.npos; place = text.find(key, place + value.size()))
        text.replace(place, key.size(), value);
    return text;
}

static void ReplaceInLabel(SceneObject& object, std::string_view key, std::string_view value) {
    auto& text = object.Need<Label>().text;
    if (!value.empty()) text = KeystringReplacer::GetTextReplaced(text, key, value);
}

void UsernameReplacer::OnStart() { ReplaceInLabel(Host(), "{username}", Service<SavegameManagerService>().Username()); }

void DogNameReplacer::ReplaceName() {
    if (auto& dogs = Service<SavegameManagerService>().AdoptedDogsList(); !dogs.empty())
        ReplaceName(dogs.front()->dogName);
}

void DogNameReplacer::ReplaceName(const std::string& dogName) {
    ReplaceInLabel(Host(), Host().Need<Label>().text.contains("{0}") ? "{0}" : dogKeyName, dogName);
}

}    // namespace game
