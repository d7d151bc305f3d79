#pragma once

namespace game {

// The small popups that ask or tell one thing.
void RegisterMessagePopups();

}    // namespace game
