#pragma once

#include <memory>
#include <variant>

namespace game {

struct AdoptedDog;
struct ProductBrought;
struct ProductInfo;

// What the yard's happiness changed by: a dog that moved in, something that was placed, or a product that went away.
using HappinessSource =
    std::variant<std::monostate, std::shared_ptr<AdoptedDog>, std::shared_ptr<ProductBrought>, const ProductInfo*>;

}    // namespace game
