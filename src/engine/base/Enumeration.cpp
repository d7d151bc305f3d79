#include "Enumeration.h"

#include <algorithm>

namespace engine {

// Spelled as "... [values = <Data::TileType::NORMAL, (Data::TileType)1, ...>]": a number without a name shows as a cast.
Enumeration::Enumeration(std::string_view spelled) {
    spelled.remove_prefix(spelled.find('<') + 1);
    spelled = spelled.substr(0, spelled.rfind('>'));
    for (int position = 0; !spelled.empty(); ++position) {
        auto end = std::min(spelled.find(", "), spelled.size());
        auto name = spelled.substr(0, end);
        spelled.remove_prefix(std::min(end + 2, spelled.size()));
        if (auto scope = name.rfind("::"); scope != name.npos) name.remove_prefix(scope + 2);
        if (!name.contains(')')) enumerators.push_back({std::string(name), spelled.empty() ? -1 : position});
    }
}

std::string_view Enumeration::Name(int number) const {
    auto found = std::ranges::find(enumerators, number, &Enumerator::number);
    return found == enumerators.end() ? std::string_view() : found->name;
}

std::optional<int> Enumeration::Number(std::string_view name) const {
    auto found = std::ranges::find(enumerators, name, &Enumerator::name);
    return found == enumerators.end() ? std::nullopt : std::optional(found->number);
}

}    // namespace engine
