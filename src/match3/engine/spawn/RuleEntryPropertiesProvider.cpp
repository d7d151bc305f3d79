#include "RuleEntryPropertiesProvider.h"

#include "app/util/GameObjectMerger.h"
#include "app/util/ReflectionUtils.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/IRuleEntryProperties.h"

namespace game::RuleEntryPropertiesProvider {

void SetProperties(DefaultTile& tile, const std::vector<PropertyData>& properties) {
    Dictionary wanted;
    for (auto& property : properties)
        if (auto value = property.ObjectValue(); !value.IsNothing()) wanted.Set(property.name, std::move(value));
    if (wanted.entries.empty()) return;
    Problems problems;
    GameObjectMerger::MergeDiff(tile, wanted, problems, tile.Host().name,
                                {.declaringTypes = ReflectionUtils::GetClassHierarchy(*FindType<DefaultTile>()),
                                 .namespaces = {std::string(GameObjectMerger::ENGINE_NAMESPACE)}});
    for (auto& problem : problems) LogWarning("[RuleEntryPropertiesProvider] " + problem);
}

static const TypeTable ruleEntryPropertiesProviderTypes{Type::Of<IRuleEntryProperties>("IRuleEntryProperties")};

std::optional<std::vector<PropertyData>> GetProperties(const DefaultTile& tile) {
    auto* type = TypeOf(tile);
    auto* describing = type ? FindServing<IRuleEntryProperties>(*type) : nullptr;
    auto description = describing ? describing->Make<IRuleEntryProperties>() : nullptr;
    if (!description) return std::nullopt;
    return description->GetProperties(tile);
}

}    // namespace game::RuleEntryPropertiesProvider
