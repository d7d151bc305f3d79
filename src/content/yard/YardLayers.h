#pragma once

#include <string_view>

// The layers by which rays tell the things of the yard apart.
namespace game::yard_layer {

constexpr std::string_view element = "YardElement";
constexpr std::string_view placementArea = "PlacementArea";
constexpr std::string_view ground = "Ground";
constexpr std::string_view zoneShadow = "ZoneShadow";
constexpr std::string_view locker = "Locker";

}    // namespace game::yard_layer
