#pragma once

#include "app/services/LoadableComponent.h"

namespace game {

// Opens the store's dialog for a rating inside the game. The store may refuse, and never tells what the player did.
class AppReviewManagerService : public LoadableComponent {
public:
    void Request();

private:
    static void RequestReceived(const std::string& ticket);
};

}    // namespace game
