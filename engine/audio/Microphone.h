#pragma once

#include "engine/async/Task.h"

#include <functional>
#include <memory>
#include <span>

class SoundLine;

// The first microphone of the machine. As long as there is none, it is silent. Whoever uses it asks for the
// permission before.
class Microphone {
public:
    // Samples come on a thread of their own, with the moment of the first one in real seconds of the World.
    using Handler = std::function<void(std::span<const float> samples, double realSeconds)>;

    static constexpr int sampleRate = 48'000;
    static constexpr int channelCount = 1;

    static Task<std::shared_ptr<Microphone>> Find(); // none if there is none, or another program keeps it

    Microphone();
    ~Microphone(); // the handler isn't called any more
    Microphone(const Microphone&) = delete;
    Microphone& operator=(const Microphone&) = delete;

    void Start(Handler handler);

private:
    const std::shared_ptr<SoundLine> line_;
};
