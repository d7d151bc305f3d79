#include "LiveTypes.h"

#include "engine/base/TypeName.h"
#include "match3/board/BH_LayeredMultiBoardPiece.h"
#include "match3/board/BH_Match3BoardPiece.h"
#include "match3/board/BoardData.h"
#include "match3/board/BoardPiecesBoardController.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/tiles/BH_BallonTile.h"
#include "match3/board/tiles/BH_CollectibleContainer.h"
#include "match3/board/tiles/BH_CollectibleTile.h"
#include "match3/board/tiles/BH_ExpansiveTile.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/board/tiles/BH_LayeredRandomIce.h"
#include "match3/board/tiles/BH_MultiBoardPieceCollectibleContainer.h"
#include "match3/board/tiles/BH_RescueTile.h"
#include "match3/board/tiles/BombTile.h"
#include "match3/board/tiles/DestroyTilesByColor.h"
#include "match3/board/tiles/LayeredTileMovableTile.h"
#include "match3/board/tiles/MovableTile.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"

#include <typeindex>

namespace game {

static std::map<std::type_index, Component& (*)(SceneObject&)> liveMakers;

template<class T, class Base = Component> static Type Live(const std::string& nameSpace = {}) {
    if constexpr (std::is_default_constructible_v<T>)
        liveMakers[typeid(T)] = [](SceneObject& object) -> Component& { return object.Add<T>(); };
    auto name = FullName(typeid(T));
    return Type::Of<T, Base>(nameSpace + name.substr(name.rfind('.') + 1));
}

Component* AddLiveComponent(SceneObject& object, const Type& type) {
    auto maker = liveMakers.find(*type.id);
    return maker == liveMakers.end() ? nullptr : &maker->second(object);
}

// Every class whose objects a level file can hold. Only what they list as Fields() can stand among extra parameters.
static const TypeTable liveTypes{
    Live<LevelBoardData>(),
    Live<BoardData>("MosraFramework.Board."),

    Live<Match3BoardElement>(),
    Live<Match3BoardPiece, Match3BoardElement>(),
    Live<BH_Match3BoardPiece, Match3BoardPiece>(),
    Live<LayeredBoardPiece, Match3BoardPiece>(),
    Live<BH_LayeredBoardPiece, LayeredBoardPiece>(),
    Live<BH_LayeredMultiBoardPiece, BH_LayeredBoardPiece>(),

    Live<DefaultTile, Match3BoardElement>(),
    Live<BH_DefaultTile, DefaultTile>(),
    Live<BH_CollectibleTile, BH_DefaultTile>(),
    Live<BH_LampTile, BH_DefaultTile>(),
    Live<BH_RescueTile, BH_DefaultTile>(),
    Live<BH_BallonTile, DefaultTile>(),
    Live<MovableTile, DefaultTile>(),
    Live<DestructibleComboTile, DefaultTile>(),
    Live<BombTile, DestructibleComboTile>(),
    Live<DestroyTilesByColor, DestructibleComboTile>(),
    Live<BH_RainbowColorTile, DestroyTilesByColor>(),
    Live<LayeredTile, DefaultTile>(),
    Live<BH_LayeredTile, LayeredTile>(),
    Live<BH_CollectibleContainer, BH_LayeredTile>(),
    Live<BH_ExpansiveTile, BH_LayeredTile>(),
    Live<BH_LayeredRandomIce, BH_LayeredTile>(),
    Live<LayeredTileMovableTile, BH_LayeredTile>(),
    Live<BH_MultiBoardPieceLayeredTile, BH_LayeredTile>(),
    Live<BH_MultiBoardPieceCollectibleContainer, BH_MultiBoardPieceLayeredTile>(),

    Live<AbstractBoardController>("MosraFramework.Generics."),
    Live<BoardPiecesBoardController, AbstractBoardController>("MosraFramework.Board."),
    Live<BH_TileExpansionController, AbstractBoardController>(),

    Live<AbstractWinCondition>(),
    Live<DestroyTileWinCondition, AbstractWinCondition>(),
    Live<BH_RemoveTileWinCondition, DestroyTileWinCondition>(),
    Live<BH_ChainedTileWinCondition, AbstractWinCondition>(),
    Live<BH_LampTileWinCondition, AbstractWinCondition>(),
    Live<BH_RemoveBorderLayerCondition, AbstractWinCondition>(),
    Live<CombinedWinCondition, AbstractWinCondition>(),

    Live<AbstractLoseCondition>(),
    Live<MoveLoseCondition, AbstractLoseCondition>(),
    Live<RescueLoseCondition, AbstractLoseCondition>(),
    Live<TimeLoseCondition, AbstractLoseCondition>(),
};

}    // namespace game
