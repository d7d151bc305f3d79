#pragma once

#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Object;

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

// Logs the exception that is being handled, and tells Process::OnFailure in whose call it was thrown. A lambda's type
// names the function in which it was written.
void ReportFailure(const std::string& whose);
void ReportFailure(const std::type_info& function);
void ReportFailure(const Object& owner);

// Runs a call whose failure must not end anything but itself. Tells whether it came to its end. The report of a failure
// names the owner: an object, a text, or a function by its type. Without an owner it names the type of what was called.
template<class Call, class Owner> bool Guarded(Call&& call, const Owner& owner) {
    try {
        call();
        return true;
    } catch (...) {
        if constexpr (requires { owner.target_type(); }) ReportFailure(owner.target_type());
        else if constexpr (requires { ReportFailure(owner); }) ReportFailure(owner);
        else ReportFailure(typeid(owner));
        return false;
    }
}
template<class Call> bool Guarded(Call&& call) { return Guarded(call, call); }

}    // namespace engine
