#include "data/BoardTypes.h"
#include "data/DogTypes.h"
#include "data/EventTypes.h"
#include "data/OnlineTypes.h"
#include "data/PopUpType.h"
#include "data/RewardTypes.h"
#include "data/SceneTypes.h"
#include "data/TutorialTypes.h"
#include "data/YardTypes.h"
#include "engine/base/Types.h"
#include "match3/board/BoardPieceType.h"
#include "match3/board/MultiBoardPieces.h"
#include "match3/board/TileColorType.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/engine/spawn/AdaptiveDifficultyParams.h"

namespace game {

// The enumerations that level files can name: among extra parameters, and in the properties of spawn rules.
static const TypeTable enumerations{
    Type::Of<TileColorType>("MosraFramework.Board.TileColorType"),
    Type::Of<BoardPieceType>("MosraFramework.Board.BoardPieceType"),
    Type::Of<LinkType>("MosraFramework.Board.LinkType"),
    Type::Of<BlockerType>("BlockerType"),
    Type::Of<PiecesDimensions>("PiecesDimensions"),
    Type::Of<Blastiness>("Blastiness"),
    Type::Of<ProgressProgression>("ProgressProgression"),

    Type::Of<TileType>("Data.TileType"),
    Type::Of<TileMoveDirection>("Data.TileMoveDirection"),
    Type::Of<WinConditionType>("Data.WinConditionType"),
    Type::Of<LevelTerminationReasonType>("Data.Level.LevelTerminationReasonType"),
    Type::Of<SceneType>("Data.SceneType"),
    Type::Of<MosraScreenOrientation>("Data.MosraScreenOrientation"),
    Type::Of<PopUpType>("Data.Popup.PopUpType"),
    Type::Of<ProductReceivedType>("Data.ProductsReceived.ProductReceivedType"),
    Type::Of<BoosterType>("Data.Booster.BoosterType"),
    Type::Of<PowerUpType>("Data.PowerUp.PowerUpType"),
    Type::Of<ItemCollectedSource>("Data.ItemCollectedSource"),
    Type::Of<TrailElementType>("Data.TrailElements.TrailElementType"),
    Type::Of<BundleSize>("Data.Monetization.BundleSize"),
    Type::Of<CategoryKey>("Data.CategoryKey"),
    Type::Of<AreaName>("AreaName"),
    Type::Of<TutorialName>("Data.Tutorial.TutorialName"),
    Type::Of<HomeTutorialName>("Data.Tutorial.HomeTutorialName"),
    Type::Of<TutorialZone>("Data.Tutorial.TutorialZone"),
    Type::Of<TutorialFingerAction>("Data.Tutorial.TutorialFingerAction"),
    Type::Of<TextPostion>("Data.Tutorial.InGameTutorialConfig+TextPostion"),
    Type::Of<PowerUpOrder>("Data.Tutorial.InGameTutorialConfig+PowerUpOrder"),
    Type::Of<StepActionName>("Data.Tutorial.InGameTutorialConfig+StepActionName"),
    Type::Of<LiveOpType>("Data.LiveOpType"),
    Type::Of<InitialPackType>("Data.Pack.InitialPackType"),
    Type::Of<TimeRepeat>("Data.TimeRepeat"),
    Type::Of<SinglePlayerEventType>("Data.SinglePlayerEvents.SinglePlayerEventType"),
    Type::Of<MicroQuestEventType>("Data.SinglePlayerEvents.MicroQuestEvent.MicroQuestEventType"),
    Type::Of<RoadMapPrefabType>("Data.RoadMap.RoadMapPrefabType"),
    Type::Of<AchievementsUnlockType>("Data.PropertyAttribute.AchievementsUnlockType"),
    Type::Of<RequirementType>("Data.PropertyAttribute.RequirementType"),
    Type::Of<DogType>("Data.Actors.DogType"),
    Type::Of<DogItemType>("Data.Actors.DogItemType"),
    Type::Of<DogComplementType>("Data.Actors.DogComplementType"),
    Type::Of<DogClothesType>("Data.Actors.DogClothes+Type"),
    Type::Of<DogSize>("Data.Actors.DogConfiguration+Size"),
    Type::Of<DogReactionType>("Data.Actors.DogReactionType"),
    Type::Of<VirtualCameraType>("Data.Camera.VirtualCameraType"),
    Type::Of<AuthProviderType>("Data.Autenticator.AuthProviderType"),
    Type::Of<CloudIcons>("Data.Cloud.CloudIcons"),
    Type::Of<ConflictIconsFieldsToGet>("Data.Cloud.ConflictIconsFieldsToGet"),
    Type::Of<CloudActionCauseType>("Data.Cloud.CloudActionCauseType"),
    Type::Of<LoadErrorCode>("Data.LoadErrorCode"),
    Type::Of<SaveErrorCode>("Data.Savegame.SaveErrorCode"),
    Type::Of<FirebaseReadingErrors>("Data.FirebaseReadingErrors"),
};

}    // namespace game
