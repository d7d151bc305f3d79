#pragma once

namespace game {

// For each look of the catalogue the templates "dogs/NAME" (the yard's) and "dogs/popup/NAME" and the portrait
// "dogs/NAME"; what dogs wear; and the party. Nothing is made before it is needed.
void RegisterBreeds();

// The parts of RegisterBreeds.
void RegisterDogItems();
void RegisterDogParty();

}    // namespace game
