#include "Products.h"

#include "content/products/models/Models.h"

namespace game {

void RegisterProducts() {
    models::RegisterHomes();
    models::RegisterToys();
    models::RegisterRest();
    models::RegisterPlants();
    models::RegisterDecoration();
    models::RegisterFood();
    models::RegisterTraining();
    models::RegisterFarm();
    models::RegisterStage();
    models::RegisterOutdoors();
    models::RegisterZen();
}

}    // namespace game
