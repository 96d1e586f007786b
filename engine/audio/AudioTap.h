#pragma once

#include <functional>
#include <span>

// Hears what the mixer puts out, with or without a sound card. The handler gets interleaved samples and
// the moment of the first one in real seconds of the World. It is called on the sound card's thread, if
// there is one, so it must be quick. Once the tap is gone, it isn't called any more.
class AudioTap {
public:
    using Handler = std::function<void(std::span<const float> samples, double realSeconds)>;

    enum class Hears { Recordable, Everything }; // the first is without private voices

    explicit AudioTap(Handler handler, Hears hears = Hears::Recordable);
    ~AudioTap();
    AudioTap(const AudioTap&) = delete;
    AudioTap& operator=(const AudioTap&) = delete;

    static bool IsAnyOpen();
    static void CallAll(Hears hears, std::span<const float> samples, double realSeconds);

private:
    Handler handler_;
    const Hears hears_;
};
