#pragma once

#include <glm/glm.hpp>

#include <cstdint>
#include <memory>
#include <span>

class VideoPicture;

// Takes the pictures and the sound of a recording, each with its time in nanoseconds since the start.
// Pictures come from the main thread, sound may come from another one.
class MediaSink {
public:
    virtual ~MediaSink() = default;

    virtual glm::ivec2 pictureSize() const = 0;
    virtual void AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) = 0;
    virtual void AddSamples(std::span<const float> samples, std::int64_t nanoseconds) = 0; // interleaved
};
