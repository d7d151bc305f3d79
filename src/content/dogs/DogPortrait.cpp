#include "DogPortrait.h"

#include "content/dogs/DogModel.h"
#include "engine/drawing/depth/Portrait.h"
#include "engine/drawing/MeshRenderer.h"
#include "home/dogs/views/DogSkeleton.h"

#include <bit>

namespace game {

static constexpr int smallestDrawnPortrait = 256;    // smaller ones are reduced from it

const Pixels* DogPortrait::Render(Vector2 wanted, float, bool exact) const {
    auto side = std::bit_ceil(static_cast<unsigned>(std::clamp(wanted.y, 32.0f, 512.0f)));
    if (auto* picture = OfSide(static_cast<int>(side), exact)) return picture;
    return renderings.empty() ? nullptr : &renderings.rbegin()->second;
}

const Pixels* DogPortrait::OfSide(int side, bool waits) const {
    if (auto made = renderings.find(side); made != renderings.end()) return &made->second;
    if (side < smallestDrawnPortrait) {
        auto* drawn = OfSide(smallestDrawnPortrait, waits);
        return drawn ? &(renderings[side] = drawn->Resized(side, side)) : nullptr;
    }

    auto& sitter = sitters[side];
    bool isReady = sitter.dog && sitter.meshes.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    if (!sitter.dog) sitter = Seat(side);
    if (!isReady && !waits) return nullptr;
    auto [dog, meshes] = std::move(sitter);
    meshes.get();

    const Rotation view = Rotation::Of({8, 152, 0});
    return &(renderings[side] = DrawPortrait(*dog, view, SquareAround(*dog, view), side, side));
}

// That stands in while a larger one is made again.
void DogPortrait::KeepOnlySmall() {
    constexpr int side = smallestDrawnPortrait / 2;
    if (renderings.upper_bound(side) == renderings.end()) return;
    if (!renderings.contains(side)) renderings[side] = renderings.rbegin()->second.Resized(side, side);
    renderings.erase(renderings.upper_bound(side), renderings.end());
}

DogPortrait::Sitter DogPortrait::Seat(int side) const {
    auto dog = BuildDog(look, side > smallestDrawnPortrait ? DogDetail::CloseUp : DogDetail::Yard);
    dog->FindChild("Tongue")->LocalScale({1, 1, 1});
    dog->FindChild("Head")->LocalRotation(Rotation::Of({-4, -8, 7}));
    dog->Need<DogSkeleton>().crouch->LocalPosition({1, -0.3f, 0});
    dog->Need<DogSkeleton>().Fit();

    std::vector<std::shared_ptr<const Mesh>> meshes;
    for (auto* renderer : dog->FindAllBelow<MeshRenderer>()) meshes.push_back(renderer->mesh);
    return {std::move(dog), std::async(std::launch::async, [meshes] {
                for (auto& mesh : meshes) mesh->Triangles();
            })};
}

}    // namespace game
