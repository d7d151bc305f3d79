#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

struct LogLine {
    LogLevel level;
    std::string text;
    bool operator==(const LogLine&) const = default;
};

// Texts are written as they stand; most begin with the name of their class in square brackets.
void LogDebug(std::string_view text);
void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

// Collects what is logged while it exists, in place of printing it.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    bool Has(LogLevel level, std::string_view text) const;
    bool HasPart(std::string_view part) const;

    std::vector<LogLine> lines;

private:
    LogCapture* outer;
};

// Logs the exception that is being handled.
void LogCaughtException();

// Runs a call whose failure must not end anything but itself. Tells whether it came to its end.
template<class Call> bool Guarded(Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCaughtException();
        return false;
    }
}

}    // namespace engine
