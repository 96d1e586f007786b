#pragma once

#include <memory>

class Texture;

// A picture of the camera (or the debug frame in its place), as the players see it.
struct FrameInformation {
    std::shared_ptr<Texture> texture;
    bool shouldMirror = false;
};
