#pragma once

#include <glm/glm.hpp>

#include <memory>

class ObjectFlow;

// Where the ball is, after every frame.
struct BallFlowDetection {
    std::shared_ptr<ObjectFlow> majorBallFlow; // the one seen most, or none. It goes on in later frames.
    glm::vec2 frameSize {0};                   // its boxes are in pixels of such a frame
    double frameTime = 0;
};
