#pragma once

// Catalogues and the savegame hold these by number: new ones go to the end.
namespace game {

enum class DogType {
    Empty,
    GoldenRetriever,
    Bulldog,
    Boxer,
    BostonTerrier,
    SiberianHusky,
    Beagle,
    AmericanBulldog,
    FrenchBulldog,
    Rottweiler,
    Labrador,
    GermanShepherd,
    ShetlandSheepdog,
    Poodle,
    Dachshund,
    Corgi,
    Pomeranian,
    AustralianShepherd,
    ShihTzu,
    Pug,
    GreatDane,
    Doberman,
    CaneCorso,
    Chihuahua,
    Puggle
};

enum class DogItemType { Skin = 1, Clothes, Complement, SpecialAnim };

// Where a complement is worn.
enum class DogComplementType { Eyes, Neck, Head };

enum class DogClothesType { First };

enum class DogSize { Large, MediumLarge, Medium, MediumSmall, Small, All };    // All fits every dog

enum class DogReactionType { None, Attention, Sleep, Happy, Selected };

}    // namespace game
