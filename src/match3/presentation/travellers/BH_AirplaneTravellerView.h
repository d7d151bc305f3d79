#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "match3/board/View.h"

namespace game {

// One look of an airplane.
struct AirplaneTravellerMeshTileType {
    Ref<Animator> animator;    // on a child of the look's object
    TileType dropTileType = TileType::Count;
    Ref<SpriteRenderer> dropMeshObj;    // the special that rides on it
};

// What is seen of an airplane: the look for what it carries, which rises, swings out and comes down again.
class BH_AirplaneTravellerView : public View {
public:
    void SetAirplaneTravellerMesh(TileType travellerDropType);
    void StartTravel();
    void Curve(Vector3 way, float seconds);    // makes the airplane swing out from the straight way to its goal
    void LoopTravelEnd();

    Template airplaneTravellerTansformationFX;
    std::vector<AirplaneTravellerMeshTileType> airplaneTravellersTileTypeList;
    Ref<SceneObject> destructionParticle;
    float bend = 0.3f, leastBend = 1.2f;    // as a part of the way, and in units

protected:
    void PlayDestruction(bool useEffect) override;

private:
    Routine ActivateDropMeshObj(Ref<SpriteRenderer> dropMeshObj);
};

}    // namespace game
