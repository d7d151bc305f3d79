#pragma once

#include "engine/base/Event.h"
#include "engine/base/Task.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace platform {

using engine::Connection;
using engine::Event;
using engine::Task;

using Texts = std::map<std::string, std::string>;
using TextPairs = std::vector<std::pair<std::string, std::string>>;    // in the order in which they are sent

// The result of work that has no other.
struct Done {};

}    // namespace platform
