#pragma once

namespace game {

// The pieces of a board's frame. Lines and corners are named by where they lie as seen from the empty side.
enum class BorderType {
    None_Empty,
    None_Filled,
    Line_Left,
    Line_Top,
    Line_Right,
    Line_Bottom,
    Corner_TopLeft,
    Corner_TopRight,
    Corner_BottomRight,
    Corner_BottomLeft,
    Inverse_Corner_TopLeft,
    Inverse_Corner_TopRight,
    Inverse_Corner_BottomRight,
    Inverse_Corner_BottomLeft
};

// The quarter of a cell that a piece fills.
enum class BorderQuadrant { TopLeft, TopRight, BottomLeft, BottomRight, Count };

}    // namespace game
