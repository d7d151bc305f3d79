#pragma once

#include "content/yard/scenery/Fittings.h"
#include "content/yard/scenery/Flats.h"
#include "content/yard/scenery/Greenery.h"

// What each zone looks like. Its places count from the corner of its cells that is nearest to the viewer. Nothing can
// be built where something is put, and dogs walk around it.
namespace game::yard {

void FurnishHouse(Site& site);
void FurnishTraining(Site& site);
void FurnishWindMill(Site& site);
void FurnishStage(Site& site);
void FurnishCamping(Site& site);
void FurnishZen(Site& site);
void FurnishLakeBeach(Site& site);
void FurnishVegetablePatch(Site& site);
void FurnishMine(Site& site);
void FurnishMagicTree(Site& site);

inline constexpr std::array<std::pair<AreaName, void (*)(Site&)>, zonePlans.size()> furnishings{{
    {AreaName::House, FurnishHouse},
    {AreaName::Training, FurnishTraining},
    {AreaName::WindMill, FurnishWindMill},
    {AreaName::Stage, FurnishStage},
    {AreaName::Camping, FurnishCamping},
    {AreaName::Zen, FurnishZen},
    {AreaName::LakeBeach, FurnishLakeBeach},
    {AreaName::VegetablePatch, FurnishVegetablePatch},
    {AreaName::Mine, FurnishMine},
    {AreaName::MagicTree, FurnishMagicTree},
}};

// The middles of the campfire and of the hot spring, each in its zone.
inline constexpr Vector2 campfirePlace{12, 9}, hotSpringPlace{13, 7};

// ---- What all zones have

// The whole ground of a zone, a little wider than its cells.
inline Shape Floor(AreaName area, Colour colour, Colour edge) {
    return Edged(Plot(CellsOf(area).size, 1), colour, edge);
}
inline Rect Inside(AreaName area) { return {{}, CellsOf(area).size}; }

// Borders just outside the cells: on the two sides far from the viewer, and on the two near ones. Null is none.
inline void Enclose(Site& site, AreaName area, Model far, Model near) {
    Rect line = Grown(Inside(area), 0.5f);
    for (Vector2 corner : {line.At({1, 0}), line.At({0, 1})}) {
        if (far) site.Line(far, piece, corner, line.Max());
        if (near) site.Line(near, piece, corner, line.Min());
    }
}

}    // namespace game::yard
