#include "RuleEntryPropertiesProvider.h"

#include "level/ReflectionUtils.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game::RuleEntryPropertiesProvider {

void SetProperties(DefaultTile& tile, const std::vector<PropertyData>& properties) {
    Dictionary wanted;
    for (auto& property : properties)
        if (auto value = property.ObjectValue(); !value.IsNothing()) wanted.Set(property.name, std::move(value));
    if (wanted.entries.empty()) return;
    Problems problems;
    ReadMembers(wanted, tile, problems, ReflectionUtils::GetClassHierarchy(*FindType<DefaultTile>()));
    for (auto& problem : problems) LogWarning("[RuleEntryPropertiesProvider] " + tile.Host().name + problem);
}

}    // namespace game::RuleEntryPropertiesProvider
