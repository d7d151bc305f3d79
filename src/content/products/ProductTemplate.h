#pragma once

#include "content/products/ProductModel.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Makes the root an element of the yard:
//
//     root                       the element, its box, obstacle, passage and dog object, and the interaction animator
//       "Model"                  the body and its parts
//       "L_Carrier", "R_Carrier" with "L_Bone" and "R_Bone", to which a dog is attached while the product moves it;
//                                in a circuit they rest at the product's ends
//       "Point" ...              where dogs stand, looking at the product
void BuildProduct(SceneObject& root, const ProductModel& product);

}    // namespace game
