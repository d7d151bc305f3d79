#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {

// Numbers and truth values as the game writes them, the same in every language: 5, 2.5, True.
std::string ToText(double number);
std::string ToText(float number);
template<std::integral T> std::string ToText(T number) {
    if constexpr (std::same_as<T, bool>) return number ? "True" : "False";
    else return std::to_string(number);
}

class FormatArgument {
public:
    FormatArgument(std::string_view text) : value(std::string(text)) {}
    FormatArgument(const std::string& text) : value(text) {}
    FormatArgument(const char* text) : value(std::string(text)) {}
    FormatArgument(bool truth) : value(engine::ToText(truth)) {}
    FormatArgument(float number) : value(static_cast<double>(number)), plain(engine::ToText(number)) {}
    FormatArgument(double number) : value(number), plain(engine::ToText(number)) {}
    template<std::integral T> FormatArgument(T number)
        : value(static_cast<std::int64_t>(number)),
          plain(engine::ToText(number)) {}

    std::string ToText(std::string_view form) const;

private:
    std::variant<std::int64_t, double, std::string> value;
    std::string plain;
};

// Puts the arguments in their places: "{0}", "{0,5}" padded to a width (a negative one pads behind), "{0:D2}" with at
// least two digits, "{0:0.0}" with as many decimals. What is no such place stays as it stands.
std::string FormatText(std::string_view pattern, std::initializer_list<FormatArgument> arguments);
template<class... Arguments> std::string Format(std::string_view pattern, const Arguments&... arguments) {
    return FormatText(pattern, {FormatArgument(arguments)...});
}

std::optional<int> ParseInt(std::string_view text);    // the whole text, blanks around it aside
std::optional<double> ParseNumber(std::string_view text);
std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);    // keeps empty parts
std::string ToUpper(std::string_view text);                               // letters of every language
std::string EscapeForLink(std::string_view text);                         // for the part of a link behind the "?"

}    // namespace engine
