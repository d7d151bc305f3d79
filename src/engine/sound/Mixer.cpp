#include "Mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

const std::shared_future<float>& SoundClip::Gain() const {
    auto find = [this] { return score.gain ? *score.gain : score.MeasureGain(); };
    if (!gain.valid()) gain = std::async(find);
    return gain;
}

std::shared_ptr<Mixer::Controls> Mixer::Start(const SoundClip& clip, bool loops, float volume) {
    auto controls = std::make_shared<Controls>(volume);
    auto channel = std::make_unique<Channel>(&clip, loops, Performance(clip.score, loops), clip.Gain(), controls);
    std::scoped_lock lock(handingOver);
    // Twenty tiles that land at once are one sound: twenty of it would only be louder.
    auto isTwin = [&](auto& other) {
        return !loops && !other->loops && other->clip == &clip && !other->controls->isStopped;
    };
    auto twin = std::ranges::find_if(started, isTwin);
    if (twin == started.end()) started.push_back(std::move(channel));
    else if (volume > (*twin)->controls->volume) *twin = std::move(channel);
    return controls;
}

// Many sounds at once, as in a chain of bombs, go beyond what a sample holds. Cut off there, they would crackle.
static float Softened(float level) {
    constexpr float knee = 0.8f, room = 1 - knee;
    float excess = std::abs(level) - knee;
    return excess <= 0 ? level : std::copysign(knee + room * excess / (excess + room), level);
}

void Mixer::Fill(std::span<std::int16_t> samples) {
    {
        std::scoped_lock lock(handingOver);
        for (auto& channel : std::exchange(started, {})) playing.push_back(std::move(channel));
    }
    std::erase_if(playing, [](auto& channel) { return channel->controls->isStopped || channel->performance.IsOver(); });
    // What began first has died away most, so it gives way. A tune never does.
    for (auto first = playing.begin(); playing.size() > channelCount && first != playing.end();)
        first = (*first)->loops ? first + 1 : playing.erase(first);

    sum.assign(samples.size(), 0);
    for (auto& channel : playing)
        if (channel->gain.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
            channel->performance.AddTo(sum,
                                       channel->gain.get() * std::clamp(channel->controls->volume.load(), 0.0f, 1.0f));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = static_cast<std::int16_t>(Softened(sum[i]) * 32767);
}

}    // namespace engine
