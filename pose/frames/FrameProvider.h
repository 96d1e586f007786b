#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace cv {
class Mat;
}
class Texture;

// Where pictures come from. Every one is announced twice: as the texture that the players see, and as the
// small RGBA frame that the detectors work on. The next frame overwrites both: copy what you keep.
class FrameProvider : public Component {
public:
    bool performanceLogs = false;

    Event<std::shared_ptr<Texture>, bool> capturePreviewTexture; // and whether to mirror it
    Event<cv::Mat> captureProcessFrame;
};
