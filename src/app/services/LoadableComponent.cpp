#include "LoadableComponent.h"

#include "engine/base/Types.h"

namespace game {

// Its base has to be known for services to be found as the assets that others depend on.
static const TypeTable loadableComponentTypes{Type::Of<LoadableComponent, DataAsset>("Services.LoadableComponent")};

}    // namespace game
