#include "Mixer.h"

#include <algorithm>
#include <utility>

namespace engine {

const std::shared_future<float>& SoundClip::Gain() const {
    if (!gain.valid()) gain = std::async(std::launch::async, &Score::MeasureGain, &score);
    return gain;
}

std::shared_ptr<Mixer::Controls> Mixer::Start(const SoundClip& clip, bool loops, float volume) {
    auto controls = std::make_shared<Controls>(volume);
    auto channel = std::make_unique<Channel>(Performance(clip.score, loops), clip.Gain(), controls);
    std::scoped_lock lock(handingOver);
    if (started.size() < channelCount) started.push_back(std::move(channel));
    return controls;
}

void Mixer::Fill(std::span<std::int16_t> samples) {
    {
        std::scoped_lock lock(handingOver);
        for (auto& channel : std::exchange(started, {})) playing.push_back(std::move(channel));
    }
    std::erase_if(playing, [](auto& channel) { return channel->controls->isStopped || channel->performance.IsOver(); });
    if (playing.size() > channelCount) playing.resize(channelCount);

    sum.assign(samples.size(), 0);
    for (auto& channel : playing)
        if (channel->gain.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            channel->performance.AddTo(sum,
                                       channel->gain.get() * std::clamp(channel->controls->volume.load(), 0.0f, 1.0f));
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<std::int16_t>(std::clamp(sum[i], -1.0f, 1.0f) * 32767);
}

}    // namespace engine
