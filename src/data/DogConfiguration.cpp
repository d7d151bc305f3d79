#include "DogConfiguration.h"

namespace game {

const DogConfiguration::Reaction* DogConfiguration::GetReaction(DogReactionType type) const {
    auto found = std::ranges::find(reactionList, type, &Reaction::type);
    return found == reactionList.end() ? nullptr : &*found;
}

const DogConfiguration::SizeConfig* DogConfiguration::GetSizeConfig(Size size) const {
    auto found = std::ranges::find(sizeConfigList, size, &SizeConfig::size);
    return found == sizeConfigList.end() ? nullptr : &*found;
}

const DogMovementConfig::MoveConfig* DogMovementConfig::GetMoveConfig(DogMoveType moveType,
                                                                      DogMoveType defaultType) const {
    auto found = std::ranges::find(moveConfigList, moveType, &MoveConfig::moveType);
    if (found != moveConfigList.end()) return &*found;
    return defaultType == DogMoveType::None ? nullptr : GetMoveConfig(defaultType, DogMoveType::None);
}

}    // namespace game
