#include "PlusOneFeedbackView.h"

#include "engine/ui/Label.h"

namespace game {

void PlusOneFeedbackView::SetColor(const Colour& color) {
    if (text) text->colour = color;
}

}    // namespace game
