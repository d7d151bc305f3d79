#pragma once

namespace game {

// What a dog does with a product. The number is the element's `objectIdentifier`, which picks the dog's animation.
enum class DogPlay {
    Pee = -3,    // every second time in place of sniffing
    Sniff,
    // The dog carries the first of the product's parts.
    Fetch = 1,
    Tug,
    // The dog stands in front of the product.
    Eat,
    Drink,
    Lap,    // drinks over a high rim
    Dig,
    Press,
    Campfire,
    // The dog gets into the product or onto it, and stays on its seat for a while.
    Nap,
    Shelter,    // a nap behind a door
    Swing,
    Dive,
    Bathe,
    Dance,
    // The dog runs through the product along x, from either end. These products can be linked into a circuit.
    Jump,
    Crawl,
    Balance,
    Weave,
    Slide,
};

constexpr bool IsCarried(DogPlay play) { return play == DogPlay::Fetch || play == DogPlay::Tug; }
constexpr bool IsStayedIn(DogPlay play) { return play >= DogPlay::Nap && play <= DogPlay::Dance; }
constexpr bool IsRunThrough(DogPlay play) { return play >= DogPlay::Jump; }

// Where and when the animations of dogs and products meet: units of the yard, and seconds.
namespace play {

constexpr float standingGap = 0.6f;    // from the obstacle to the middle of a dog
constexpr float ballRadius = 0.31f, toyObstacle = 0.3f;
constexpr float toyDistance = standingGap + toyObstacle / 2;

// Moments on a dog's way onto a seat, and on its way off.
constexpr double leapsIn = 0.35, landsIn = 0.95, hasTurned = 1.7, getsIn = 2.2;
constexpr double leapsOut = 0.7, landsOut = 1.25, getsOut = 1.5;

// Moments on a dog's way through a product, from one end to the other.
constexpr double jump = 1.3, leaps = 0.45, lands = 1.05;
constexpr double crawl = 2.8, balance = 3, weave = 2.4;
constexpr double slide = 3.4, hasClimbed = 1.5, slides = 1.9, hasSlid = 2.9;

}    // namespace play

}    // namespace game
