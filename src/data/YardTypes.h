#pragma once

// Catalogues and the savegame hold these by number: new ones go to the end.
namespace game {

// The kinds of products for the yard.
enum class CategoryKey {
    Toys,
    Areas,
    Rest,
    Plants,
    Decoration,
    Food,
    Empty,
    Initial,
    Training,
    WindMill,
    Stage,
    Camping,
    Zen,
    LakeBeach,
    VegetablePatch
};

// The zones of the yard that open one after the other.
enum class AreaName {
    None,
    House,
    Training,
    WindMill,
    Stage,
    Camping,
    Zen,
    LakeBeach,
    VegetablePatch,
    Mine,
    MagicTree
};

enum class AchievementsUnlockType { Level, Other };

// What an achievement asks for.
enum class RequirementType { Dog, Product };

}    // namespace game
