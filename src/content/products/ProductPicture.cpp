#include "ProductPicture.h"

#include "engine/base/Process.h"
#include "engine/drawing/depth/Portrait.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Templates.h"

#include <bit>

namespace game {

// Smaller pictures are reduced from the smallest drawn one, so that a card that grows into view isn't drawn again and
// again.
constexpr int smallestPictureSide = 32, smallestDrawnSide = 256, largestPictureSide = 1024;

// The square of the view's plane that holds all of the model, with a margin for its outline.
static Rect SquareAround(const SceneObject& product, Rotation view) {
    Vector2 least{1e9f, 1e9f}, most = -least;
    for (auto* renderer : product.FindAllBelow<MeshRenderer>()) {
        Matrix toView = Matrix::Of({}, view.Inverse(), {1, 1, 1}) * renderer->Host().ToWorld();
        for (auto& corner : renderer->mesh->Corners()) {
            Vector3 seen = toView.Point(corner.position);
            least = {std::min(least.x, seen.x), std::min(least.y, seen.y)};
            most = {std::max(most.x, seen.x), std::max(most.y, seen.y)};
        }
    }
    float side = std::max(most.x - least.x, most.y - least.y) * 1.08f;
    return Rect::Around((least + most) / 2, {side, side});
}

const Pixels* ProductPicture::Render(Vector2 wanted, float, bool) const {
    float side = std::clamp<float>(std::max(wanted.x, wanted.y), smallestPictureSide, largestPictureSide);
    return &OfSide(static_cast<int>(std::bit_ceil(static_cast<unsigned>(side))));
}

const Pixels& ProductPicture::OfSide(int side) const {
    if (auto made = renderings.find(side); made != renderings.end()) return made->second;
    if (side < smallestDrawnSide) return renderings[side] = OfSide(smallestDrawnSide).Resized(side, side);

    const Rotation view = Rotation::Of({26, -36, 0});    // from where its front is in the light
    auto& product = *The<Templates>().Find(name);
    return renderings[side] = DrawPortrait(product, view, SquareAround(product, view), side, side);
}

}    // namespace game
