#pragma once

#include <memory>
#include <vector>

class AudioVoice;
enum class Blocking;

// Puts together all that sounds: 48,000 times a second, left and right, as numbers from -1 to 1.
//
// With a sound card, the card asks for the next samples on a thread of its own. Without one, each frame
// brings as many as time has passed, so that tests and recordings get the same sound.
class AudioMixer {
public:
    static constexpr int sampleRate = 48'000;
    static constexpr int channelCount = 2;

    AudioMixer();
    ~AudioMixer();
    AudioMixer(const AudioMixer&) = delete;
    AudioMixer& operator=(const AudioMixer&) = delete;

    // As soon as there is a sound card, it asks for the sound. Until then, and whenever it fails, the frames
    // go on to bring it.
    void OpenDevice();

    float volume() const;
    void SetVolume(float volume); // of everything, 0 to 1

    double seconds(); // the mixer's clock

    // How strong the parts of the present sound are on the left, from the lowest to the highest (24 kHz).
    // A full tone has the strength 1.
    std::vector<float> Spectrum(int count) const;

    // For those who make sound.
    void Add(std::shared_ptr<AudioVoice> voice);
    double TimeOf(const AudioVoice& voice);

    // Brings the sound up to the present moment, if no sound card does.
    void CatchUp();
    // Tests wait for what is still being read, so that everything comes at its time. A game never does.
    Blocking blocking() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

// That of the running World.
AudioMixer& Mixer();
