#include "GameConfigReaderService.h"

#include "engine/base/Types.h"

namespace game {

static const TypeTable gameConfigReaderTypes{
    Type::Of<GameConfigReaderService, LoadableComponent>("Services.GameConfigReaderService")};

}    // namespace game
