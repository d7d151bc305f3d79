#include "Rides.h"

namespace game {
namespace {

struct Rider {
    Vector3 place, turn;
};

Ride::Tracks Sampled(const std::string& carrier, double seconds, const std::function<Rider(double time)>& riderAt) {
    AnimatorTable::Track places{carrier, AnimatorTable::Property::Position, {}, true};
    AnimatorTable::Track turns{carrier, AnimatorTable::Property::Rotation, {}, true};
    const int steps = std::max(static_cast<int>(seconds * 20), 1);
    for (int step = 0; step <= steps; ++step) {
        double time = seconds * step / steps;
        auto rider = riderAt(time);
        places.keys.push_back({time, rider.place});
        turns.keys.push_back({time, rider.turn});
    }
    return {std::move(places), std::move(turns)};
}

// A dog on its way between the ground and a seat.
Rider Passing(const ProductModel& product, Vector3 from, Vector3 to, float part) {
    if (product.play == DogPlay::Shelter) return {Mix(from, to, Smooth(part))};
    float height = 0.4f + product.rim + std::abs(to.y - from.y) * 0.4f;
    return {Mix(from, to, part) + Vector3{0, 4 * height * part * (1 - part), 0}, {-18 * std::sin(2 * pi * part), 0, 0}};
}

// A dog lies along a narrow seat, and otherwise looks to where it came from.
float TurnOnSeat(const ProductModel& product) { return product.obstacle.x > product.obstacle.y * 1.3f ? 250 : 180; }

}    // namespace

Vector3 Ride::Start() const {
    // Where two products of a circuit meet, a dog can walk only right at the joint.
    Vector3 start = IsRunThrough(product.play) ? Vector3{-static_cast<float>(product.width) / 2, 0, 0}
                                               : Vector3{product.aside, 0, -product.obstacle.y / 2 - play::standingGap};
    return isFromOtherSide ? -start : start;
}

Ride::Tracks Ride::Through() const {
    const double seconds = product.action.seconds;
    const float side = isFromOtherSide ? -1 : 1;
    auto placeAt = [&](double time) { return product.course(std::clamp(time, 0.0, seconds), isFromOtherSide); };
    return Sampled(carrier, seconds, [&](double time) {
        // The dog looks along its way, and straight ahead where it is slow.
        Vector3 way = placeAt(time + 0.12) - placeAt(time - 0.12);
        float ahead = std::max(way.x * side, 0.4f), leaning = std::min<float>(std::min(time, seconds - time) / 0.2, 1);
        float pitch = std::clamp(-Degrees(std::atan2(way.y, ahead)), -35.0f, 35.0f),
              yaw = -side * Degrees(std::atan2(way.z, ahead));
        if (product.play == DogPlay::Jump) pitch *= 0.3f;
        return Rider{placeAt(time), {pitch * leaning, 90 * side + yaw * leaning, 0}};
    });
}

Ride::Tracks Ride::In() const {
    double leaves = product.play == DogPlay::Shelter ? 0.05 : play::leapsIn;
    return Sampled(carrier, play::getsIn, [&](double time) {
        auto rider =
            Passing(product, Start(), product.seat, PartOf(time, leaves, play::landsIn + play::leapsIn - leaves));
        rider.turn.y = (isFromOtherSide ? 180 : 0) +
                       TurnOnSeat(product) * Smooth(PartOf(time, play::landsIn + 0.1, play::hasTurned));
        return rider;
    });
}

Ride::Tracks Ride::Stay(double seconds) const {
    Vector3 turn{0, (isFromOtherSide ? 180 : 0) + TurnOnSeat(product), 0};
    if (product.play != DogPlay::Swing)
        return Sampled(carrier, 0.01, [&](double) { return Rider{product.seat, turn}; });

    // The dog moves with the swing's first part, which swings to and fro about x.
    Vector3 pivot = product.parts.front().pivot;
    float most = product.action.tracks.front().keys.front().value.x;
    return Sampled(carrier, seconds, [&](double time) {
        auto swing =
            Rotation::Of({most * (2 * Smooth(static_cast<float>(std::abs(2 * time / seconds - 1))) - 1), 0, 0});
        Vector3 angles = (swing * Rotation::Of(turn)).Angles();
        return Rider{pivot + swing * (product.seat - pivot),
                     {std::remainder(angles.x, 360.0f), angles.y, std::remainder(angles.z, 360.0f)}};
    });
}

Ride::Tracks Ride::Out() const {
    double leaves = product.play == DogPlay::Shelter ? 0.3 : play::leapsOut;
    return Sampled(carrier, play::getsOut, [&](double time) {
        auto rider = Passing(product, product.seat, Start(), PartOf(time, leaves, play::landsOut));
        rider.turn.y =
            (isFromOtherSide ? 180 : 0) + Mix(TurnOnSeat(product), 180, Smooth(PartOf(time, 0.25, play::leapsOut)));
        return rider;
    });
}

}    // namespace game
