#pragma once

#include <glm/glm.hpp>

#include <algorithm>
#include <array>

// How large the frames are that detectors get from a video. Shared by all who hold it.
class FrameProviderConfig {
public:
    static constexpr std::array<glm::vec2, 3> presetFrameSizes {
        glm::vec2(640, 360), glm::vec2(270, 360), glm::vec2(360, 360)};

    glm::vec2 frameSize = presetFrameSizes[0];

    void SetProcessFrameSizeToNext() {
        const auto found = std::find(presetFrameSizes.begin(), presetFrameSizes.end(), frameSize);
        const bool isLast = found == presetFrameSizes.end() || found + 1 == presetFrameSizes.end();
        frameSize = isLast ? presetFrameSizes[0] : found[1];
    }
};
