#pragma once

#include "data/Engine.h"
#include "data/YardTypes.h"
#include "engine/drawing/shapes/Contours.h"

#include <span>

// Where everything lies in the yard. Places on the ground are {x, z}.
//
//              MagicTree   falls   Mine              The viewer looks along x + z: x leads up to the right, z up to
//          Zen           lake                        the left. Whatever is tall hides the ground behind it, so it
//              Training        LakeBeach             stands where a lane, water or the woods lie there.
//      WindMill         House          Camping
//          VegetablePatch     Stage
namespace game::yard {

using Way = std::vector<Vector2>;

constexpr Vector3 OnGround(Vector2 place, float height = 0) { return {place.x, height, place.y}; }
constexpr Rect Grown(Rect area, float by) { return Rect::Around(area.Centre(), area.size + Vector2{by, by} * 2); }
inline float YawOf(Vector2 direction) { return Degrees(std::atan2(direction.x, direction.y)); }

struct ZonePlan {
    AreaName area;
    int gridId;
    Rect cells;
};

// Savegames count cells from the grids' corners: these may never move.
inline constexpr std::array gridAreas{Rect::Between({-18, -7}, {10, 26}),  Rect::Between({-38, -7}, {-19, 27}),
                                      Rect::Between({-8, -27}, {10, -12}), Rect::Between({19, -25}, {37, 7}),
                                      Rect::Between({-9, 31}, {27, 48}),   Rect::Between({38, 12}, {52, 25})};

inline constexpr std::array<ZonePlan, 10> zonePlans{{
    {AreaName::House, 1, {{-14, -7}, {24, 15}}},
    {AreaName::Training, 1, {{-14, 12}, {18, 14}}},
    {AreaName::WindMill, 2, {{-38, 12}, {18, 15}}},
    {AreaName::Stage, 3, {{-8, -27}, {18, 15}}},
    {AreaName::Camping, 4, {{19, -25}, {18, 14}}},
    {AreaName::Zen, 5, {{-9, 31}, {16, 14}}},
    {AreaName::LakeBeach, 4, {{19, -6}, {18, 13}}},
    {AreaName::VegetablePatch, 2, {{-36, -7}, {17, 15}}},
    {AreaName::Mine, 6, {{38, 12}, {14, 13}}},
    {AreaName::MagicTree, 5, {{13, 35}, {14, 13}}},
}};

constexpr Rect CellsOf(AreaName area) { return std::ranges::find(zonePlans, area, &ZonePlan::area)->cells; }

inline constexpr Vector2 homeView{0, 2};           // in the middle of the screen when the player arrives
inline constexpr Vector2 newDogPlace{5.5f, -1};    // before the front door

// ---- The view

inline constexpr Vector3 viewAngles{30, 45, 0};
inline constexpr Rect confines = Rect::Between({-53, -21}, {53, 38});    // all that can be seen, in the view's plane
Vector2 GroundAt(Vector2 inPlane);

// ---- Ways and waters

// Lanes are always open and lead to every zone without crossing another. Their ends reach a little into the zones.
inline constexpr float laneWidth = 2;
const std::vector<Way>& Lanes();
Way Driveway();    // from the world outside up to the garden gate

struct Entrance {
    Vector2 place;
    float yaw;    // into the zone
};
std::vector<Entrance> EntrancesOf(const ZonePlan& zone);
std::vector<Rect> GatesOf(const ZonePlan& zone);    // where nothing may be built, or it would shut dogs in or out

inline constexpr float streamWidth = 2.8f;
inline constexpr std::array bridges{Vector2{14.5f, 0}, Vector2{14.5f, -9}};    // along x
inline constexpr Vector2 waterfall{39, 38};
Contour Lake();
std::vector<Way> Streams();

}    // namespace game::yard
