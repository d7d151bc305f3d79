#include "LoadableComponent.h"

#include "engine/base/Types.h"

namespace game {

// Without this entry, services wouldn't be found as the assets that others depend on.
static const TypeTable loadableComponentTypes{Type::Of<LoadableComponent, DataAsset>("Services.LoadableComponent")};

}    // namespace game
