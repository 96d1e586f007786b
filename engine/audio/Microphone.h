#pragma once

#include <functional>
#include <memory>
#include <span>

// The first microphone of the machine. Whoever uses it asks for the permission before.
class Microphone {
public:
    // Samples come on a thread of their own, with the moment of the first one in real seconds of the World.
    using Handler = std::function<void(std::span<const float> samples, double realSeconds)>;

    static constexpr int sampleRate = 48'000;
    static constexpr int channelCount = 1;

    static std::shared_ptr<Microphone> Find(); // none if there is none

    ~Microphone() { Stop(); }

    bool Start(Handler handler); // false if another program keeps it
    void Stop();                 // the handler isn't called any more

private:
    Microphone() = default;

    Handler handler_;
    unsigned device_ = 0;
    double steadyTimeOffset_ = 0;
};
