#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"
#include "engine/drawing/Visual.h"

#include <vector>

namespace game {

// A ring of coloured bands that spreads from its object and fades. It leaves that object and takes itself away. Only
// the bands are painted: as a picture, most of its square would be empty, and dear in software.
class BlastRing : public Visual {
public:
    struct Look {
        float delay = 0, seconds = 0.3f;
        float radius = 2, width = 0.3f;    // of the fully grown ring
        std::vector<Colour> colours;       // from its outer edge to its inner one

        static Members Fields(auto list) {
            return Named<&Look::delay, &Look::seconds, &Look::radius, &Look::width, &Look::colours>(list);
        }
    };
    explicit BlastRing(Look look) : look(std::move(look)) {}

    void OnStart() override;
    void Draw(Painter& painter) const override;

private:
    Look look;
    float part = 0;    // how much of its time has passed, from 0 to 1
};

}    // namespace game
