#pragma once

namespace game {

// The cards of the offer packs, and their icon for the home screen.
void RegisterOfferPopups();

}    // namespace game
