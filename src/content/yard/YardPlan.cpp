#include "YardPlan.h"

#include "engine/drawing/shapes/Solids.h"

namespace game::yard {

static Way Winding(const Way& corners, int steps = 4) {
    Way way;
    for (Vector3 point : Through({corners.begin(), corners.end()}, steps)) way.emplace_back(point);
    return way;
}

Vector2 GroundAt(Vector2 inPlane) {
    Rotation turn = Rotation::Of(viewAngles);
    Vector3 point = turn * inPlane, view = turn * Vector3{0, 0, 1};
    point -= view * (point.y / view.y);
    return {point.x, point.z};
}

const std::vector<Way>& Lanes() {
    // clang-format off
    static const std::vector<Way> lanes{
        Winding({{-16.5f, -9.5f}, {-16.9f, -3}, {-16.3f, 3}, {-16.7f, 10}, {-17.1f, 17}, {-16.6f, 24}, {-14, 28.5f},
                 {-6, 28.8f}, {2, 28.4f}, {7.5f, 29}, {9.8f, 33}, {10.2f, 37.5f}, {11.6f, 39}, {13.5f, 39}}),
        Winding({{-16.5f, -9.5f}, {-9, -9.9f}, {-1, -9.3f}, {6, -9.6f}, {11, -9}, {18, -9}, {26, -8.4f}, {34, -8.8f},
                 {39.5f, -6.5f}, {40.3f, 1}, {42.6f, 6}, {43, 10}, {43, 12.5f}}),
        {{-19.5f, 0.5f}, {-13.5f, 0.5f}},
        {{-20.5f, 18}, {-13.5f, 18}},
        {{-7, 7.5f}, {-7, 12.5f}},
        {{5.5f, -9.5f}, {5.5f, -6.5f}},
        {{-3, -9.5f}, {-3, -12.5f}},
        {{9.5f, 0}, {19.5f, 0}},
        {{26, -11.5f}, {26, -5.5f}},
        {{-2, 28.6f}, {-2, 31.5f}}};
    // clang-format on
    return lanes;
}

Way Driveway() { return Winding({{-38, -32}, {-29, -27}, {-24, -20}, {-19.5f, -12.5f}, {-16.5f, -9.5f}}); }

std::vector<Entrance> EntrancesOf(const ZonePlan& zone) {
    std::vector<Entrance> entrances;
    for (auto& lane : Lanes())
        for (auto [end, before] : {std::pair(lane.front(), lane[1]), std::pair(lane.back(), lane[lane.size() - 2])})
            if (zone.cells.Contains(end)) entrances.push_back({end - (end - before).Unit(), YawOf(end - before)});
    return entrances;
}

std::vector<Rect> GatesOf(const ZonePlan& zone) {
    std::vector<Rect> gates;
    for (auto [place, yaw] : EntrancesOf(zone)) {
        Vector3 into = Rotation::Yaw(yaw) * Vector3{0, 0, 1};
        Vector2 size{laneWidth - std::abs(into.x), laneWidth - std::abs(into.z)};    // one cell deep
        gates.push_back(Rect::Around(place + Vector2{into.x, into.z}, size));
    }
    return gates;
}

Contour Lake() {
    return Rounded({{12, 11},
                    {19, 10},
                    {26, 8.6f},
                    {33, 10},
                    {35.5f, 17},
                    {33.5f, 24},
                    {36, 32},
                    {28, 33},
                    {21, 30},
                    {13, 30},
                    {10.5f, 24},
                    {7.5f, 20},
                    {8, 14}},
                   3);
}

std::vector<Way> Streams() {
    return {Winding({waterfall, {36, 35}, {33.5f, 31}, {30, 28}}), Winding({{17, 14},
                                                                            {15, 6},
                                                                            {14.5f, 0},
                                                                            {15.1f, -4.5f},
                                                                            {14.5f, -9},
                                                                            {14, -15},
                                                                            {15.3f, -22},
                                                                            {13.5f, -30},
                                                                            {8, -36},
                                                                            {8, -45},
                                                                            {2, -54},
                                                                            {3, -68}},
                                                                           5)};
}

}    // namespace game::yard
