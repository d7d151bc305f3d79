#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "match3/board/TileColorType.h"

#include <algorithm>

namespace game {

struct TileImage {
    TileType tileType{};
    TileColorType tileColorType{};
    SpriteReference image;
    static Members Fields(auto list) {
        return Named<&TileImage::tileType, &TileImage::tileColorType, &TileImage::image>(list);
    }
};

// The pictures by which goals show what they want.
struct TileImageSet : DataAsset {
    std::vector<TileImage> tilesImages;
    SpriteReference layerImage;     // for the goal that wants no tiles but bare ground
    SpriteReference buriedImage;    // for the goal that wants the bones buried in the ground
    static Members Fields(auto list) {
        return Named<&TileImageSet::tilesImages, &TileImageSet::layerImage, &TileImageSet::buriedImage>(list);
    }

    const TileImage* GetTileImage(TileType tileType, TileColorType tileColorType) const {
        auto found = std::ranges::find_if(tilesImages, [=](auto& entry) {
            return entry.tileType == tileType && entry.tileColorType == tileColorType;
        });
        return found == tilesImages.end() ? nullptr : &*found;
    }
};

}    // namespace game
