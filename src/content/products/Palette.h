#pragma once

#include "engine/base/Math.h"

// The colours of all that stands in the yard.
namespace game::palette {

using engine::Colour;

inline constexpr Colour white = Colour::Hex(0xfffdf6), cream = Colour::Hex(0xfff0cf), soot = Colour::Hex(0x4b3f4a);

inline constexpr Colour red = Colour::Hex(0xf2594b), coral = Colour::Hex(0xff8468), orange = Colour::Hex(0xff9a33),
                        yellow = Colour::Hex(0xffd23f), gold = Colour::Hex(0xffc233), teal = Colour::Hex(0x3ec9b8),
                        blue = Colour::Hex(0x4aaef0), navy = Colour::Hex(0x4474c9), purple = Colour::Hex(0xad7ee8),
                        pink = Colour::Hex(0xff9dbb);

inline constexpr Colour paleWood = Colour::Hex(0xf7cf8f), wood = Colour::Hex(0xe6a862),
                        darkWood = Colour::Hex(0xb5733f), bark = Colour::Hex(0x94603a), straw = Colour::Hex(0xf7d264);

inline constexpr Colour paleLeaf = Colour::Hex(0x9bdb55), leaf = Colour::Hex(0x5fbf4a),
                        darkLeaf = Colour::Hex(0x3c9c4e), lawn = Colour::Hex(0x98d65c);

inline constexpr Colour soil = Colour::Hex(0x86573a), sand = Colour::Hex(0xf8dfa0), terracotta = Colour::Hex(0xe58252),
                        paleStone = Colour::Hex(0xece6e2), stone = Colour::Hex(0xbfbcc6),
                        darkStone = Colour::Hex(0x8d8b9c), steel = Colour::Hex(0xcfdbe6);

inline constexpr Colour water = Colour::Hex(0x62cff0), foam = Colour::Hex(0xd2f5ff), glow = Colour::Hex(0xfff3a6);

// For Shape::Shaded: what lies low gets less light.
inline constexpr Colour warmShade = Colour::Hex(0xd6bdb4), leafShade = Colour::Hex(0x93b8a8);

constexpr Colour Lighter(Colour colour, float part = 0.3f) { return Mix(colour, white, part); }
constexpr Colour Darker(Colour colour, float part = 0.2f) { return Mix(colour, colour * Colour::Hex(0x502838), part); }

}    // namespace game::palette
