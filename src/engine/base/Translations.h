#pragma once

#include "engine/base/Event.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What the player reads, by term: The<Translations>(). The texts lie in assets/texts, a folder for each language with a
// file for each topic. A term that a language lacks is answered in the first one, an unknown term with itself.
class Translations {
public:
    static constexpr std::string_view firstLanguage = "en";

    Translations();

    const std::string& Language() const { return language; }
    void Language(std::string_view code);                       // the player's choice, kept for later starts
    void Suggest(const std::vector<std::string>& languages);    // until the player chooses: the first that has texts
    std::vector<std::string> Languages() const;

    std::string Get(std::string_view term) const;
    bool Has(std::string_view term) const;

    Event<> OnLanguageChanged;    // whoever shows texts asks for them again

private:
    using Texts = std::map<std::string, std::string, std::less<>>;
    static Texts Read(std::string_view code);
    bool Speak(std::string_view code);    // false if there are no texts
    const std::string* Find(std::string_view term) const;

    std::string language{firstLanguage};
    Texts first, current;
};

std::string Translate(std::string_view term);

}    // namespace engine
