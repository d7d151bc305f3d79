#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Area.h"

namespace engine {
class Layout;
class ScrollView;
}    // namespace engine

namespace game {

constexpr Vector2 kennelSize{400, 600};

// The scenery of "Adopt a Friend" with its kennels. Wide screens show them in a single row. On upright ones they stand
// in rows one below the other, each on ground of its own, and at least two rows are seen.
class KennelStreet : public Component {
public:
    Ref<engine::ScrollView> view;
    Ref<engine::Layout> kennels;
    Ref<engine::Area> firstKennel;    // encloses the first one
    Ref<SceneObject> street;          // of wide screens
    Ref<SceneObject> lawn, clouds;    // of upright ones
    Ref<engine::Area> paths;          // of all rows, on the lawn

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { resizes.Disconnect(); }

private:
    void Arrange();
    void StandInARow();
    void StandInRows(Vector2 room);
    const engine::Area* FirstInSight() const;

    Connection resizes;
    Vector2 screen;     // for which they are arranged
    int columns = 0;    // on an upright screen
};

KennelStreet& AddKennelStreet(Under sky);

}    // namespace game
