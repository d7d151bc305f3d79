#pragma once

#include "match3/engine/spawn/PropertiesData.h"

namespace game {

class DefaultTile;

// Tells a tool which properties a class of tiles offers to spawn rules. It is registered as serving that class:
//
//     Type::Of<AlarmProperties, IRuleEntryProperties>("Board.AlarmProperties").Serving<Alarm>()
class IRuleEntryProperties {
public:
    virtual ~IRuleEntryProperties() = default;
    virtual std::vector<PropertyData> GetProperties(const DefaultTile& tile) const = 0;
};

}    // namespace game
