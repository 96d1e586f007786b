#include "engine/audio/AudioTap.h"

#include "engine/audio/AudioMixer.h"
#include "engine/core/Log.h"

#include <mutex>
#include <vector>

static std::mutex tapsMutex;
static std::vector<AudioTap*> taps;

AudioTap::AudioTap(Handler handler, Hears hears) : handler_(std::move(handler)), hears_(hears) {
    Mixer().CatchUp(); // what was before isn't for this one
    std::lock_guard lock(tapsMutex);
    taps.push_back(this);
}

AudioTap::~AudioTap() {
    std::lock_guard lock(tapsMutex);
    std::erase(taps, this);
}

bool AudioTap::IsAnyOpen() {
    std::lock_guard lock(tapsMutex);
    return !taps.empty();
}

void AudioTap::CallAll(Hears hears, std::span<const float> samples, double realSeconds) {
    std::lock_guard lock(tapsMutex);
    for (const AudioTap* tap : taps)
        if (tap->hears_ == hears)
            RunGuarded([&] { tap->handler_(samples, realSeconds); });
}
