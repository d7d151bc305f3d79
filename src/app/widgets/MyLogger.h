#pragma once

#include "data/Engine.h"
#include "engine/base/Log.h"

namespace game::MyLogger {

inline void Debug(std::string_view message) { LogInfo(message); }
inline void DebugWarning(std::string_view message) { LogWarning(message); }
inline void DebugError(std::string_view message) { LogError(message); }

// For messages from within a level.
inline void DebugM3(std::string_view message) { LogInfo(message); }
inline void DebugWarningM3(std::string_view message) { LogWarning(message); }
inline void DebugErrorM3(std::string_view message) { LogError(message); }

}    // namespace game::MyLogger
