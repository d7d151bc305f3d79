#include "RocketPair.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Trail.h"
#include "engine/motion/Moves.h"

namespace game {

static constexpr float nose = 0.3f;    // from a rocket's middle to where it bumps into a tile

void RocketPair::Launch(float delay, Course forwards, Course backwards) {
    Host().Destroy(std::max(Fly(*forward, 1, delay, forwards), Fly(*backward, -1, delay, backwards)) + afterglow);
}

double RocketPair::Fly(SceneObject& rocket, float side, float delay, Course course) {
    float distance = course.length + (course.isStopped ? nose : overshoot);
    double seconds = distance / course.speed;
    auto fade = [&rocket, course, this] {
        float beyond = std::abs(rocket.LocalPosition().x) - course.length;
        for (auto* picture : rocket.FindAllBelow<SpriteRenderer>())
            picture->colour.a = std::clamp(2 - 2 * beyond / overshoot, 0.0f, 1.0f);
    };
    auto end = [&rocket, course, this] {
        for (auto* picture : rocket.FindAllBelow<SpriteRenderer>()) picture->Enabled(false);
        for (auto* smoke : rocket.FindAllBelow<Particles>()) smoke->Stop();
        if (course.isStopped && crash) Copy(*crash, rocket.Position());
    };
    MoveLocal(rocket, Axis::X, side * distance, seconds)
        .Delay(delay)
        .Ease(Ease::Linear)
        .Target(*this)
        .OnStep(fade)
        .OnComplete(end);
    if (!course.isStopped)    // or its wake would end in the air with a straight edge
        for (auto* wake : rocket.FindAllBelow<Trail>())
            Change(wake->width, 0, overshoot / course.speed, [wake](float width) { wake->width = width; })
                .Delay(delay + course.length / course.speed)
                .Ease(Ease::InSine)
                .Target(*wake);
    return delay + seconds;
}

}    // namespace game
