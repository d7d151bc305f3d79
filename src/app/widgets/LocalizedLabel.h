#pragma once

#include "data/Engine.h"
#include "engine/base/Process.h"
#include "engine/base/Translations.h"
#include "engine/ui/Label.h"

#include <string>

namespace game {

// Keeps the label on its object in the player's language.
class LocalizedLabel : public Component {
public:
    const std::string& Term() const { return term; }
    void Term(std::string value) {
        term = std::move(value);
        Show();
    }

    void OnEnable() override {
        Show();
        languageChanges = The<Translations>().OnLanguageChanged.Subscribe(this, &LocalizedLabel::Show);
    }
    void OnDisable() override { languageChanges.Disconnect(); }

private:
    void Show() { Host().Need<Label>().text = Translate(term); }

    std::string term;
    Connection languageChanges;
};

}    // namespace game
