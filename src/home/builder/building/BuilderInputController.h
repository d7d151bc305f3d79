#pragma once

#include "engine/scene/Camera.h"
#include "home/builder/grid/GridTypes.h"

#include <limits>

namespace engine {
struct Gesture;
}

namespace game {

class BuilderController;
class BuilderElement;
class BuilderElement3D;

// Turns touches on the objects of the yard into taps, lifts, drags and drops, with their sounds and the colours of the
// tiles. The flows listen, and say by the mode what may be done. It stands beside the builder.
//
// A held element moves as far as the finger does. Its own cell is always the last one where it fitted, and however its
// touch ends, it is put down there.
class BuilderInputController : public Component {
public:
    static constexpr double doubleTapMaxTime = 0.3;    // real seconds

    void EnableMove() { moveEnabled = true; }
    void DisableMove() { moveEnabled = false; }
    void SetUniqueMovableElement(BuilderElement* element);
    void DisableUniqueMovableElement() { uniqueMovableElement = nullptr; }
    void EnableFluidDrag() { isDragFluid = true; }    // a drag lifts at once, without a hold
    void DisableFluidDrag() { isDragFluid = false; }
    void UpdateLastPosition(GridCell cell) { lastPosibleGridPosition = cell; }
    void ResetVariables();    // lets go of the handled element

    BuilderElement3D* CurrentObjectMovable() const { return currentObjectMovable.Get(); }
    bool IsHolding() const { return isLifted && currentObjectMovable; }

    Event<> OnTapOutOfItem;                       // a tap that chose no movable element
    Event<BuilderElement&, bool> OnItemTapped;    // and whether for the second time
    Event<BuilderElement&> OnItemSelected;        // it was lifted
    Event<BuilderElement&> OnItemChangeGrid;      // it has reached another cell where it fits
    Event<BuilderElement&> OnItemReleased;        // it stands again

    // The mode
    bool InBuyState = false, InModifyState = false;
    bool AdoptedDogsPopUpOpened = false;    // nothing is lifted meanwhile
    Ref<BuilderElement> CurrentObjectToBePurchased;

    std::uint32_t tappeableMask = 0, elementMovabletMask = 0;
    double holdDelayStartMoveElement = 0.2;
    float doubleMaxTapMargin = 0.5f;    // the square of the distance in the world

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnTap(const Gesture& gesture);
    void OnDragStart(const Gesture& gesture);
    void OnStartMove(const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnRelease(const Gesture& gesture);

    BuilderElement3D* ElementUnder(Vector2 finger) const;
    bool MayMove(const Gesture& gesture) const;
    bool MayLift(const BuilderElement3D& element) const;
    bool IsDoubleTap(Vector3 point);
    void Handle(BuilderElement3D& element);
    void FollowFinger(const Gesture& gesture);
    void MoveElement(BuilderElement3D& element, Vector2 pointer);
    void PaintFootprint(BuilderElement3D& element, PlacementGrid& grid, GridCell anchor);
    void ClearFootprint(const BuilderElement3D& element);
    void ReleaseCurrentElement(BuilderElement3D& element);

    Ref<BuilderController> builderController;
    Ref<Camera> inputCamera;
    Ref<BuilderElement> uniqueMovableElement;
    bool moveEnabled = true, isDragFluid = false;

    Ref<BuilderElement3D> currentObjectMovable;
    bool isLifted = false;
    Vector3 carriedTo;                // the middle of the held element, but for the cells
    Vector2 fingerWas;                // on the screen, when it was carried there
    bool placementPossible = true;    // where the finger is
    GridCell lastPosibleGridPosition, paintedCell;
    Ref<PlacementGrid> lastPosiblePlacementGrid, paintedGrid;    // the second of each: where its footprint is coloured

    Vector3 previousPosition;    // of the last tap that hit something
    double previousTime = -std::numeric_limits<double>::infinity();
    Connections gestures;
};

}    // namespace game
