#include "Log.h"

#include "Process.h"
#include "TypeName.h"

#include <cstdio>
#include <exception>

namespace engine {

static LogCapture* capture = nullptr;

// A terminal would print colour tags as text.
static std::string WithoutColourTags(std::string_view text) {
    std::string plain(text);
    for (auto tag : {"<color=", "</color"})
        for (auto start = plain.find(tag); start != plain.npos; start = plain.find(tag, start)) {
            auto end = plain.find('>', start);
            if (end == plain.npos) break;
            plain.erase(start, end + 1 - start);
        }
    return plain;
}

static void Write(LogLevel level, std::string_view text) {
    if (capture) {
        capture->lines.push_back({level, std::string(text)});
        return;
    }
    constexpr const char* names[] = {"debug", "info", "warning", "error"};
    auto* out = level < LogLevel::Warning ? stdout : stderr;
    std::fprintf(out, "%s: %s\n", names[static_cast<int>(level)], WithoutColourTags(text).c_str());
    std::fflush(out);
}

void LogDebug(std::string_view text) { Write(LogLevel::Debug, text); }
void LogInfo(std::string_view text) { Write(LogLevel::Info, text); }
void LogWarning(std::string_view text) { Write(LogLevel::Warning, text); }
void LogError(std::string_view text) { Write(LogLevel::Error, text); }

LogCapture::LogCapture() : outer(std::exchange(capture, this)) {}
LogCapture::~LogCapture() { capture = outer; }

bool LogCapture::Has(LogLevel level, std::string_view text) const {
    return std::ranges::any_of(lines, [&](auto& line) { return line.level == level && line.text == text; });
}

bool LogCapture::HasPart(std::string_view part) const {
    return std::ranges::any_of(lines, [&](auto& line) { return line.text.contains(part); });
}

void ReportFailure(const std::string& whose) {
    std::string problem = "of an unknown kind";
    try {
        throw;
    } catch (const std::exception& error) { problem = error.what(); } catch (...) {
    }
    LogError("[Exception] " + problem + ", in " + whose);
    if (Process::IsRunning()) Process::Current().TellFailure(whose, problem);
}

void ReportFailure(const std::type_info& function) { ReportFailure(FullName(function)); }
void ReportFailure(const Object& owner) { ReportFailure(owner.Description()); }

}    // namespace engine
