#pragma once

#include "content/products/ProductModel.h"

namespace game {

// How a product carries a dog: tracks for the product's child `carrier`, whose place and turn the dog takes on. The dog
// comes from the front or the left, or else from the other side.
struct Ride {
    using Tracks = std::vector<AnimatorTable::Track>;

    const ProductModel& product;
    std::string carrier;
    bool isFromOtherSide;

    Vector3 Start() const;

    Tracks Through() const;

    Tracks In() const;
    Tracks Stay(double seconds) const;
    Tracks Out() const;
};

}    // namespace game
