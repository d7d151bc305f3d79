#pragma once

#include "data/DogTypes.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string_view>
#include <vector>

namespace game {

class BuilderElement3D;
class Circuit;

// A side of an element. Of a circuit's link the front is its left end, the back its right one.
enum class RelativePosition { Front, Back };

// Where dogs stand to use the element beside it.
class BuilderInteractionPoints : public Component {
public:
    struct InteractionPointsInfo {
        Ref<SceneObject> interactionPointTransform;    // the dog looks along its z axis
        DogSize dogSize = DogSize::All;
        RelativePosition relativePosition = RelativePosition::Front;
    };

    // The points for dogs of that size and those for all sizes. The next call overwrites the list.
    const std::vector<InteractionPointsInfo>& GetInteractionPointsForDogSize(DogSize size) {
        resultList.clear();
        for (auto& point : interactionPoints)
            if (point.dogSize == size || point.dogSize == DogSize::All) resultList.push_back(point);
        return resultList;
    }

    std::vector<InteractionPointsInfo> interactionPoints;
    bool beginsAtFirst = false;    // dogs come to the first point, not to the nearest, unless it is walled in

private:
    std::vector<InteractionPointsInfo> resultList;
};

// What a dog is about to use, and from which side.
struct BuilderInteractionInfo {
    Ref<BuilderElement3D> builderElement;
    RelativePosition relativePositionToInteract = RelativePosition::Front;
    std::shared_ptr<Circuit> circuit;    // none when it is used by itself
};

struct BuilderAnimatorParams {
    // Bools of an element's interaction animator: a dog is in it, and has come from its right end.
    static constexpr std::string_view circuitAction = "CircuitAction", rFlag = "R";

    // What a dog plays at an object that has no animation of its own.
    static constexpr int objectIdentifierForSmellOrPeeAnimation = -2, objectIdentifierForPeeAnimation = -3;
};

}    // namespace game
