#include "BoardElementComponent.h"

#include "match3/board/Match3BoardElement.h"

namespace game {

void BoardElementComponent::Init(Component* element, bool forceInit) {
    if (Initialized && !forceInit) return;
    owner = element;
    Initialized = true;
}

void BoardElementComponent::OnStart() {
    if (!owner) owner = Host().FindAbove<Match3BoardElement>();
}

}    // namespace game
