#include "DataLoader.h"

#include "engine/base/Process.h"
#include "engine/scene/Templates.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"

namespace game {

template<class Condition> static void Register(std::string path) {
    The<Templates>().Register(std::move(path), [](SceneObject& root) { root.Add<Condition>(); });
}

void RegisterGoalsAndLimits() {
    Register<BH_RemoveTileWinCondition>("Goals/BH_RemoveTileWinCondition");
    Register<BH_ChainedTileWinCondition>("Goals/BH_ChainedTileWinCondition");
    Register<BH_LampTileWinCondition>("Goals/BH_LampTileWinCondition");
    Register<BH_RemoveBorderLayerCondition>("Goals/BH_RemoveBorderLayerWinCondition");
    Register<CombinedWinCondition>("Goals/CombinedWinCondition");
    Register<MoveLoseCondition>("Limits/MoveLoseCondition");
    Register<RescueLoseCondition>("Limits/RescueLoseCondition");
    Register<TimeLoseCondition>("Limits/TimeLoseCondition");
}

}    // namespace game
