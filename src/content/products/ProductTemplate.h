#pragma once

#include "content/products/ProductModel.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Makes the root an element of the yard:
//
//     root                  the element, its box, its interaction points, its obstacle and passage
//       "Model"             the body, and the interaction animator with "Rest", "Action" and "ActionFromRight"
//         parts, "Seat"
//       "L_Bone", "R_Bone"  what a dog is attached to while the product moves it; in a circuit the product's ends
//       "Point" ...         where dogs of each size stand, looking at the product
void BuildProduct(SceneObject& root, const ProductModel& product);

}    // namespace game
