#pragma once

#include "data/AssetReferences.h"
#include "data/GridPosition.h"
#include "data/TutorialTypes.h"
#include "engine/base/DataAssets.h"

#include <memory>
#include <vector>

namespace game {

// The windows that steps of tutorials cut into their overlay, each in the shape of some cells of the board.
struct TutorialShapeListConfig : DataAsset {
    using Positions = std::vector<GridCell>;

    struct TutorialShape {
        std::shared_ptr<const Sprite> texture;    // made of the points when the shape is first looked up
        Positions points;                         // from their smallest column and row; row 0 is the top one
        game::TutorialName TutorialName{};
        int step = 0;    // from 1
        static Members Fields(auto list) {
            return Named<&TutorialShape::TutorialName, &TutorialShape::step, &TutorialShape::points>(list);
        }
    };

    // The first shape that fits, or null.
    const TutorialShape* GetTutorialShape(TutorialName tutorialName, int step);
    const TutorialShape* GetTutorialShape(const Positions& positions);

    static GridCell GetMinPosition(const Positions& positions);
    static GridCell GetMaxPosition(const Positions& positions);
    static Positions GetShapePositions(const Positions& positions);    // moved to the origin
    static bool IsSameShape(const Positions& points, const Positions& positions, GridCell minimum);

    std::shared_ptr<const Sprite> GenerateTextureShape(const Positions& positions) const;    // null for none
    TutorialShape GenerateShape(const Positions& positions) const { return {GenerateTextureShape(positions)}; }

    SpriteReference oneByOneTexture;    // where it is larger than a cell, neighbours melt into one window
    int tileSizeWeight = 74;            // the width of a cell in a texture, in pixels
    int tileSizeHeight = 74;
    std::vector<TutorialShape> list;
    static Members Fields(auto list) {
        return Named<&TutorialShapeListConfig::oneByOneTexture, &TutorialShapeListConfig::tileSizeWeight,
                     &TutorialShapeListConfig::tileSizeHeight, &TutorialShapeListConfig::list>(list);
    }

private:
    const TutorialShape* WithTexture(std::vector<TutorialShape>::iterator found);
};

}    // namespace game
