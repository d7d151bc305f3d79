#pragma once

namespace game {

// From now on each level and each visit to the yard gets the developers' panels, and the backend takes made-up players.
// The scenes themselves know nothing of them.
void EnableDeveloperTools();

}    // namespace game
