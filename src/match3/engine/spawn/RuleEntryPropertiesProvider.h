#pragma once

#include "match3/engine/spawn/PropertiesData.h"

namespace game {

class DefaultTile;

namespace RuleEntryPropertiesProvider {

// Sets the fields that the tile's own class lists, by their names. Those that all tiles have stay as they are. Of two
// values for one field the later counts. A name that sets nothing is logged.
void SetProperties(DefaultTile& tile, const std::vector<PropertyData>& properties);

// The properties that spawn rules can set for the tile. An IRuleEntryProperties lists them for its class, or for the
// nearest base that has one.
std::optional<std::vector<PropertyData>> GetProperties(const DefaultTile& tile);

}    // namespace RuleEntryPropertiesProvider
}    // namespace game
