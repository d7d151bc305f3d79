#include "Strings.h"

#include <charconv>
#include <climits>
#include <clocale>
#include <cwchar>
#include <cwctype>

namespace engine {

template<class T> static std::string Shortest(T number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    char text[64];
    bool long_ = std::abs(number) >= 1e15 || (number != 0 && std::abs(number) < 1e-5);
    auto end = std::to_chars(text, text + sizeof text, number,
                             long_ ? std::chars_format::scientific : std::chars_format::fixed);
    return {text, end.ptr};
}

std::string ToText(double number) { return Shortest(number); }
std::string ToText(float number) { return Shortest(number); }

std::string FormatArgument::ToText(std::string_view form) const {
    if (auto* text = std::get_if<std::string>(&value)) return *text;
    if (form.empty()) return plain;
    if (auto* whole = std::get_if<std::int64_t>(&value); whole && (form[0] == 'D' || form[0] == 'd')) {
        std::size_t digits = static_cast<std::size_t>(ParseInt(form.substr(1)).value_or(1));
        std::string text = std::to_string(*whole);
        bool negative = text[0] == '-';
        if (text.size() - negative < digits) text.insert(negative, digits - (text.size() - negative), '0');
        return text;
    }
    if (form.find_first_not_of("0.") != std::string_view::npos) return plain;
    auto point = form.find('.');
    int decimals = point == std::string_view::npos ? 0 : static_cast<int>(form.size() - point - 1);
    double number = value.index() == 0 ? static_cast<double>(std::get<0>(value)) : std::get<1>(value);
    char text[400];
    auto end = std::to_chars(text, text + sizeof text, number, std::chars_format::fixed, decimals);
    return {text, end.ptr};
}

// One place in a pattern, such as {0,2:D2}: nothing when it isn't one.
static std::optional<std::string> Fill(std::string_view place, std::initializer_list<FormatArgument> arguments) {
    std::string_view form;
    if (auto colon = place.find(':'); colon != std::string_view::npos) {
        form = place.substr(colon + 1);
        place = place.substr(0, colon);
    }
    int width = 0;
    if (auto comma = place.find(','); comma != std::string_view::npos) {
        auto number = ParseInt(place.substr(comma + 1));
        if (!number || std::abs(*number) > 1000) return std::nullopt;
        width = *number;
        place = place.substr(0, comma);
    }
    auto index = ParseInt(place);
    if (!index || *index < 0 || *index >= static_cast<int>(arguments.size())) return std::nullopt;
    std::string text = arguments.begin()[*index].ToText(form);
    if (auto missing = std::abs(width) - static_cast<int>(text.size()); missing > 0)
        text.insert(width > 0 ? 0 : text.size(), static_cast<std::size_t>(missing), ' ');
    return text;
}

std::string FormatText(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string text;
    while (true) {
        auto open = pattern.find('{');
        text += pattern.substr(0, open);
        if (open == std::string_view::npos) return text;
        auto close = pattern.find('}', open);
        auto filled = close == std::string_view::npos ? std::nullopt
                                                      : Fill(pattern.substr(open + 1, close - open - 1), arguments);
        text += filled.value_or("{");
        pattern.remove_prefix(filled ? close + 1 : open + 1);
    }
}

template<class T> static std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    T number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

std::optional<int> ParseInt(std::string_view text) { return Parse<int>(text); }
std::optional<double> ParseNumber(std::string_view text) { return Parse<double>(text); }

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    auto first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (auto part : std::views::split(text, separator)) parts.emplace_back(part.begin(), part.end());
    if (parts.empty()) parts.emplace_back();
    return parts;
}

std::string ToUpper(std::string_view text) {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string upper;
    std::mbstate_t reading{}, writing{};
    auto before = unicode ? uselocale(unicode) : nullptr;
    while (!text.empty()) {
        wchar_t letter;
        auto length = std::mbrtowc(&letter, text.data(), text.size(), &reading);
        if (length == 0 || length > text.size()) {    // not a letter of UTF-8: keep it as it is
            upper += text.front();
            text.remove_prefix(1);
            reading = {};
            continue;
        }
        char bytes[MB_LEN_MAX];
        upper.append(bytes, std::wcrtomb(bytes, static_cast<wchar_t>(std::towupper(static_cast<std::wint_t>(letter))),
                                         &writing));
        text.remove_prefix(length);
    }
    if (before) uselocale(before);
    return upper;
}

std::string EscapeForLink(std::string_view text) {
    std::string escaped;
    for (unsigned char c : text) {
        if (std::isalnum(c) || std::string_view("-_.~").contains(static_cast<char>(c))) {
            escaped += static_cast<char>(c);
        } else {
            char code[4];
            std::snprintf(code, sizeof code, "%%%02X", c);
            escaped += code;
        }
    }
    return escaped;
}

}    // namespace engine
