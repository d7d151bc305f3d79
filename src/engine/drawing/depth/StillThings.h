#pragma once

#include "engine/drawing/depth/Ground.h"

#include <unordered_map>

namespace engine {

// Watches the parts that promise to stand still. One that changes counts as moving until it has rested for a while.
class StillThings {
public:
    static constexpr int framesToRest = 45;

    struct Thing {
        const MeshPart* part;    // of this frame
        ViewBounds bounds, withShadow;
        std::vector<GroundPiece> ground;
    };

    // Called once a frame. The parts must live until the next call.
    void Watch(std::span<const MeshPart> parts, const ViewSpace& view);

    // What the last call found, in the order of the scene.
    std::vector<const Thing*> resting;
    std::vector<const MeshPart*> moving;
    std::vector<ViewBounds> changed;    // where the picture of all that rests has changed

private:
    // All that a part's picture depends on.
    struct State {
        const Mesh* mesh = nullptr;
        Matrix place;
        MeshLook look;
        float outline = 0, lift = 0;
        int sortingOrder = 0;
        bool isGround = false;

        static State Of(const MeshPart& part);
        bool IsLike(const State& other) const;
    };
    struct Watched {
        State state;
        int lastSeen = 0, lastChange = 0, restsFrom = 0;    // frames
        bool rests = false;
        Thing thing;
        std::shared_ptr<const Mesh> mesh;    // kept alive, so that no new mesh gets the same address
    };
    bool Rests(const MeshPart& part, const ViewSpace& view);
    void Settle(Watched& one, const ViewSpace& view);
    void Unsettle(Watched& one);

    std::unordered_map<std::uint64_t, Watched> watched;    // by the renderer
    int frame = 0;
};

}    // namespace engine
