#pragma once

namespace game {

enum class SceneType { None, SplashScene, GameScene, ResortScene };

enum class MosraScreenOrientation { None, Portrait, Landscape };

// What a virtual camera of the yard is for.
enum class VirtualCameraType {
    Default,
    PinchZoom,
    Zoom,
    NewDog,
    CenterZoom,
    FollowDog,
    IntroCamera,
    DogSelected,
    UnlockZone,
    NewItemBrought,
    ItemMove,
    GardenInitialPosition,
    None,
    DogSelectedZoom
};

}    // namespace game
