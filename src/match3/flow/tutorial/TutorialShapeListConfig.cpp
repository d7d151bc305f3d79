#include "TutorialShapeListConfig.h"

#include "engine/drawing/DrawnSprite.h"

#include <limits>

namespace game {

// ---- Finding a shape

const TutorialShapeListConfig::TutorialShape* TutorialShapeListConfig::GetTutorialShape(TutorialName tutorialName,
                                                                                        int step) {
    return WithTexture(std::ranges::find_if(
        list, [&](auto& shape) { return shape.TutorialName == tutorialName && shape.step == step; }));
}

const TutorialShapeListConfig::TutorialShape* TutorialShapeListConfig::GetTutorialShape(const Positions& positions) {
    if (positions.empty()) return nullptr;
    auto least = GetMinPosition(positions);
    return WithTexture(
        std::ranges::find_if(list, [&](auto& shape) { return IsSameShape(shape.points, positions, least); }));
}

const TutorialShapeListConfig::TutorialShape*
TutorialShapeListConfig::WithTexture(std::vector<TutorialShape>::iterator found) {
    if (found == list.end()) return nullptr;
    if (!found->texture) found->texture = GenerateTextureShape(found->points);
    return &*found;
}

// ---- Positions

GridCell TutorialShapeListConfig::GetMinPosition(const Positions& positions) {
    GridCell least{std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};
    for (auto [x, y] : positions) least = {std::min(least.x, x), std::min(least.y, y)};
    return least;
}

GridCell TutorialShapeListConfig::GetMaxPosition(const Positions& positions) {
    GridCell most{std::numeric_limits<int>::min(), std::numeric_limits<int>::min()};
    for (auto [x, y] : positions) most = {std::max(most.x, x), std::max(most.y, y)};
    return most;
}

TutorialShapeListConfig::Positions TutorialShapeListConfig::GetShapePositions(const Positions& positions) {
    auto least = GetMinPosition(positions);
    Positions points;
    for (auto [x, y] : positions) points.push_back({x - least.x, y - least.y});
    return points;
}

bool TutorialShapeListConfig::IsSameShape(const Positions& points, const Positions& positions, GridCell minimum) {
    return points.size() == positions.size() && std::ranges::all_of(points, [&](GridCell point) {
               return std::ranges::count(positions, GridCell{point.x + minimum.x, point.y + minimum.y}) > 0;
           });
}

// ---- Textures

// Of a mask only the opacity counts.
static void AddToMask(Pixels& mask, const Pixels& cell, int left, int top) {
    for (int y = std::max(-top, 0); y < cell.height; ++y)
        for (int x = 0; x < std::min(cell.width, mask.width - left); ++x) {
            auto& pixel = mask.Row(top + y)[left + x];
            pixel = std::max(pixel >> 24, cell.Row(y)[x] >> 24) * 0x01010101;
        }
}

std::shared_ptr<const Sprite> TutorialShapeListConfig::GenerateTextureShape(const Positions& positions) const {
    const Sprite* picture = oneByOneTexture;
    auto* cell = picture ? picture->Render(picture->size, 1, true) : nullptr;
    if (!cell || positions.empty()) return nullptr;
    auto points = GetShapePositions(positions);
    auto last = GetMaxPosition(points);

    auto texture = std::make_shared<DrawnSprite>();
    auto& mask = texture->pixels;
    mask.Resize(cell->width * (last.x + 1), cell->height * (last.y + 1));
    texture->size = {static_cast<float>(mask.width), static_cast<float>(mask.height)};
    for (auto [x, y] : points)    // placed from the mask's lower left corner
        AddToMask(mask, *cell, x * tileSizeWeight, mask.height - cell->height - (last.y - y) * tileSizeHeight);
    return texture;
}

}    // namespace game
