#pragma once

#include "Database.h"

#include <deque>
#include <type_traits>

namespace platform {

// This device's connection to the backend.
struct Network {
    bool reachable = true;
    double latency = 0.05;    // real seconds until an answer
};

// What the local services have in common: they work at once, and answer after the latency. Tests and developer
// commands decide how the coming calls end.
class LocalService {
public:
    std::deque<engine::Failure> nextOutcomes;    // one for each coming call; None lets it do its work

protected:
    explicit LocalService(const Network& network) : network(network) {}

    template<class Work> auto Answer(Work work) {
        engine::Task<std::invoke_result_t<Work>> task;
        try {
            CheckOutcome();
            engine::PostAnswer([task, result = work()] { task.Finish(result); }, network.latency);
        } catch (const Trouble& trouble) {
            engine::PostAnswer([task, trouble] { task.Fail(trouble.failure, trouble.what()); }, network.latency);
        }
        return task;
    }

    const Network& network;

private:
    void CheckOutcome();    // throws what the call has to fail with
};

// The backend's clock, in seconds since 1970. It follows the clock of the game, so that a test sets both.
std::int64_t ServerTime();

}    // namespace platform
