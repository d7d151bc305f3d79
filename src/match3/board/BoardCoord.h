#pragma once

#include "data/Engine.h"

#include <string>
#include <string_view>

namespace game {

// A place on a board. Row 0 is the top one, column 0 the left one; (-1, -1) is no place.
//
// The object of a cell carries its place in its name, "[3,4] Cell", where levels and tools read it.
struct BoardCoord {
    int Row = 0;
    int Col = 0;

    static constexpr BoardCoord None() { return {-1, -1}; }

    friend constexpr BoardCoord operator+(BoardCoord a, BoardCoord b) { return {a.Row + b.Row, a.Col + b.Col}; }
    friend constexpr BoardCoord operator-(BoardCoord a, BoardCoord b) { return {a.Row - b.Row, a.Col - b.Col}; }
    constexpr bool operator==(const BoardCoord&) const = default;

    int GetHashCode() const;
    std::string ToString() const;

    void OffsetBy(BoardCoord offset) { *this = *this + offset; }
    void OffsetByAndClamp(BoardCoord offset, int clampToMaxRow, int clampToMaxColumn);    // between 0 and the maximum
    void OffsetByAndClamp(int rowOffset, int colOffset, int clampToMaxRow, int clampToMaxColumn) {
        OffsetByAndClamp({rowOffset, colOffset}, clampToMaxRow, clampToMaxColumn);
    }

    // A text that isn't made of two parts gives no place; parts that are no numbers are an error.
    static BoardCoord ParseCoordFromString(std::string_view text);
    static bool IsFormattedName(std::string_view text);

    std::string FormatName(std::string_view plainName) const;
};

}    // namespace game
