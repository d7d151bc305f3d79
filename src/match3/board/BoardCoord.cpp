#include "BoardCoord.h"

#include "engine/base/Strings.h"

#include <stdexcept>

namespace game {

int BoardCoord::GetHashCode() const {
    return static_cast<int>(static_cast<unsigned>(Col) ^ (static_cast<unsigned>(Row) * 397u));
}

std::string BoardCoord::ToString() const { return Format("[BoardCoord] ({0},{1})", Row, Col); }

void BoardCoord::OffsetByAndClamp(BoardCoord offset, int clampToMaxRow, int clampToMaxColumn) {
    OffsetBy(offset);
    Row = std::min(std::max(Row, 0), clampToMaxRow);
    Col = std::min(std::max(Col, 0), clampToMaxColumn);
}

static int ParsePart(std::string_view part) {
    if (auto number = ParseInt(part)) return *number;
    throw std::invalid_argument("\"" + std::string(part) + "\" is no part of a board coordinate");
}

BoardCoord BoardCoord::ParseCoordFromString(std::string_view text) {
    if (!IsFormattedName(text)) return None();
    auto comma = text.find(',');
    auto row = text.substr(0, comma), column = text.substr(comma + 1);
    return {ParsePart(row.substr(row.find('[') + 1)), ParsePart(column.substr(0, column.find(']')))};
}

bool BoardCoord::IsFormattedName(std::string_view text) { return std::ranges::count(text, ',') == 1; }

std::string BoardCoord::FormatName(std::string_view plainName) const {
    return Format("[{0},{1}] {2}", Row, Col, plainName);
}

}    // namespace game
