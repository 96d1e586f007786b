#pragma once

#include <glm/glm.hpp>

// If encoders can't keep up: a game goes on and loses pictures of the video, a test waits.
enum class WhenBusy { DropPictures, Wait };

struct VideoFormat {
    glm::ivec2 size {0}; // even numbers
    float frameRate = 30;
    int videoBitRate = 2'000'000;
    float keyFrameSeconds = 2;
    int sampleRate = 48'000; // 0 for a silent video
    int channelCount = 2;
    int audioBitRate = 96'000;
    WhenBusy whenBusy = WhenBusy::DropPictures;
};
