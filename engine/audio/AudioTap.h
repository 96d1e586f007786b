#pragma once

#include <functional>
#include <memory>
#include <span>

// Hears what the mixer puts out, with or without a sound card. The handler gets interleaved samples, on
// the sound card's thread if there is one: it must be quick. Once the tap is gone, it isn't called again.
class AudioTap {
public:
    using Handler = std::function<void(std::span<const float> samples)>;

    explicit AudioTap(Handler handler);
    ~AudioTap();
    AudioTap(const AudioTap&) = delete;
    AudioTap& operator=(const AudioTap&) = delete;

private:
    std::shared_ptr<Handler> handler_;
};
