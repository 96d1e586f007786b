#pragma once

#include "engine/scene/Component.h"

namespace cv {
class Mat;
}

// A detector of the scene that shows what it sees on the detection manager's debug frame.
class CvDetector : public Component {
public:
    virtual void DrawOnDebugFrame(cv::Mat& frame) = 0;
};
