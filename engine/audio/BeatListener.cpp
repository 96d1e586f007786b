#include "engine/audio/BeatListener.h"

#include "engine/audio/AudioMixer.h"
#include "engine/core/Time.h"

#include <algorithm>
#include <numeric>

void BeatListener::OnFrame() {
    static constexpr int spectrumSize = 1024;
    static constexpr int lowParts = 6; // up to 140 Hz
    static constexpr float silence = 0.01f;

    const std::vector<float> spectrum = Mixer().Spectrum(spectrumSize);
    const float strength = std::accumulate(spectrum.begin(), spectrum.begin() + lowParts, 0.0f);
    const double now = Now().realSeconds();
    const bool isBeat =
        strength > silence && strength > average_ * threshold && now - lastBeat_ >= shortestPause;
    average_ += (strength - average_) * std::min(Now().unscaledFrameSeconds(), 1.0f);
    if (!isBeat)
        return;
    lastBeat_ = now;
    beat.Raise();
}
