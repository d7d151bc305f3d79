#include "TilePatch.h"

#include <array>

namespace engine {

void TilePatch::Draw(const Pixels& picture, Surface& surface, int x, int y) const {
    if (shrink == 1)
        return surface.Copy(picture, area.Moved(-tile->area.left, -tile->area.top), area.left + x, area.top + y, {});

    auto point = [](int across, int down) { return Vector2(static_cast<float>(across), static_cast<float>(down)); };
    auto corner = [&](int across, int down) {
        return Corner{
            point(across + x, down + y), {}, point(across, down) * shrink - point(tile->area.left, tile->area.top)};
    };
    surface.Draw(std::array{corner(area.left, area.top), corner(area.right, area.top), corner(area.right, area.bottom),
                            corner(area.left, area.bottom)},
                 twoTriangles, &picture);
}

void TilePatch::CopyDepths(Samples<Depth>& to) const {
    Box common = area.Common(to.Area());
    if (common.IsEmpty() || !tile->HasSolids()) return;

    // The tile's sample that lies nearest to this sample of `to`.
    auto nearest = [&](int seen, int tileStart) {
        return static_cast<int>(std::floor((static_cast<float>(seen) + 0.5f) * shrink)) - 2 * tileStart;
    };
    const int width = 2 * common.Width();
    std::vector<int> columns(shrink == 1 ? 1 : width);
    for (int x = 0; x < std::ssize(columns); ++x) columns[x] = nearest(2 * common.left + x, tile->area.left);

    Depth* row = to.At(common.left, common.top);
    for (int y = 2 * common.top; y < 2 * common.bottom; ++y, row += to.Width()) {
        const Depth* from = tile->depths.Row(nearest(y, tile->area.top));
        if (shrink == 1) std::copy_n(from + columns[0], width, row);
        else std::ranges::transform(columns, row, [&](int column) { return from[column]; });
    }
}

}    // namespace engine
