#pragma once

#include "app/services/LoadableComponent.h"

namespace game {

// Opens the store's dialog for a rating inside the game, or the game's page there if the store refuses that. What the
// player does then is never told.
class AppReviewManagerService : public LoadableComponent {
public:
    void Request();
    static void OpenStorePage();

private:
    static void RequestReceived(const std::string& ticket);
};

}    // namespace game
