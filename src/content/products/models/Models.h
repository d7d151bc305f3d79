#pragma once

#include "content/products/Ornaments.h"
#include "content/products/ProductModel.h"

// The products, by the categories of the shop. Each source of this folder describes and registers those of its name.
namespace game::models {

using namespace ornaments;
using namespace palette;
using Approach = ProductModel::Approach;

void RegisterHomes();
void RegisterToys();
void RegisterRest();
void RegisterPlants();
void RegisterDecoration();
void RegisterFood();
void RegisterTraining();
void RegisterFarm();
void RegisterStage();
void RegisterOutdoors();
void RegisterZen();

}    // namespace game::models
