#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Bytes that nobody can foresee, from the system's source for keys.
std::vector<std::uint8_t> RandomBytes(std::size_t count);

// A new random identifier of 36 characters: hexadecimal digits with four hyphens.
std::string RandomId();

// The SHA-256 digest of the text's bytes, as 64 lower-case hexadecimal digits.
std::string Sha256(std::string_view text);

}    // namespace platform
