#pragma once

#include "Database.h"
#include "platform/Backend.h"

namespace platform {

// The backend's side of the online tournament. Each player's cycle lasts one hour from joining; the other four members
// of the bucket are made-up players of the test tools first, then players who joined, then rivals invented here.
class TournamentServer {
public:
    explicit TournamentServer(Database& database) : database(database) {}

    engine::Value Call(const User& caller, const std::string& function, const Texts& arguments);

private:
    engine::Value StartAnew(const User& caller, const Texts& arguments);
    engine::Value Join(const User& caller, const Texts& arguments);
    engine::Value AddScore(const User& caller, const Texts& arguments);
    engine::Value Score(const User& caller, const Texts& arguments);
    engine::Value Bucket(const User& caller, const Texts& arguments);
    engine::Value Duration(const User& caller, const Texts& arguments);
    engine::Value CheckPrize(const User& caller, const Texts& arguments);
    engine::Value AddMockedPoint(const User& caller, const Texts& arguments);

    engine::List TimeLine(const std::string& player, bool mocked);

    Database& database;
};

}    // namespace platform
