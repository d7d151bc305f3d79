#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace engine {
struct Colour;
class Label;
}    // namespace engine

namespace game {

// The "+1" over an element that counts for a micro-quest.
class PlusOneFeedbackView : public Component {
public:
    void SetColor(const Colour& color);

    Ref<Label> text;
};

}    // namespace game
