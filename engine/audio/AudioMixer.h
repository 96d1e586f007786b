#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

// Puts together all that sounds: 48,000 times a second, left and right, as numbers from -1 to 1.
//
// With a sound card, the card asks for the next samples on a thread of its own. Without one, each frame
// brings as many as it lasts, so that tests and recordings get the same sound.
class AudioMixer {
public:
    static constexpr int sampleRate = 48'000;
    static constexpr int channelCount = 2;

    ~AudioMixer();

    // False, with a line in the log, if there is no working sound card; then frames go on to drive it.
    bool OpenDevice();

    float volume() const;
    void SetVolume(float volume); // of everything, 0 to 1

    double seconds() const; // the mixer's clock

    // How strong the parts of the present sound are, from the lowest to the highest (24 kHz), on the left.
    std::vector<float> Spectrum(int count) const;

private:
    friend AudioMixer& Mixer();
    AudioMixer();

    struct State;
    std::unique_ptr<State> state_;
};

// That of the running World.
AudioMixer& Mixer();
